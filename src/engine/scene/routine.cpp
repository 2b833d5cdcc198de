#include "engine/scene/routine.h"

#include <algorithm>

#include "engine/system/log.h"

struct RoutineHandle::Run {
  RoutineBody body;
  Routines* home;
  bool running = true;
  int64_t frame = 0;  // number of the frame in which the routine last ran, or was ended
  int64_t pass = 0;
  std::exception_ptr error;
};

namespace {
// Marks a routine as executing: if its owner is destroyed meanwhile, the routine is freed only afterwards.
struct OnStack {
  RoutineFrame& frame;
  bool outermost = !std::exchange(frame.onStack, true);

  explicit OnStack(RoutineFrame& f) : frame(f) {}
  ~OnStack() {
    if (!outermost) return;
    frame.onStack = false;
    if (frame.orphan) frame.code.destroy();
  }
};

bool isWaitForTime(Wait::Kind kind) {
  return kind == Wait::Scaled || kind == Wait::Unscaled || kind == Wait::Fixed;
}
bool isOver(double secondsLeft) { return secondsLeft < 1e-9; }
}  // namespace

RoutineFrame::Suspend RoutineFrame::await_transform(Wait wait, Here at) {
  here = at;
  if (wait.kind == Wait::Until ? wait.done() : isWaitForTime(wait.kind) && isOver(wait.left)) return {true};
  root->wait = std::move(wait);
  return {false};
}

RoutineFrame::Join RoutineFrame::await_transform(RoutineHandle startedBefore, Here at) {
  here = at;
  root->wait = {Wait::Ended, 0, {}, startedBefore};
  return {std::move(startedBefore)};
}

RoutineBody::~RoutineBody() {
  if (!m_frame) return;
  if (m_frame->onStack) {
    m_frame->orphan = true;  // the routine's code is running, so its memory is freed only afterwards
  } else {
    m_frame->code.destroy();
  }
}

bool RoutineBody::step() {
  if (!m_frame || m_frame->code.done()) return false;
  // Use the frame and not `this`, which may be moved or destroyed while the routine runs.
  RoutineFrame& frame = *m_frame;
  if (frame.onStack) throw std::logic_error("a routine called step() on itself");
  const OnStack guard(frame);
  do {
    frame.again = false;
    frame.leaf->code.resume();
  } while (frame.again);
  if (!frame.code.done()) return !frame.orphan;
  if (frame.error) std::rethrow_exception(std::exchange(frame.error, {}));
  return false;
}

bool RoutineBody::finish(int steps) {
  while (steps-- > 0) {
    if (!step()) return true;
  }
  return false;
}

Wait& RoutineBody::wait() { return m_frame->wait; }

bool RoutineBody::isConditionTrue() {
  const OnStack guard(*m_frame);
  return m_frame->wait.done();
}

// Ends the routines that this routine awaits, if their objects are destroyed. Returns false if this routine's
// own object is destroyed.
bool RoutineBody::tryStopDestroyedParts() {
  RoutineFrame* dead = nullptr;
  for (auto* frame = m_frame->leaf; frame; frame = frame->parent) {
    if (frame->member && !frame->self) dead = frame;
  }
  if (!dead) return true;
  if (dead == m_frame) return false;
  m_frame->leaf = dead->parent;  // the ended routine's caller goes on in the next frame
  m_frame->wait = nextFrame();
  std::exchange(*dead->holder, {}).destroy();
  return true;
}

std::string RoutineBody::waitingLines() const {
  std::string lines;
  for (auto* frame = m_frame->leaf; frame; frame = frame->parent) {
    const std::string_view file = frame->here.file_name();
    if (!lines.empty()) lines += " < ";
    lines += file.substr(file.rfind('/') + 1);
    lines += ':' + std::to_string(frame->here.line());
  }
  return lines;
}

bool RoutineHandle::running() const { return m_run && m_run->running; }
bool RoutineHandle::endedBefore(int64_t frame) const {
  return !m_run || (!m_run->running && m_run->frame < frame);
}
void RoutineHandle::rethrow() const {
  if (m_run && m_run->error) std::rethrow_exception(m_run->error);
}
void RoutineHandle::stop() {
  if (const auto run = m_run; run && run->running) run->home->end(*run);
}

void Routines::end(RoutineHandle::Run& run) {
  run.running = false;
  run.frame = m_clock.frame;
  // Free the routine's local variables only now that the routine counts as ended: their destructors can call
  // stop() for this same routine.
  const RoutineBody freed = std::move(run.body);
}

void Routines::start(RoutineHandle& slot, RoutineBody body,
                     const std::function<void(RoutineHandle)>& beforeFirstStep) {
  const auto run = std::make_shared<RoutineHandle::Run>(std::move(body), this);
  m_runs.push_back(run);
  RoutineHandle old;
  old.m_run = std::exchange(slot.m_run, run);
  if (beforeFirstStep) beforeFirstStep(slot);
  old.stop();
  if (run->running) step(run);
}

RoutineHandle Routines::current() const {
  RoutineHandle handle;
  handle.m_run = m_current;
  return handle;
}

void Routines::step(std::shared_ptr<RoutineHandle::Run> run) {
  bool alive = false;
  const Wait::Kind waited = run->body.wait().kind;
  const double late = isWaitForTime(waited) ? std::min(run->body.wait().left, 0.) : 0;
  const auto outer = std::exchange(m_current, run);
  try {
    alive = run->body.step();
  } catch (...) {
    if (run->running) run->error = std::current_exception();
    logFailure(std::current_exception());
  }
  m_current = outer;
  if (!run->running) return;
  if (!alive) return end(*run);
  run->frame = m_clock.frame;
  run->pass = m_pass;
  Wait& wait = run->body.wait();
  // If the last wait ended late, `late` is negative: shorten this wait, so that repeated waits keep their
  // rhythm.
  if (wait.kind == waited && isWaitForTime(waited)) wait.left = std::max(wait.left + late, 0.);
  if (wait.kind == Wait::Scaled) wait.left -= m_clock.delta;
  if (wait.kind == Wait::Unscaled) wait.left -= m_clock.unscaledDelta;
}

bool Routines::advanceWait(RoutineHandle::Run& run, Wait::Kind phase, int64_t pass) {
  Wait& wait = run.body.wait();
  if (phase != Wait::Frame) {
    if (run.pass >= pass) return false;
    if (wait.kind == phase) return true;
    if (wait.kind != Wait::Fixed || phase != Wait::FixedStep) return false;
    wait.left -= m_clock.delta;
    return isOver(wait.left);
  }
  if (run.frame >= m_clock.frame) return false;
  switch (wait.kind) {
    case Wait::FixedStep:
    case Wait::Fixed:
    case Wait::FrameEnd: return false;
    case Wait::Frame: return true;
    case Wait::Until: return run.body.isConditionTrue();
    case Wait::Ended: return wait.handle.endedBefore(m_clock.frame);
    case Wait::Scaled:
    case Wait::Unscaled:
      if (isOver(wait.left)) return true;
      wait.left -= wait.kind == Wait::Scaled ? m_clock.delta : m_clock.unscaledDelta;
      return false;
  }
  return false;
}

void Routines::run(Wait::Kind phase) {
  const int64_t pass = ++m_pass;
  bool ended = false;
  for (size_t i = 0, count = m_runs.size(); i < count; ++i) {
    RoutineHandle::Run& waiting = *m_runs[i];
    if (!waiting.running) {
      ended = true;
      continue;
    }
    const auto run = m_runs[i];
    bool now = false;
    try {
      now = advanceWait(*run, phase, pass);
    } catch (...) {
      run->error = std::current_exception();
      logFailure(run->error);
      if (run->running) end(*run);
    }
    if (now && run->running) step(run);
    ended |= !run->running;
  }
  if (ended) std::erase_if(m_runs, [](auto& run) { return !run->running; });
}

void Routines::stopDestroyed() {
  for (size_t i = 0; i < m_runs.size(); ++i) {
    if (const auto run = m_runs[i]; run->running && !run->body.tryStopDestroyedParts()) end(*run);
  }
}

size_t Routines::size() const {
  return std::ranges::count_if(m_runs, [](auto& run) { return run->running; });
}

std::vector<std::string> Routines::listWaitingLines() const {
  std::vector<std::string> lines;
  for (auto& run : m_runs) {
    if (run->running) lines.push_back(run->body.waitingLines());
  }
  return lines;
}
