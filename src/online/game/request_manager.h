#pragma once
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/scene/component.h"
#include "online/async_operation.h"
#include "online/connection.h"
#include "online/game/news.h"
#include "online/platform/user_service.h"
#include "online/requests.h"
#include "online/transport.h"

namespace online {
// What sets a request apart from others of its kind.
struct SendOptions {
  bool IgnoreTimeout = false;           // it may take as long as it needs
  bool BypassAllErrorHandling = false;  // its first failure is the last, and the player does not hear of it
  std::string OverrideServerURL = {};   // where to ask instead of the game server
};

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
    const auto answer = std::make_shared<AnswerTo<R>>();
    Request sent{.endpoint = R::endpoint, .arguments = toJson(request), .options = std::move(options)};
    if constexpr (requires { R::answer; })
      sent.answer = {R::answer.header, answer.get(), &typeOf<AnswerTo<R>>()};
    else
      *answer = true;
    sent.end = [operation, answer](bool successful) {
      if constexpr (requires { answer->Successful; }) successful = successful && answer->Successful;
      if (successful)
        operation.Complete(std::move(*answer));
      else
        operation.Fail();
    };
    send(std::move(sent));
    return operation;
  }

  template <class R>  // or waits to be sent
  bool IsInFlight() const {
    return isInFlight(R::endpoint.path);
  }
  bool idle() const { return m_requests.empty(); }
  void ClearRequestQueue();  // what has not been sent yet fails

  // Who has registered for a code deals with such refusals. Else the player reads those that came by
  // themselves.
  std::map<ErrorCode, std::function<void(const ErrorResponse&)>> ErrorConsumers;
  void HandleResponseErrors(const ErrorResponse&);

 private:
  struct Answer {
    uint8_t header = 0;
    void* record = nullptr;      // kept by `end`
    const Type* type = nullptr;  // none: nothing but yes is to be said
  };
  struct Request {
    Endpoint endpoint;
    Json arguments;
    SendOptions options = {};
    Answer answer = {};
    std::function<void(bool successful)> end = {};
    std::string transactionId = {};
    int64_t account = 0;  // whose deed it is; 0 if nobody was logged in
    RoutineHandle way = {};
    bool started = false;
    bool hasFailed = false;  // and waits for the player, or for the next attempt
  };
  using Shared = std::shared_ptr<Request>;
  struct Outcome {
    RequestStatus status;
    bool isRefusal = false;  // the server has understood, and says no
  };

  void enabled() override;
  void update() override { startWaiting(); }

  void send(Request);
  void startWaiting();
  bool mustWait(size_t place) const;
  bool isInFlight(std::string_view path) const;
  Routine<> travel(Shared);
  Routine<Outcome> ask(Shared, std::string session);
  int64_t account() const;
  bool isAnothers(const Request&) const;
  Routine<> renewSession(std::string old);
  Exchange attempt(const Request&, const std::string& session) const;
  Outcome read(const Request&, const Exchange&) const;
  Outcome readAnswer(const Request&, const HttpResponse&) const;
  void giveUp();
  void drop(bool (*isUnwanted)(const Request&));

  Transport& m_transport;
  const Connection m_connection;
  const backend::UserService& m_users;
  std::vector<Shared> m_requests;       // in the order in which they were sent, the waiting ones too
  const std::string m_run = newGuid();  // so that transactions of two runs are never the same
  int m_transactionCounter = 0;
};
}  // namespace online
