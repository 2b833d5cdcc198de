#pragma once
#include "server/server.h"

namespace server {
// The server in a game's own process. Frames go on while the disk takes in what an answer confirms: the
// answer goes out once it is there, and what is asked meanwhile waits its turn.
class LocalServer {
 public:
  explicit LocalServer(Server::Options, std::launch waits = std::launch::async);
  ~LocalServer();  // once all is answered and kept

  void answer(const HttpRequest&, const online::Reply&);
  void update();  // once a frame

 private:
  struct Asked {
    HttpRequest request;
    online::Reply reply;
  };
  struct Answer {
    HttpResponse response;
    online::Reply reply;
  };
  bool isFree();
  void answerAll();

  Server m_server;
  const std::launch m_waits;
  std::vector<Asked> m_asked;
  std::vector<Answer> m_answers;  // true once they are kept
  std::future<void> m_keeping;
};
}  // namespace server
