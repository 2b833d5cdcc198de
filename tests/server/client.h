#pragma once
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "online/connection_config.h"
#include "online/requests.h"
#include "online/transport.h"

// A client of the server that sends exactly what a test wants, valid or not.
class Client {
 public:
  using SendFunction = std::function<HttpResponse(HttpRequest)>;
  Client(SendFunction sendToServer, online::ConnectionConfig c)
      : connection(std::move(c)), m_send(std::move(sendToServer)) {}

  online::ConnectionConfig connection;
  std::string secret, session;
  std::string language;  // value of the header Accept-Language, which is left out if this is empty
  int64_t account = 0;

  // ---- Requests to the backend platform
  HttpRequest platformRequest(const std::string& path, Json message) const {
    message["nonce"] = toHex(randomBytes(32));
    if (!session.empty()) message["session_id"] = session;
    const std::string text = message.text();
    return {.address = connection.address + path,
            .method = "POST",
            .headers = {{"content-type", "application/json"}},
            .body = "{\"msg\":" + text + ",\"key\":\"" + connection.appKey + "\",\"hash\":\"" +
                    connection.platform.sign(text) + "\"}"};
  }
  Json platform(const std::string& path, Json message = Json::Object()) {
    const HttpResponse response = m_send(platformRequest(path, std::move(message)));
    return response.status == 200 ? readJson(response.body) : Json();
  }
  void logIn() {
    if (secret.empty()) {
      const Json made =
          platform("/user/login/create", Json::Object{{"login", Json::Object{{"type", "guid"}}}});
      const Json& binding = made.find("user")->find("services")->as<Json::List>()->front();
      secret = *binding.find("id")->as<std::string>();
      account = *made.find("user")->find("id")->nearestWholeNumber();
    }
    const Json answer = platform(
        "/user/login/login",
        Json::Object{{"login", Json::Object{{"platform", "android"}, {"type", "guid"}, {"token", secret}}}});
    if (!answer.find("login")) throw std::runtime_error(answer.text());
    session = *answer.find("login")->find("session_id")->as<std::string>();
  }

  // ---- Requests to the game server
  template <class R>
  HttpRequest request(const R& asked, const std::string& transaction = {}) {
    constexpr online::Endpoint endpoint = R::endpoint;
    HttpRequest request{.address = connection.address + std::string(endpoint.path),
                        .method = std::string(endpoint.method),
                        .headers = {{"content-type", "application/json"}},
                        .body = {}};
    if (endpoint.options & online::RequireUser) request.headers.emplace_back("session-id", session);
    if (!language.empty()) request.headers.emplace_back("Accept-Language", language);
    const std::string signer = endpoint.options & online::RequireUser ? session : "";
    if (endpoint.options & online::Transactional)
      request.headers.emplace_back("transaction-id",
                                   transaction.empty() ? std::to_string(++m_count) : transaction);
    const std::string nonce = toHex(randomBytes(32));
    if (request.method == "POST") {
      Json arguments = toJson(asked);
      arguments["nonce"] = nonce;
      request.body = arguments.text();
      request.headers.emplace_back("rhash", connection.post.sign(request.body + signer));
    } else {
      request.headers.emplace_back("nonce", nonce);
      request.headers.emplace_back("rhash", connection.get.sign(request.address + signer + nonce));
    }
    return request;
  }
  HttpResponse send(HttpRequest request) { return m_send(std::move(request)); }

 private:
  SendFunction m_send;
  static inline int m_count = 0;  // makes transaction IDs unique among all clients
};
