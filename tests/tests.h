// The standard headers and the test framework, parsed once.
#include <gtest/gtest.h>

#include "standard.h"
