#pragma once
#include "app/servers.h"

class Scene;

// Who plays the game from within a program of his own: he is its server, and his hand moves it.
struct Host {
  online::Connection connection;
  online::Server server;
  std::function<void(Scene&)> beforeFrame;
  double frameLength;
};

// Runs the game, or one authored object, until somebody quits. Gives the exit code.
int play(const Options&, const Host* = nullptr);

// Runs only the server at home.
int runServer(const Options&);

// Prints what leads nowhere in all that people have written, or in archives that they are to be sent. Gives
// the exit code.
int checkAllContent(const std::string& archives);
