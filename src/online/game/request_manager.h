#pragma once
#include "engine/formats/cryptography.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/connection.h"
#include "online/game/news.h"
#include "online/platform/user_service.h"
#include "online/transport.h"
#include "online/untyped_request.h"

namespace online {
// The road to the game server. Requests are signed and sent, four at a time at most, and those to the same
// path in their order. One that fails is sent again once the player has read about it, until it is answered.
// So an operation fails only when the server says no twice, or when the game begins anew.
class RequestManager : public Component {
 public:
  online::News News;
  int RequestTimeout = 40;                       // in seconds, for each attempt
  std::function<AsyncOperation<>()> LogInAgain;  // for a session that the server no longer knows

  RequestManager(Transport& transport, Connection connection, const backend::UserService& users)
      : m_transport(transport), m_connection(std::move(connection)), m_users(users) {}
  ~RequestManager() override;

  template <class R>
  AsyncOperation<AnswerTo<R>> Send(const R& request, SendOptions options = {}) {
    const AsyncOperation<AnswerTo<R>> operation;
    send(untypedRequestOf(request, operation), std::move(options));
    return operation;
  }
  void send(UntypedRequest, SendOptions = {});

  template <class R>  // or waits to be sent
  bool IsInFlight() const {
    return isInFlight(R::endpoint.path);
  }
  bool idle() const { return m_requests.empty(); }
  bool shouldOfferRestart() const;  // the player, and something still does not get through
  void ClearRequestQueue();         // what has not been sent yet fails
  template <class R>                // it fails, too, though it may still arrive
  void GiveUp() {
    drop([](const Request& request) { return request.endpoint.path == R::endpoint.path; });
  }

  bool hasTransactions() const;  // of which the player's profile may lack something
  Event<const std::string&>
      TransactionAnswered;  // by its name: it is done, and whoever asked takes what it brings

  Switch LoginPending;  // nothing else of the player's begins before it

  // Who has registered for a code deals with such refusals. Else the player reads those that came by
  // themselves.
  std::map<ErrorCode, std::function<void(const ErrorResponse&)>> ErrorConsumers;
  void HandleResponseErrors(const ErrorResponse&);

 private:
  struct Request : UntypedRequest {
    SendOptions options = {};
    std::string transactionId = {};
    double begun = 0;          // by the device's calendar
    int64_t account = 0;       // whose deed it is; 0 if nobody was logged in
    std::string session = {};  // that it bears; of nobody's none
    RoutineHandle way = {};
    bool started = false;
    bool hasFailed = false;       // and waits for the player, or for the next attempt
    int quietRetries = 0;         // of which he has not heard
    int retries = 0;              // that he has asked for
    bool wasRefused = false;      // as he has read
    Token pause = {}, busy = {};  // from when he has read of it
  };
  using Shared = std::shared_ptr<Request>;
  struct Outcome {
    RequestStatus status;
    bool isRefusal = false;  // the server has understood, and says no
    bool isLost = false;     // on the way there or back
    bool hadNetwork = true;  // when it was asked
  };

  void enabled() override;
  void update() override { startQueued(); }

  void startQueued();
  bool mustWait(size_t place) const;
  bool isInFlight(std::string_view path) const;
  Routine<> travel(Shared);
  Routine<Outcome> ask(Shared);
  int64_t account() const;
  bool isAnothers(const Request&) const;
  Routine<bool> renewSession(std::string old);
  Exchange attempt(const Request&) const;
  Outcome read(const Request&, const Exchange&) const;
  Outcome readAnswer(const Request&, const HttpResponse&) const;
  void giveUp();
  void resendAll();
  void onPaused(bool away);
  void drop(bool (*isUnwanted)(const Request&));

  Transport& m_transport;
  const Connection m_connection;
  const backend::UserService& m_users;
  std::vector<Shared> m_requests;       // in the order in which they were sent, the waiting ones too
  const std::string m_run = newGuid();  // so that transactions of two runs are never the same
  int m_transactionCounter = 0;
  std::string m_lastSession;  // that a request has borne
  int64_t m_deedsDone = 0;
};
}  // namespace online
