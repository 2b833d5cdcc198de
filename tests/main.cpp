#include <cstdio>
#include <gtest/gtest.h>
#include <sanitizer/common_interface_defs.h>
#include <unistd.h>

#include "data/localisation/localisation.h"
#include "engine/content/resources.h"
#include "engine/screens/sprite_resources.h"
#include "engine/system/unread_errors.h"
#include "folder.h"

namespace {
UnreadErrors unreadErrors;

// Fails each test that logs errors, except those that the test has read with loggedErrors().
class Errors : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override {
    for (auto& error : unreadErrors.readAll()) ADD_FAILURE() << "The test has logged an error: " << error;
  }
};

// Shows the log of a test only if the test fails or crashes. After a crash, also names the test.
class Log : public testing::EmptyTestEventListener {
 public:
  static void show() {
    char bytes[4096];
    lseek(log, 0, SEEK_SET);
    for (ssize_t count; (count = read(log, bytes, sizeof bytes)) > 0;) {
      if (write(terminal, bytes, count) < 0) return;
    }
  }
  static void ended() {
    show();
    if (const auto* test = testing::UnitTest::GetInstance()->current_test_info())
      dprintf(terminal, "%s.%s ended the program: the tests behind it were not run\n",
              test->test_suite_name(), test->name());
  }

 private:
  static inline const int terminal = dup(STDERR_FILENO), log = fileno(std::tmpfile());

  void OnTestStart(const testing::TestInfo&) override {
    lseek(log, 0, SEEK_SET);
    if (ftruncate(log, 0) == 0) dup2(log, STDERR_FILENO);
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    dup2(terminal, STDERR_FILENO);
    if (test.result()->Failed()) show();
  }
};
}  // namespace

int loggedErrors(std::string_view text) { return unreadErrors.read(text); }

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  const TestHome home;  // so that no test touches the user's saved games
  resources().addFolder("tests/content");
  data::localisation().Initialise("English");
  Sheet::neverWaitsForImages = true;
  auto& listeners = testing::UnitTest::GetInstance()->listeners();
  listeners.Append(new Log);
  listeners.Append(new Errors);  // after Log, because the last listener is the first to hear of a test's end
#if __has_feature(address_sanitizer)  // build/debug has no sanitizers
  __sanitizer_set_death_callback(Log::ended);
#endif
  int failed = RUN_ALL_TESTS();
  for (auto& error : unreadErrors.readAll()) {
    std::printf("An error was logged after the last test: %s\n", error.c_str());
    failed = 1;
  }
  const auto& all = *testing::UnitTest::GetInstance();
  std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
  return failed;
}
