#pragma once
#include "app/servers.h"

class Scene;

// What another program passes to play() to run the game inside its own process.
struct Host {
  online::ConnectionConfig connection;
  online::Server server;                    // answers the game's requests
  std::function<void(Scene&)> beforeFrame;  // called before each frame; can tap on the screen, for example
  double frameLength;
};

// Runs the game until it ends, and returns the exit code. --support and --show open a tool instead.
int play(const Options&, const Host* = nullptr);

// Runs only the server, without the game.
int runServer(const Options&);

// Checks the archives in this folder or, if `archiveFolder` is empty, the game's own content. Prints the
// errors, and returns the exit code.
int checkContentOrArchives(const std::string& archiveFolder);
