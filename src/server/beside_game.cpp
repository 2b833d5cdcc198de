#include "server/beside_game.h"

#include "engine/system/log.h"

namespace server {
namespace {
// Returns a response that looks like a lost connection, so that the game can send its request again.
HttpResponse failure(const std::exception& e) {
  logError(std::string("Changes cannot be stored: ") + e.what());
  return {.status = 0, .headers = {}, .body = {}, .error = "the server cannot store its changes"};
}
}  // namespace

LocalServer::LocalServer(Server::Options options, std::launch whenToCommit)
    : m_server(std::move(options)), m_whenToCommit(whenToCommit) {}

LocalServer::~LocalServer() {
  while (m_storing.valid()) {
    m_storing.wait();
    update();
  }
}

void LocalServer::answer(const HttpRequest& request, const online::Reply& sendAnswer) {
  m_asked.push_back({request, sendAnswer});
  answerWaitingRequests();
}

void LocalServer::update() {
  if (sendAnswersUnlessStoring()) m_server.update();
  answerWaitingRequests();
}

// Returns false while changes are still being stored. Otherwise sends the waiting answers and returns true.
bool LocalServer::sendAnswersUnlessStoring() {
  if (m_storing.valid()) {
    if (m_storing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return false;
    try {
      m_storing.get();
    } catch (const std::exception& e) {
      for (const auto failed = failure(e); auto& answer : m_answers) answer.response = failed;
    }
  }
  for (auto& [response, reply] : std::exchange(m_answers, {})) reply(std::move(response));
  return true;
}

void LocalServer::answerWaitingRequests() {
  if (!sendAnswersUnlessStoring() || m_asked.empty()) return;
  const std::vector<Asked> all = std::exchange(m_asked, {});
  const auto answer = [&] {
    for (auto& [request, reply] : all) {
      m_server.answer(request, [this, reply](HttpResponse response) {
        m_answers.push_back({std::move(response), reply});
      });
    }
  };
  try {
    m_storing = m_server.answerInOneTransaction(answer, m_whenToCommit);
  } catch (const std::exception& e) {  // the changes cannot be stored, so the answers must not be sent
    m_answers.clear();
    for (const auto failed = failure(e); auto& one : all) one.reply(failed);
  }
  // If m_whenToCommit is std::launch::deferred, this call first stores the changes.
  sendAnswersUnlessStoring();
}
}  // namespace server
