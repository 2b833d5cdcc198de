#pragma once
#include "engine/formats/cryptography.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/connection_config.h"
#include "online/game/message_dispatcher.h"
#include "online/platform/user_service.h"
#include "online/transport.h"
#include "online/untyped_request.h"

namespace online {
// Sends signed requests to the game server, and can repeat those that fail.
class RequestManager : public Component {
 public:
  online::MessageDispatcher News;
  int RequestTimeout = 40;  // seconds that each attempt may take
  // Logs in for a new session. Called when the old one is invalid, or a request needs its own (OwnSession).
  std::function<AsyncOperation<>()> LogInAgain;
  // Whether the squad is fighting now. The busy overlay then stays away during the first automatic retries.
  std::function<bool()> isFighting = [] { return false; };

  RequestManager(Transport& transport, ConnectionConfig connection, const backend::UserService& users)
      : m_transport(transport), m_connection(std::move(connection)), m_users(users) {}
  ~RequestManager() override;

  template <class R>
  AsyncOperation<AnswerTo<R>> Send(const R& request, SendOptions options = {}) {
    const AsyncOperation<AnswerTo<R>> operation;
    send(untypedRequestOf(request, operation), std::move(options));
    return operation;
  }
  void send(UntypedRequest, SendOptions = {});

  // Whether a request of type R is open, or waits to be sent. Nothing in the game calls this yet.
  template <class R>
  bool IsInFlight() const {
    return isQueuedOrInFlight(R::endpoint.path);
  }
  bool idle() const { return m_requests.empty(); }
  void ClearRequestQueue();  // fails all requests that have not been sent; only tests call this
  // Fails all requests of type R. Those that have been sent may still arrive at the server.
  template <class R>
  void failRequestsOfType() {
    failRequests([](const Request& request) { return request.endpoint.path == R::endpoint.path; });
  }

  bool hasOpenProfileChange() const;  // whether the answer to an open or waiting request changes the profile
  // Raised with a transaction's id if its answer changes the profile, before the sender gets that answer.
  Event<const std::string&> TransactionAnswered;

  Switch LoginPending;  // while held, no new request that needs a session is sent

  // Functions that react to errors from the game server. The key is the error code.
  std::map<ErrorCode, std::function<void(const ErrorResponse&)>> ErrorConsumers;
  // Handles an error that does not belong to a request.
  void HandleResponseErrors(const ErrorResponse&);

 private:
  struct Request : UntypedRequest {
    SendOptions options = {};
    std::string transactionId = {};
    double begun = 0;          // when send() was called, in seconds since 1970
    int64_t account = 0;       // the account for which the request is sent; 0: any account
    std::string session = {};  // the session with which the request was last sent; empty: without one
    RoutineHandle way = {};
    bool started = false;
    bool hasFailed = false;   // the last attempt has failed, and the next one has not begun
    int autoRetries = 0;      // how often the request was sent again without an error popup
    bool wasRefused = false;  // the server has refused the request, and the player has read the error
    Token pause = {};         // pauses the game from the first error popup until the request ends
    Token busy = {};          // shows the busy overlay from a retry until the request ends
  };
  using Shared = std::shared_ptr<Request>;
  struct Outcome {
    RequestStatus status;
    bool isRefusal = false;  // the server, or a proxy in front of it, has refused the request
    bool isTimedOut = false;
  };

  void enabled() override;
  void update() override { startQueued(); }

  void startQueued();
  bool mustWait(size_t index) const;
  bool isQueuedOrInFlight(std::string_view path) const;
  Routine<> sendWithRetries(Shared);
  Routine<Outcome> sendOnce(Shared);
  int64_t account() const;
  bool isOfAnotherAccount(const Request&) const;
  Routine<bool> renewSession(std::string old);
  Exchange sendHttp(const Request&) const;
  Outcome handleAnswer(const Request&, const Exchange&) const;
  Outcome readAnswerAndRaiseEvents(const Request&, const HttpResponse&) const;
  void dropUnsentAndFailedRequests();
  void onPaused(bool isInBackground);
  void failRequests(bool (*isUnwanted)(const Request&));

  Transport& m_transport;
  const ConnectionConfig m_connection;
  const backend::UserService& m_users;
  std::vector<Shared> m_requests;  // all unfinished requests; some wait until earlier ones have ended
  // Differs at each start of the game, so that no transaction id is used twice.
  const std::string m_run = newGuid();
  int m_transactionCounter = 0;
  std::string m_lastSession;  // the session of the last request that needed one
  int64_t m_transactionsDone = 0;
};
}  // namespace online
