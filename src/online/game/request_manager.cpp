#include "online/game/request_manager.h"

#include "core/root/binder.h"
#include "data/localisation/localisation.h"
#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/loop/trace.h"
#include "engine/system/address.h"
#include "engine/system/debug_text.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"

namespace online {
namespace {
constexpr int MAX_CONCURRENT_INFLIGHT = 4;  // the most requests that are open at the same time
constexpr double MAX_RETRY_DELAY = 30;      // the longest delay before an automatic retry, in seconds
constexpr int MAX_AUTO_RETRIES = 4;  // the most times that a request is sent again without an error popup

// Whether functions in `ErrorConsumers` handle this error, so that this class need not show it.
bool isForErrorConsumers(ErrorCode code) {
  return code == ErrorCode::CloudUnknownID1 || code == ErrorCode::CloudUnknownID2 ||
         code == ErrorCode::SaveDataForIncorrectMode;
}

RequestStatus statusOf(int code, std::string description, int64_t httpStatus) {
  const bool known =
      code == int(accountBanned) || (code > 0 && !enumName(namesOf(ErrorCode{}), code).empty());
  return {known ? static_cast<ErrorCode>(code) : ErrorCode::Unknown, std::move(description), httpStatus};
}

void traceEnd(std::string_view path, const RequestStatus& status) {
  if (status.ErrorCode == ErrorCode::None)
    trace("Request", {{"path", path}});
  else
    trace("Request",
          {{"path", path}, {"error", static_cast<int>(status.ErrorCode)}, {"why", debugText(status)}});
}

using platform::isOnline;

// Restarts the game to load the server's profile, which shows whether an unanswered request was carried out.
void restartGame() {
  if (!App::Binder::HardResetRunning.on()) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

// Pauses the game and shows an error popup, until the player closes it.
Routine<> showErrorUntilRetry(RequestStatus status) {
  const Token pause = serverErrorPause().hold();
  const Token told = serverErrorPopup().showWhileHeld(std::move(status));
  co_await until([] { return !serverErrorPopup().IsOpen(); });
}
}  // namespace

RequestManager::~RequestManager() {
  for (const auto& request : m_requests) request->end(false);
}

void RequestManager::enabled() {
  on(App::Binder::EventBus.OnBeginHardReset, &RequestManager::dropUnsentAndFailedRequests);
  on(application().paused, &RequestManager::onPaused);
}

void RequestManager::send(UntypedRequest question, SendOptions options) {
  Request request{std::move(question), std::move(options)};
  request.begun = clock().utc;
  std::erase_if(*request.arguments.as<Json::Object>(), [](auto& member) { return member.second.isNull(); });
  if (request.endpoint.options & Transactional)
    request.transactionId = m_run + "_" + std::to_string(m_transactionCounter++);
  if (request.endpoint.options & RequireUser) request.account = account();
  // Send a login (OwnSession) before the waiting requests: from then on, the server refuses late saves by old
  // sessions. Such a save could undo what the waiting requests change.
  const bool goesFirst = request.endpoint.options & OwnSession;
  const auto place =
      goesFirst ? std::ranges::find(m_requests, false, [](auto& r) { return r->started; }) : m_requests.end();
  m_requests.insert(place, std::make_shared<Request>(std::move(request)));
  startQueued();
}

int64_t RequestManager::account() const {
  return m_users.CurrentUser() ? m_users.CurrentUser()->TrivaneID : 0;
}
bool RequestManager::isOfAnotherAccount(const Request& request) const {
  return request.account != 0 && account() != 0 && request.account != account();
}

void RequestManager::startQueued() {
  std::erase_if(m_requests, [](auto& request) {
    if (!request->started || request->way.running()) return false;
    request->end(false);  // has no effect if the request has succeeded
    return true;
  });
  for (size_t i = 0; i < m_requests.size(); ++i) {
    const Shared request = m_requests[i];
    if (request->started || mustWait(i)) continue;
    request->started = true;
    start(request->way, sendWithRetries(request));
  }
}

bool RequestManager::mustWait(size_t index) const {
  const Endpoint& endpoint = m_requests[index]->endpoint;
  if (LoginPending.on() && endpoint.options & RequireUser) return true;
  const auto blocks = [&endpoint](const Shared& earlier) {
    const Endpoint& other = earlier->endpoint;
    const bool areThePlayers = endpoint.options & other.options & RequireUser;
    return (endpoint.options & OneAtAtime && other.path == endpoint.path) ||
           (areThePlayers && (endpoint.options | other.options) & Alone);
  };
  if (std::any_of(m_requests.begin(), m_requests.begin() + index, blocks)) return true;
  return std::ranges::count_if(m_requests, [](auto& r) { return r->started; }) >= MAX_CONCURRENT_INFLIGHT;
}

bool RequestManager::hasOpenProfileChange() const {
  return std::ranges::any_of(m_requests, [](auto& r) { return answerChangesProfile(r->endpoint); });
}
bool RequestManager::isQueuedOrInFlight(std::string_view path) const {
  return std::ranges::any_of(m_requests, [&](auto& r) { return r->endpoint.path == path; });
}

void RequestManager::HandleResponseErrors(const ErrorResponse& error) {
  const auto own = ErrorConsumers.find(error.ErrorCode);
  if (own != ErrorConsumers.end()) return own->second(error);
  if (!isForErrorConsumers(error.ErrorCode)) start(showErrorUntilRetry({error.ErrorCode, error.Description}));
}

// Sends a request until it succeeds or fails for good, for example because the server has refused it twice.
Routine<> RequestManager::sendWithRetries(Shared request) {
  request->hasFailed = false;
  for (double delay = 0;; delay = std::clamp(2 * delay, 2.0, MAX_RETRY_DELAY)) {
    if (isOfAnotherAccount(*request)) co_return;  // the player has changed to another account
    if (!request->transactionId.empty() && clock().utc - request->begun > maxTransactionAge)
      co_return restartGame();
    const auto [status, isRefusal, isTimedOut] = co_await sendOnce(request);
    traceEnd(request->endpoint.path, status);
    if (status.ErrorCode == ErrorCode::None || isForErrorConsumers(status.ErrorCode) ||
        (isRefusal && request->wasRefused) || request->options.BypassAllErrorHandling) {
      const bool isDone = status.ErrorCode == ErrorCode::None;
      if (isDone && answerChangesProfile(request->endpoint)) TransactionAnswered(request->transactionId);
      request->end(isDone);
      if (request->endpoint.options & Transactional) ++m_transactionsDone;
      const auto own = ErrorConsumers.find(status.ErrorCode);
      if (isRefusal && own != ErrorConsumers.end()) own->second({status.Description, status.ErrorCode});
      co_return;
    }

    request->hasFailed = true;
    const bool isRetried = request->endpoint.options & AutoRetry;
    if (isTimedOut && isRetried && request->autoRetries < MAX_AUTO_RETRIES) {
      ++request->autoRetries;
    } else if (!application().ends) {  // otherwise nobody can read the error
      request->wasRefused = isRefusal && status.ErrorCode != ErrorCode::InvalidSession;
      request->pause = serverErrorPause().hold();
      co_await showErrorUntilRetry(status);
      if (status.ErrorCode == ErrorCode::InvalidSession) co_await renewSession(request->session);
    }
    const bool isQuiet = isRetried && request->autoRetries < MAX_AUTO_RETRIES && isFighting();
    if (!isQuiet) request->busy = busyOverlay().hold();
    co_await unscaledSeconds(delay);
    request->hasFailed = false;
  }
}

Routine<RequestManager::Outcome> RequestManager::sendOnce(Shared request) {
  if (!isOnline()) {
    co_await nextFrame();
    co_return Outcome{{ErrorCode::Unknown, "No internets"}};
  }
  if (request->endpoint.options & OwnSession && !m_lastSession.empty() &&
      !co_await renewSession(m_lastSession))
    co_return Outcome{.status = timeOut, .isTimedOut = true};
  if (request->endpoint.options & RequireUser) m_lastSession = request->session = m_users.session();
  for (;;) {
    const int64_t doneBefore = m_transactionsDone;
    const Exchange exchange = sendHttp(*request);
    co_await exchange;
    // If a transaction has ended since the request was sent, its changes may be missing in the answer.
    const bool isOutdated = doneBefore != m_transactionsDone && !exchange.timedOut();
    if (!isOutdated || (request->endpoint.options & (RequireUser | Transactional)) != RequireUser)
      co_return handleAnswer(*request, exchange);
  }
}

// Logs in again, unless another request has already renewed the session `old`.
Routine<bool> RequestManager::renewSession(std::string old) {
  if (old != m_users.session() || !LogInAgain) co_return true;
  const auto login = LogInAgain();
  co_await login;
  co_return login.IsSuccessful();
}

Exchange RequestManager::sendHttp(const Request& request) const {
  const std::string& session = request.session;
  const Endpoint& endpoint = request.endpoint;
  const std::string nonce = toHex(randomBytes(32));
  const std::string& server = request.options.OverrideServerURL;
  HttpRequest http{.address = (server.empty() ? m_connection.address : server) + std::string(endpoint.path),
                   .method = std::string(endpoint.method),
                   .headers = {{"content-type", "application/json"}},
                   .timeout = request.options.IgnoreTimeout ? 0 : RequestTimeout};
  if (!session.empty()) http.headers.emplace_back("session-id", session);
  if (endpoint.options & AddLanguage)
    http.headers.emplace_back("Accept-Language", data::localisation().SelectedLanguage().Header);
  if (!request.transactionId.empty()) http.headers.emplace_back("transaction-id", request.transactionId);

  if (endpoint.method == "GET") {
    http.address += urlQuery(*request.arguments.as<Json::Object>());
    http.headers.emplace_back("nonce", nonce);
    http.headers.emplace_back("rhash", m_connection.get.sign(http.address + session + nonce));
  } else {
    Json arguments = request.arguments;
    arguments["nonce"] = nonce;
    http.body = arguments.text();
    http.headers.emplace_back("rhash", m_connection.post.sign(http.body + session));
  }
  return m_transport.send(std::move(http));
}

RequestManager::Outcome RequestManager::handleAnswer(const Request& request, const Exchange& exchange) const {
  const HttpResponse& response = exchange.response();
  if (exchange.timedOut()) return {.status = timeOut, .isTimedOut = true};
  if (!response.error.empty()) return {{ErrorCode::Unknown, response.error}};
  try {
    if (response.header("Content-Type") == packetContentType)
      return readAnswerAndRaiseEvents(request, response);
    const Json other = response.body.empty() ? Json() : readJson(response.body);
    if (const Json* error = other.find("error")) {  // a proxy in front of the server has refused the request
      const int code = error->get<int>("code").value_or(0);
      return {statusOf(code, error->get<std::string>("message").value_or(""), 0), true};
    }
    throw std::runtime_error("HTTP " + std::to_string(response.status) +
                             ", but no answer of the game server");
  } catch (const std::runtime_error& e) {
    // A proxy can send invalid answers with status 200. Replace that status by 0, for which the game reports
    // a bad connection.
    return {{ErrorCode::Unknown, e.what(), response.status == 200 ? 0 : response.status}};
  }
}

// Parses the game server's answer, and raises the events in `News` for the data in it.
RequestManager::Outcome RequestManager::readAnswerAndRaiseEvents(const Request& request,
                                                                 const HttpResponse& response) const {
  const UntypedRequest::Answer& answer = request.answer;
  bool isAnswered = !answer.type;
  const auto take = [&](std::string_view record) {
    fromMessagePack(record, answer.record, *answer.type);
    isAnswered = true;
  };
  Outcome outcome{{response.status == 200 ? ErrorCode::None : ErrorCode::Unknown, "", response.status}};
  const bool startsWithError = response.body.starts_with(static_cast<char>(packets::ErrorMessage.header));
  if (request.endpoint.options & RawBytes && !startsWithError) {
    take(response.body);
    return outcome;
  }
  std::vector<std::function<void()>> news;
  for (const RawPacket& packet : readPackets(response.body)) {
    if (packet.header == packets::ErrorMessage.header) {
      const auto error = fromMessagePack<ErrorResponse>(packet.record);
      // The server answers TimeOut if it already has this request: the HTTP library has sent it twice, and
      // the first answer is lost.
      if (error.ErrorCode == ErrorCode::TimeOut) return {.status = timeOut, .isTimedOut = true};
      outcome = {statusOf(static_cast<int>(error.ErrorCode), error.Description, response.status), true};
      continue;
    }
    if (answer.type && packet.header == answer.header) take(packet.record);
    if (auto tell = News.prepareEvent(packet)) news.push_back(std::move(tell));
  }
  // Raise the events only now: if one of the packets is invalid, none of them may be raised.
  for (const auto& tell : news) tell();
  if (outcome.status.ErrorCode == ErrorCode::None && !isAnswered)
    throw std::runtime_error("the game server's answer lacks the packet that answers the request");
  return outcome;
}

// Called when the game restarts. If these requests stayed open, the error that made the player restart could
// come back.
void RequestManager::dropUnsentAndFailedRequests() {
  failRequests([](const Request& request) { return !request.started || request.hasFailed || request.pause; });
}

void RequestManager::onPaused(bool isInBackground) {
  if (!isInBackground) return;
  // Drop requests that send no change by the player, such as one for new letters: the program may be about to
  // end, and its last save waits for all earlier requests.
  failRequests([](const Request& request) {
    return (request.endpoint.options & (RequireUser | Transactional | Alone)) == RequireUser;
  });
  // Send failed requests again at once: the program may be about to end, and its last save waits for them.
  for (const auto& request : std::vector(m_requests)) {
    if (std::exchange(request->hasFailed, false)) start(request->way, sendWithRetries(request));
  }
}

void RequestManager::ClearRequestQueue() {
  failRequests([](const Request& request) { return !request.started; });
}

void RequestManager::failRequests(bool (*isUnwanted)(const Request&)) {
  for (const auto& request : std::exchange(m_requests, {})) {
    if (!isUnwanted(*request)) {
      m_requests.push_back(request);
      continue;
    }
    request->way.stop();
    request->end(false);
  }
}
}  // namespace online
