#pragma once
#include "server/server.h"

namespace server {
// Runs the server in the game's own process. The game does not wait while changes are written to the disk: an
// answer is sent once its changes are stored, and requests that come meanwhile wait.
class LocalServer {
 public:
  explicit LocalServer(Server::Options, std::launch waits = std::launch::async);
  ~LocalServer();  // waits until all requests are answered

  void answer(const HttpRequest&, const online::Reply&);
  void update();  // call it once per frame

 private:
  struct Asked {
    HttpRequest request;
    online::Reply reply;
  };
  struct Answer {
    HttpResponse response;
    online::Reply reply;
  };
  bool deliverIfStored();
  void answerAll();

  Server m_server;
  const std::launch m_waits;
  std::vector<Asked> m_asked;
  std::vector<Answer> m_answers;  // sent when their changes are stored
  std::future<void> m_storing;
};
}  // namespace server
