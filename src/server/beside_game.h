#pragma once
#include "server/server.h"

namespace server {
// Runs the server in the game's own process. The server confirms changes only after storing them.
class LocalServer {
 public:
  explicit LocalServer(Server::Options, std::launch whenToCommit = std::launch::async);
  ~LocalServer();  // waits for the thread that stores the changes

  void answer(const HttpRequest&, const online::Reply& sendAnswer);
  void update();  // sends finished answers, and answers new requests; call it once a frame

 private:
  struct Asked {
    HttpRequest request;
    online::Reply reply;
  };
  struct Answer {
    HttpResponse response;
    online::Reply reply;
  };
  bool sendAnswersUnlessStoring();
  void answerWaitingRequests();

  Server m_server;
  const std::launch m_whenToCommit;
  std::vector<Asked> m_asked;
  std::vector<Answer> m_answers;  // answers to send once the changes of their requests are stored
  std::future<void> m_storing;
};
}  // namespace server
