// The headers of nearly every file and the test framework, parsed once.
#include <gtest/gtest.h>

#include "game.h"
#include "printing.h"
