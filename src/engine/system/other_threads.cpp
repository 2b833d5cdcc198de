#include "engine/system/other_threads.h"

#include <array>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace {
class Workers {
 public:
  Workers() {
    for (auto& one : m_threads) one = std::jthread([this](std::stop_token end) { work(end); });
  }
  void add(std::function<void()> deed) {
    {
      const std::lock_guard lock(m_mutex);
      m_waiting.push_back(std::move(deed));
    }
    m_added.notify_one();
  }

 private:
  void work(const std::stop_token& end) {
    std::unique_lock lock(m_mutex);
    while (m_added.wait(lock, end, [this] { return !m_waiting.empty(); })) {
      auto deed = std::move(m_waiting.front());
      m_waiting.pop_front();
      lock.unlock();
      deed();
      // Free what the task has captured before the mutex is locked again, so that other threads need not
      // wait.
      deed = {};
      lock.lock();
    }
  }

  std::mutex m_mutex;
  std::condition_variable_any m_added;
  std::deque<std::function<void()>> m_waiting;
  std::array<std::jthread, 4> m_threads;
};
}  // namespace

void runOnWorker(std::function<void()> deed) {
  static Workers workers;
  workers.add(std::move(deed));
}

struct TaskGroup::List {
  std::mutex mutex;
  std::condition_variable done;
  std::vector<std::function<void()>> waiting;
  int running = 0;

  void runWaitingTasks() {
    std::unique_lock lock(mutex);
    while (!waiting.empty()) {
      const auto deed = std::move(waiting.back());
      waiting.pop_back();
      ++running;
      lock.unlock();
      deed();
      lock.lock();
      if (--running == 0) done.notify_all();
    }
  }
};

TaskGroup::TaskGroup() : m_list(std::make_shared<List>()) {}

void TaskGroup::add(std::function<void()> deed) {
  // Wake one worker for every 4 tasks: waking a worker costs as much as one task.
  constexpr size_t tasksPerWorker = 4;
  size_t waiting = 0;
  {
    const std::lock_guard lock(m_list->mutex);
    m_list->waiting.push_back(std::move(deed));
    waiting = m_list->waiting.size();
  }
  if (waiting % tasksPerWorker == 0) runOnWorker([list = m_list] { list->runWaitingTasks(); });
}

void TaskGroup::finish() {
  m_list->runWaitingTasks();
  std::unique_lock lock(m_list->mutex);
  m_list->done.wait(lock, [this] { return m_list->running == 0; });
}
