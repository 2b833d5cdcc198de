#pragma once
#include <string_view>

// Returns how many errors with this text the test has logged, and takes them off the list. A test fails if
// errors are left on the list at its end. So tests that cause errors on purpose must call this:
//   EXPECT_EQ(loggedErrors("there is no scene 'Nowhere'"), 1);
[[nodiscard]] int loggedErrors(std::string_view text);
