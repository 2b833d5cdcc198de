#pragma once
#include "engine/loop/options.h"

// Runs the game, or one authored object, until somebody quits. Gives the exit code.
int play(const Options&);

// Runs only the server at home.
int serveOthers(const Options&);

// Prints what leads nowhere in all that people have written, or in archives that they are to be sent. Gives
// the exit code.
int checkAllContent(const std::string& archives);
