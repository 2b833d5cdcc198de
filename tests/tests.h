// Precompiled for all tests: the test framework and the headers that nearly every file uses.
#include <gtest/gtest.h>

#include "game.h"
#include "logged_errors.h"
#include "printing.h"
