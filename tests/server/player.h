#pragma once
#include <gtest/gtest.h>

#include "client.h"

// A client that expects valid answers. An unexpected error in an answer fails the test.
class TestPlayer : public Client {
 public:
  using Client::Client;

  // Sends a request and returns the record in the answer. A refusal fails the test, unless `refusal` is given
  // to store it.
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
    const auto refused = findPacket(online::packets::ErrorMessage);
    if (refusal) *refusal = refused;
    EXPECT_TRUE(refusal || !refused) << R::endpoint.path << ": " << refused->Description;
    if constexpr (requires { R::answer; })
      return findPacket(R::answer).value_or(typename decltype(R::answer)::Record{});
  }
  template <class R>
  online::ErrorResponse refused(const R& asked) {
    std::optional<online::ErrorResponse> refusal;
    ask(asked, &refusal);
    EXPECT_TRUE(refusal) << R::endpoint.path;
    return refusal.value_or(online::ErrorResponse{});
  }
  // Returns the packet of this kind from the last answer, or nothing if the answer has none.
  template <class T>
  std::optional<T> findPacket(online::PacketHeader<T> kind) const {
    for (auto& packet : online::readPackets(answer.body)) {
      if (packet.header == kind.header) return fromMessagePack<T>(packet.record);
    }
    return {};
  }
  HttpResponse answer;  // the answer that findPacket() searches; ask() sets it

  online::RemotePlayerData profile() { return ask(online::requests::Login{}).PlayerData; }
  // Finishes all missions in the player's profile, and saves it. During a hunt, pass the hunt's ID.
  void finishMissions(std::optional<int> hunt = {}) {
    online::RemotePlayerData done = profile();
    for (auto& mission : done.MissionCollection.Missions) mission.MissionProgress = 1e6;
    EXPECT_TRUE(ask(online::requests::Save{.Profile = {done}, .EventId = hunt}).Successful);
  }
  void save(const online::RemotePlayerData& profile) {
    EXPECT_TRUE(ask(online::requests::Save{.Profile = {profile}, .EventId = {}}).Successful);
  }
};
