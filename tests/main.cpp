#include <cstdio>
#include <gtest/gtest.h>

#include "data/localisation/localisation.h"
#include "engine/content/resources.h"
#include "engine/screens/sprites.h"
#include "folder.h"

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  const TestHome home;  // no test touches the user's own
  resources().addFolder("tests/content");
  data::localisation().Initialise("English");
  Sheet::comeAtOnce = true;
  const int failed = RUN_ALL_TESTS();
  const auto& all = *testing::UnitTest::GetInstance();
  std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
  return failed;
}
