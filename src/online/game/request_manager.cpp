#include "online/game/request_manager.h"

#include "core/root/binder.h"
#include "data/localisation/localisation.h"
#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/loop/trace.h"
#include "engine/system/debug_text.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"

namespace online {
namespace {
constexpr int MAX_CONCURRENT_INFLIGHT = 4;
constexpr double MAX_RETRY_DELAY = 30;
constexpr int MAX_AUTO_RETRIES = 4;
constexpr int ENOUGH_RETRIES = 3;  // by the player: then he may also start anew, which loses nothing

// Who asked deals with these himself.
bool isErrorSafe(ErrorCode code) {
  return code == ErrorCode::CloudUnknownID1 || code == ErrorCode::CloudUnknownID2 ||
         code == ErrorCode::SaveDataForIncorrectMode;
}

RequestStatus statusOf(int code, std::string description, int64_t httpStatus) {
  const bool known =
      code == int(accountBanned) || (code > 0 && !enumName(namesOf(ErrorCode{}), code).empty());
  return {known ? static_cast<ErrorCode>(code) : ErrorCode::Unknown, std::move(description), httpStatus};
}

// A proxy says so while the server begins anew.
bool isAway(int httpStatus) { return httpStatus >= 502 && httpStatus <= 504; }

// "?a=1&b=x%20y", or nothing.
std::string queryOf(const Json& arguments) {
  std::string query;
  for (const auto& [name, value] : *arguments.as<Json::Object>()) {
    const auto* text = value.as<std::string>();
    query += (query.empty() ? "?" : "&") + urlEncode(name) + "=" + urlEncode(text ? *text : value.text());
  }
  return query;
}

void traceEnd(std::string_view path, const RequestStatus& status) {
  if (status.ErrorCode == ErrorCode::None)
    trace("Request", {{"path", path}});
  else
    trace("Request",
          {{"path", path}, {"error", static_cast<int>(status.ErrorCode)}, {"why", debugText(status)}});
}

using platform::isOnline;

// The server may have done it, and only the profile that it keeps can tell.
void restartGame() {
  if (!App::Binder::HardResetRunning.on()) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

// The game stands still meanwhile. Once the network is back, it goes on without a tap.
Routine<> tellPlayer(RequestStatus status, bool offersRestart = false) {
  const Token pause = requestPause().hold();
  const bool wasOnline = isOnline();
  const Token told = serverErrorPopup().Tell(std::move(status), offersRestart);
  co_await until([wasOnline] { return !serverErrorPopup().IsOpen() || (!wasOnline && isOnline()); });
}

// Somebody may only be watching, and the server is back.
Routine<> tapForHim() {
  co_await unscaledSeconds(MAX_RETRY_DELAY);
  serverErrorPopup().Retry();
}
}  // namespace

RequestManager::~RequestManager() {
  for (const auto& request : m_requests) request->end(false);
}

void RequestManager::enabled() {
  on(App::Binder::EventBus.OnBeginHardReset, &RequestManager::giveUp);
  on(application().paused, &RequestManager::onPaused);
  on(serverErrorPopup().Retried, &RequestManager::resendAll);
}

void RequestManager::send(UntypedRequest question, SendOptions options) {
  Request request{std::move(question), std::move(options)};
  request.begun = clock().utc;
  std::erase_if(*request.arguments.as<Json::Object>(), [](auto& member) { return member.second.isNull(); });
  if (request.endpoint.options & Transactional)
    request.transactionId = m_run + "_" + std::to_string(m_transactionCounter++);
  if (request.endpoint.options & RequireUser) request.account = account();
  // Whoever comes back logs in before he does what has waited: once the new session is used, nothing that was
  // sent earlier and arrives late can take that back.
  const bool goesFirst = request.endpoint.options & OwnSession;
  const auto place =
      goesFirst ? std::ranges::find(m_requests, false, [](auto& r) { return r->started; }) : m_requests.end();
  m_requests.insert(place, std::make_shared<Request>(std::move(request)));
  startQueued();
}

int64_t RequestManager::account() const {
  return m_users.CurrentUser() ? m_users.CurrentUser()->TrivaneID : 0;
}
bool RequestManager::isAnothers(const Request& request) const {
  return request.account != 0 && account() != 0 && request.account != account();
}

void RequestManager::startQueued() {
  std::erase_if(m_requests, [](auto& request) {
    if (!request->started || request->way.running()) return false;
    request->end(false);  // does nothing if it has ended well
    return true;
  });
  for (size_t i = 0; i < m_requests.size(); ++i) {
    const Shared request = m_requests[i];
    if (request->started || mustWait(i)) continue;
    request->started = true;
    start(request->way, travel(request));
  }
}

bool RequestManager::mustWait(size_t place) const {
  const Endpoint& endpoint = m_requests[place]->endpoint;
  if (LoginPending.on() && endpoint.options & RequireUser) return true;
  const auto blocks = [&endpoint](const Shared& earlier) {
    const Endpoint& other = earlier->endpoint;
    const bool areThePlayers = endpoint.options & other.options & RequireUser;
    return (endpoint.options & OneAtATime && other.path == endpoint.path) ||
           (areThePlayers && (endpoint.options | other.options) & Alone);
  };
  if (std::any_of(m_requests.begin(), m_requests.begin() + place, blocks)) return true;
  return std::ranges::count_if(m_requests, [](auto& r) { return r->started; }) >= MAX_CONCURRENT_INFLIGHT;
}

bool RequestManager::hasTransactions() const {
  return std::ranges::any_of(m_requests, [](auto& r) { return changesProfile(r->endpoint); });
}
bool RequestManager::isInFlight(std::string_view path) const {
  return std::ranges::any_of(m_requests, [&](auto& r) { return r->endpoint.path == path; });
}

void RequestManager::HandleResponseErrors(const ErrorResponse& error) {
  const auto own = ErrorConsumers.find(error.ErrorCode);
  if (own != ErrorConsumers.end()) return own->second(error);
  if (!isErrorSafe(error.ErrorCode)) start(tellPlayer({error.ErrorCode, error.Description}));
}

// However it ends, the next update sends what has waited.
Routine<> RequestManager::travel(Shared request) {
  bool sessionIsNew = false;
  request->hasFailed = false;
  for (double delay = 0;; delay = std::clamp(2 * delay, 2.0, MAX_RETRY_DELAY)) {
    if (isAnothers(*request)) co_return;  // the device plays with another account by now
    if (!request->transactionId.empty() && clock().utc - request->begun > maxTransactionAge)
      co_return restartGame();
    const double begun = clock().unscaledTime;
    const auto [status, isRefusal, isLost, hadNetwork] = co_await ask(request);
    traceEnd(request->endpoint.path, status);
    if (status.ErrorCode == ErrorCode::None || isErrorSafe(status.ErrorCode) ||
        (isRefusal && request->wasRefused) || request->options.BypassAllErrorHandling) {
      const bool isDone = status.ErrorCode == ErrorCode::None;
      if (isDone && changesProfile(request->endpoint)) TransactionAnswered(request->transactionId);
      request->end(isDone);
      if (request->endpoint.options & Transactional) ++m_deedsDone;
      const auto own = ErrorConsumers.find(status.ErrorCode);
      if (isRefusal && own != ErrorConsumers.end()) own->second({status.Description, status.ErrorCode});
      co_return;
    }

    request->hasFailed = true;
    const bool isUseless = !hadNetwork && busyOverlay().on();  // somebody waits, and may look for one
    if (status.ErrorCode == ErrorCode::InvalidSession && !std::exchange(sessionIsNew, true)) {
      co_await renewSession(request->session);
    } else if (isLost && !isUseless && request->endpoint.options & AutoRetry &&
               request->quietRetries < MAX_AUTO_RETRIES) {
      ++request->quietRetries;
    } else if (application().ends) {         // nobody is left who could read of it
    } else if (!hadNetwork && isOnline()) {  // it has just come back
      request->quietRetries = 0;
      delay = 0;
    } else {
      if (request->busy) co_await until([this, begun] { return clock().unscaledTime > begun + minBusyTime; });
      const bool hasNetwork = isOnline(), isLasting = hasNetwork && request->retries >= ENOUGH_RETRIES;
      if (!hasNetwork) request->quietRetries = 0;
      request->wasRefused = isRefusal;
      request->pause = requestPause().hold();
      request->busy = busyOverlay().hold();
      Token helper;
      if (isLost && hasNetwork) helper = Token([tap = start(tapForHim())]() mutable { tap.stop(); });
      co_await tellPlayer(status, isLasting);  // once he taps, all begin anew
      sessionIsNew = false;
      delay = 0;
    }
    const double end = clock().unscaledTime + delay;
    co_await until([this, end, hadNetwork = hadNetwork] {
      return clock().unscaledTime >= end || (!hadNetwork && isOnline());
    });
    request->hasFailed = false;
  }
}

// An answer that a deed has overtaken may not know of it yet, and would take away what the player has just
// got: the question is asked once more.
Routine<RequestManager::Outcome> RequestManager::ask(Shared request) {
  if (!isOnline()) {
    co_await nextFrame();
    const bool isDeed = request->endpoint.options & Transactional;  // the player hears of that at once
    co_return Outcome{.status = {ErrorCode::Unknown, "No internets"}, .isLost = !isDeed, .hadNetwork = false};
  }
  if (request->endpoint.options & OwnSession && !m_lastSession.empty() &&
      !co_await renewSession(m_lastSession))
    co_return Outcome{.status = timeOut, .isLost = true};
  if (request->endpoint.options & RequireUser) m_lastSession = request->session = m_users.session();
  for (;;) {
    const int64_t deeds = m_deedsDone;
    const Exchange exchange = attempt(*request);
    co_await exchange;
    const bool isOvertaken = deeds != m_deedsDone && !exchange.timedOut();
    if (!isOvertaken || (request->endpoint.options & (RequireUser | Transactional)) != RequireUser)
      co_return read(*request, exchange);
  }
}

// Another request may have renewed it while this one was on its way.
Routine<bool> RequestManager::renewSession(std::string old) {
  if (old != m_users.session() || !LogInAgain) co_return true;
  const auto login = LogInAgain();
  co_await login;
  co_return login.IsSuccessful();
}

Exchange RequestManager::attempt(const Request& request) const {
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
    http.address += queryOf(request.arguments);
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

RequestManager::Outcome RequestManager::read(const Request& request, const Exchange& exchange) const {
  const HttpResponse& response = exchange.response();
  if (exchange.timedOut() || isAway(response.status)) return {.status = timeOut, .isLost = true};
  if (!response.error.empty()) return {.status = {ErrorCode::Unknown, response.error}, .isLost = true};
  try {
    if (response.header("Content-Type") == packetContentType) return readAnswer(request, response);
    const Json other = response.body.empty() ? Json() : readJson(response.body);
    if (const Json* error = other.find("error")) {  // of what stands in front of the server
      const int code = backend::read<int>(*error, "code").value_or(0);
      return {statusOf(code, backend::read<std::string>(*error, "message").value_or(""), 0), true};
    }
    throw std::runtime_error("HTTP " + std::to_string(response.status) +
                             ", but no answer of the game server");
  } catch (const std::runtime_error& e) {  // an odd "yes" is not the server's: something on the way says so
    return {{ErrorCode::Unknown, e.what(), response.status == 200 ? 0 : response.status}};
  }
}

// News are told once all of an answer has been read, and before whoever asked goes on.
RequestManager::Outcome RequestManager::readAnswer(const Request& request,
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
      // The line was cut, and the same bytes have come twice: nobody knows what became of the first.
      if (error.ErrorCode == ErrorCode::TimeOut) return {.status = timeOut, .isLost = true};
      outcome = {statusOf(static_cast<int>(error.ErrorCode), error.Description, response.status), true};
      continue;
    }
    if (answer.type && packet.header == answer.header) take(packet.record);
    if (auto tell = News.read(packet)) news.push_back(std::move(tell));
  }
  for (const auto& tell : news) tell();
  if (outcome.status.ErrorCode == ErrorCode::None && !isAnswered)
    throw std::runtime_error("the answer is missing");
  return outcome;
}

// Sends every open request again, also one that still waits for its answer: the network may be back.
void RequestManager::resendAll() {
  for (const auto& request : std::vector(m_requests)) {
    if (!request->way.running()) continue;  // it waits for its turn, or has ended
    request->retries += isOnline();
    start(request->way, travel(request));
  }
}
bool RequestManager::shouldOfferRestart() const {
  return std::ranges::any_of(m_requests, [](auto& r) { return r->retries >= ENOUGH_RETRIES; });
}

// Whoever starts the game anew wants to be rid of what has failed. What is on its way may still arrive.
void RequestManager::giveUp() {
  drop([](const Request& request) { return !request.started || request.hasFailed || request.retries > 0; });
}

// Nobody taps "Try again" in a pocket, and the last save waits behind what has failed; what is only asked is
// asked again anyway.
void RequestManager::onPaused(bool away) {
  if (!away) return;
  drop([](const Request& request) {
    return (request.endpoint.options & (RequireUser | Transactional | Alone)) == RequireUser;
  });
  for (const auto& request : std::vector(m_requests)) {
    if (std::exchange(request->hasFailed, false)) start(request->way, travel(request));
  }
}

void RequestManager::ClearRequestQueue() {
  drop([](const Request& request) { return !request.started; });
}

void RequestManager::drop(bool (*isUnwanted)(const Request&)) {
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
