// The precompiled headers that nearly every test uses.
#include <gtest/gtest.h>

#include "game.h"
#include "printing.h"
