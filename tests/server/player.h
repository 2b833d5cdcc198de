#pragma once
#include <gtest/gtest.h>

#include "client.h"

// A client that expects good answers.
class TestPlayer : public Client {
 public:
  using Client::Client;

  // The answer's record; what is refused fails the test, unless `refusal` takes it.
  template <class R>
  auto ask(const R& asked, std::optional<online::ErrorResponse>* refusal = nullptr) {
    answer = send(request(asked));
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
  // Has done all that they ask for, and the game says so.
  void finishMissions(std::optional<int> hunt = {}) {
    online::RemotePlayerData done = profile();
    for (auto& mission : done.MissionCollection.Missions) mission.MissionProgress = 1e6;
    EXPECT_TRUE(ask(online::requests::Save{.Profile = {done}, .EventId = hunt}).Successful);
  }
  void save(const online::RemotePlayerData& profile) {
    EXPECT_TRUE(ask(online::requests::Save{.Profile = {profile}, .EventId = {}}).Successful);
  }
};
