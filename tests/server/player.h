#pragma once
#include <gtest/gtest.h>

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "online/connection.h"
#include "online/requests.h"
#include "online/transport.h"

// A client of the server that says just what a test wants it to say.
class TestPlayer {
 public:
  using Road = std::function<HttpResponse(HttpRequest)>;
  TestPlayer(Road road, online::Connection c) : connection(std::move(c)), m_road(std::move(road)) {}

  online::Connection connection;
  std::string secret, session;
  int64_t account = 0;

  // ---- the backend platform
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
    const HttpResponse response = m_road(platformRequest(path, std::move(message)));
    return response.status == 200 ? readJson(response.body) : Json();
  }
  void logIn() {
    if (secret.empty()) {
      const Json made =
          platform("/user/login/create", Json::Object{{"login", Json::Object{{"type", "guid"}}}});
      const Json& binding = made.find("user")->find("services")->as<Json::List>()->front();
      secret = *binding.find("id")->as<std::string>();
      account = *made.find("user")->find("id")->wholeNumber();
    }
    const Json answer = platform(
        "/user/login/login",
        Json::Object{{"login", Json::Object{{"platform", "android"}, {"type", "guid"}, {"token", secret}}}});
    ASSERT_TRUE(answer.find("login")) << answer.text();
    session = *answer.find("login")->find("session_id")->as<std::string>();
  }

  // ---- the game server
  template <class R>
  HttpRequest request(const R& asked, const std::string& transaction = {}) {
    constexpr online::Endpoint endpoint = R::endpoint;
    HttpRequest request{.address = connection.address + std::string(endpoint.path),
                        .method = std::string(endpoint.method),
                        .headers = {{"content-type", "application/json"}},
                        .body = {}};
    if (endpoint.options & online::RequireUser) request.headers.emplace_back("session-id", session);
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
  HttpResponse send(HttpRequest request) { return m_road(std::move(request)); }

  // The answer's record; what is refused fails the test, unless `refusal` takes it.
  template <class R>
  auto ask(const R& asked, std::optional<online::ErrorResponse>* refusal = nullptr) {
    answer = m_road(request(asked));
    EXPECT_EQ(answer.status, 200);
    if constexpr ((R::endpoint.options & online::RawBytes) != 0)
      return fromMessagePack<typename decltype(R::answer)::Record>(answer.body);
    else
      return read(asked, refusal);
  }
  template <class R>
  auto read(const R&, std::optional<online::ErrorResponse>* refusal) {
    const auto refused = news(online::packets::ErrorMessage);
    if (refusal) *refusal = refused;
    EXPECT_TRUE(refusal || !refused) << R::endpoint.path << ": " << refused->Description;
    if constexpr (requires { R::answer; })
      return news(R::answer).value_or(typename decltype(R::answer)::Record{});
  }
  template <class R>
  online::ErrorResponse refused(const R& asked) {
    std::optional<online::ErrorResponse> refusal;
    ask(asked, &refusal);
    EXPECT_TRUE(refusal) << R::endpoint.path;
    return refusal.value_or(online::ErrorResponse{});
  }
  // A packet of the last answer.
  template <class T>
  std::optional<T> news(online::Packet<T> kind) const {
    for (auto& packet : online::readPackets(answer.body)) {
      if (packet.header == kind.header) return fromMessagePack<T>(packet.record);
    }
    return {};
  }
  HttpResponse answer;  // the last one

  online::RemotePlayerData profile() { return ask(online::requests::Login{}).PlayerData; }
  void save(const online::RemotePlayerData& profile) {
    EXPECT_TRUE(ask(online::requests::Save{.Profile = {profile}, .EventId = {}}).Successful);
  }

 private:
  Road m_road;
  int m_count = 0;
};
