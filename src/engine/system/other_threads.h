#pragma once
#include <functional>
#include <future>
#include <memory>

// Runs the function on one of four worker threads, as soon as one is free.
void runOnWorker(std::function<void()>);

// Runs many small tasks on several threads. finish() waits for all of them, and itself runs those that no
// other thread has begun.
class TaskGroup {
 public:
  TaskGroup();
  ~TaskGroup() { finish(); }
  TaskGroup(const TaskGroup&) = delete;
  void add(std::function<void()>);
  void finish();

 private:
  struct List;
  std::shared_ptr<List> m_list;  // shared with workers, which may still read it when this object is gone
};

// Runs the function on a worker thread, and returns a std::future for its result. For small tasks this is
// faster than starting a new thread.
template <class F>
auto onAnotherThread(F deed) {
  const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F>()>>(std::move(deed));
  runOnWorker([task] { (*task)(); });
  return task->get_future();
}
