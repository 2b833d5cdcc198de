#pragma once
#include <functional>
#include <future>
#include <memory>

void giveToWorkers(std::function<void()>);

// Many small deeds that other threads begin with, and this one ends: it never waits for one that nobody has
// begun.
class TaskGroup {
 public:
  TaskGroup();
  ~TaskGroup() { finish(); }
  TaskGroup(const TaskGroup&) = delete;
  void add(std::function<void()>);
  void finish();

 private:
  struct List;
  std::shared_ptr<List> m_list;  // those who come too late to help still look into it
};

// Does this on another thread, as soon as one of a few is free: to start one for each small thing that is
// read costs more than to read it.
template <class F>
auto onAnotherThread(F deed) {
  const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F>()>>(std::move(deed));
  giveToWorkers([task] { (*task)(); });
  return task->get_future();
}
