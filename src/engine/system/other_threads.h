#pragma once
#include <functional>
#include <future>
#include <memory>

// Runs the function on one of four worker threads, as soon as one is free.
void runOnWorker(std::function<void()>);

// Runs many small tasks on several threads. finish() helps with them, and waits until all are done.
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

// Runs the function on a worker thread: faster than a new thread. Returns a std::future for the result.
template <class F>
auto onAnotherThread(F deed) {
  const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F>()>>(std::move(deed));
  runOnWorker([task] { (*task)(); });
  return task->get_future();
}
