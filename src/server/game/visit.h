#pragma once
#include <optional>
#include <stdexcept>

#include "online/packets.h"
#include "server/accounts.h"

namespace server {
// Ends a request without having changed anything.
struct Refusal : std::runtime_error {
  explicit Refusal(const std::string& why, online::ErrorCode c = online::ErrorCode::Unknown)
      : runtime_error(why), code(c) {}
  online::ErrorCode code;
};

// What a profile costs: its size, and for each value of the JSON in it more, as two bytes there take up forty
// when they are read. After years somebody who has everything comes to half of the bound.
constexpr size_t maxProfileCost = 96 << 10;
size_t weightOf(std::string_view profile);

// One request to the game server: who asks, and what it may read and change. All that it changes is kept
// together with the answer, or not at all.
class Visit {
 public:
  Visit(World& w, Account a, std::string_view l) : world(w), account(std::move(a)), language(l) {}

  World& world;
  const Account account;
  const std::string_view language;  // as the request accepts it

  int event() const;  // the hunt that the player is in; 0: he plays the story
  // What the player plays now; what is changed in it is kept.
  online::RemotePlayerData& profile();
  online::RemoteMonster* findMonster(std::string_view id);  // none if there is not even material of it
  online::RemoteMonster& monster(std::string_view id);      // refuses in its place
  bool isSummoned(std::string_view id);
  bool isGrown(std::string_view id);  // no parts are of use to him any more

  template <class T>
  void tell(online::Packet<T> kind, const T& news) {
    m_news += online::writePacket(kind, news);
  }

  void requireCurrentSession() const;  // refuses an older game, which holds an older profile
  // The changed profile, unless it has grown too heavy. It bears the name of the deed that has changed it.
  void keep(std::string_view transactionId = {});
  const std::string& news() const { return m_news; }

 private:
  std::optional<online::RemotePlayerData> m_profile;
  std::string m_before;
  std::string m_news;
};
}  // namespace server
