#include "engine/scene/scene.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/system/log.h"

namespace {
// How fast game time passes while Clock::holds is true. Not 0, so that components can divide by the length of
// a frame.
constexpr double stillness = 1e-6;
// The shortest physics step, in seconds of game time. Several shorter frames share one step.
constexpr double shortestStep = 0.001;
}  // namespace

Scene::Scene(Clock& c)
    : clock(c), routines(c), m_root(std::make_unique<SceneObject>(*this, nullptr, "", true)) {}
Scene::~Scene() {
  clear();
  m_root->setActive(false);
  m_root->callDestroyedAndEmptyRefs();
}

void Scene::startUpdating(Component& component) {
  if (!component.m_started) {
    m_starting.push_back(&component);
    return;
  }
  for (int v = 0; v < Component::VisitCount; ++v) {
    if (component.m_visits >> v & 1) m_visited[v].joining.push_back({component.m_serial, &component});
  }
}

void Scene::stopUpdating(Component& component) {
  if (!component.m_started) {
    // Search for the component from the end of the list, because it is usually one of the last that were
    // added.
    const auto found =
        std::ranges::find(m_starting.rbegin(), m_starting.rend(), &component, &Ref<Component>::get);
    // Do not erase the entry: startNewComponents() may be going through the list by index.
    if (found != m_starting.rend()) *found = {};
    return;
  }
  for (int v = 0; v < Component::VisitCount; ++v) {
    if (!(component.m_visits >> v & 1)) continue;
    auto& [members, joining, holes] = m_visited[v];
    if (std::erase_if(joining, [&](const Member& m) { return m.component == &component; })) continue;
    std::ranges::lower_bound(members, component.m_serial, {}, &Member::serial)->component = nullptr;
    holes = true;
  }
}

void Scene::visit(Component::Visit which, void (Component::*callback)()) {
  auto& [members, joining, holes] = m_visited[which];
  if (std::exchange(holes, false)) std::erase_if(members, [](const Member& m) { return !m.component; });
  if (!joining.empty()) {
    std::ranges::sort(joining, {}, &Member::serial);
    const auto old = members.insert(members.end(), joining.begin(), joining.end());
    std::ranges::inplace_merge(members, old, {}, &Member::serial);
    joining.clear();
  }
  for (size_t i = 0; i < members.size(); ++i) {
    if (Component* component = members[i].component) callAndLogErrors([&] { (component->*callback)(); });
  }
}

void Scene::startNewComponents() {
  // Go through the list by index, because firstFrame() may add components to it.
  for (size_t i = 0; i < m_starting.size(); ++i) {
    if (Component* component = m_starting[i].get()) runFirstFrame(*component);
  }
  m_starting.clear();
}

void Scene::runFirstFrame(Component& component) {
  if (!component.m_enabled || component.m_started) return;
  component.m_started = true;
  startUpdating(component);
  callAndLogErrors([&] { component.firstFrame(); });
}

void Scene::updateNewComponents(const SceneObject& whole) {
  const auto isWithin = [&whole](const Component& component) { return component.object().isWithin(&whole); };
  for (size_t i = 0; i < m_starting.size(); ++i) {
    if (m_starting[i] && isWithin(*m_starting[i])) runFirstFrame(*m_starting[i]);
  }
  auto& joining = m_visited[Component::Update].joining;
  std::ranges::sort(joining, {}, &Member::serial);
  std::vector<Ref<Component>> late;
  for (const Member& member : joining) {
    if (isWithin(*member.component)) late.push_back(member.component);
  }
  for (auto& component : late) {
    if (component && component->m_enabled) callAndLogErrors([&] { component->update(); });
  }
}

void Scene::frame(double realSeconds) {
  if (m_inFrame) throw std::logic_error("Scene::frame() was called inside a frame");
  m_inFrame = true;
  ++clock.frame;
  clock.unscaledDelta = std::min(realSeconds, clock.longestFrame);
  const double delta = clock.unscaledDelta * (clock.holds ? std::min(clock.scale, stillness) : clock.scale);
  m_owed += delta;
  // Let the physics steps use up all the time since the last step. If some of it were left for the next
  // frame, moving objects would be drawn at old positions.
  const double owed = m_owed > shortestStep ? std::exchange(m_owed, 0) : 0;
  const double steps = std::ceil(owed / clock.fixedDelta - 1e-6);
  for (int i = 0; i < steps; ++i) {
    clock.delta = owed / steps;
    clock.fixedTime += clock.delta;
    visit(Component::FixedStep, &Component::fixedStep);
    visit(Component::SimulatePhysics, &Component::simulatePhysics);
    routines.run(Wait::FixedStep);
  }
  clock.delta = delta;
  clock.time += delta;
  clock.unscaledTime += clock.unscaledDelta;
  startNewComponents();
  visit(Component::Update, &Component::update);
  routines.run(Wait::Frame);
  visit(Component::Animate, &Component::animate);
  visit(Component::LateUpdate, &Component::lateUpdate);
  visit(Component::LayOut, &Component::layOut);
  visit(Component::Present, &Component::present);
  routines.run(Wait::FrameEnd);
  deleteDestroyed();
  m_inFrame = false;
}

void Scene::deleteDestroyed() {
  for (size_t i = 0; i < m_toDestroy.size(); ++i) {
    if (auto* object = m_toDestroy[i].get()) object->destroyNow();
  }
  m_toDestroy.clear();
  while (!m_destroyedObjects.empty() || !m_deadComponents.empty()) {  // destructors may destroy more objects
    const auto dead = std::exchange(m_destroyedObjects, {});
    const auto deadComponents = std::exchange(m_deadComponents, {});
    routines.stopDestroyed();
  }
}

void Scene::clear() {
  while (!m_root->m_children.empty()) m_root->m_children.back()->destroyNow();
  deleteDestroyed();
}
