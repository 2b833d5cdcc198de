#pragma once
#include "app/servers.h"

class Scene;

// What another program passes to play() to run the game inside its own process. With `server`, that program
// answers the game's requests. With `beforeFrame`, it can tap on the screen before each frame.
struct Host {
  online::Connection connection;
  online::Server server;
  std::function<void(Scene&)> beforeFrame;
  double frameLength;
};

// Runs the game, the support tool (--support) or a single resource (--show), until the player quits. Returns
// the exit code.
int play(const Options&, const Host* = nullptr);

// Runs only the server, without the game.
int runServer(const Options&);

// Prints all errors in the game's content, such as names that do not exist, and which texts are not
// translated. If `archives` is not empty, checks the downloadable archives in that folder instead. Returns
// the exit code.
int checkAllContent(const std::string& archives);
