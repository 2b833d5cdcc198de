#pragma once
#include <optional>
#include <stdexcept>

#include "engine/system/http.h"
#include "online/packets.h"
#include "server/accounts.h"

namespace server {
// Thrown to refuse a request to the game server. The player's data then stay as they were.
struct Refusal : std::runtime_error {
  explicit Refusal(const std::string& why, online::ErrorCode c = online::ErrorCode::Unknown)
      : runtime_error(why), code(c) {}
  online::ErrorCode code;
};

// Returns a request's transaction id, which stays the same when the request is sent again. Throws a Refusal
// if the id is missing or too long.
std::string_view transactionIdOf(const HttpRequest&);

// Limit for memoryCostOfProfile(), in bytes. A player who has everything needs only half of it.
constexpr size_t maxProfileCost = 96 << 10;
// Returns about how many bytes of memory a profile needs.
size_t memoryCostOfProfile(std::string_view profile);

// A request to the game server, with its sender and his profile.
class Visit {
 public:
  Visit(ServerContext& w, Account a, std::string_view l) : context(w), account(std::move(a)), language(l) {}

  ServerContext& context;
  const Account account;
  const std::string_view language;  // value of the request's Accept-Language header

  int event() const;  // returns the number of the hunt that is played; 0: the story
  // Returns the player's profile in the story or hunt that he plays. storeProfile() stores changes to it.
  online::RemotePlayerData& profile();
  // Returns null if the player has neither the monster nor parts of it.
  online::RemoteMonster* findMonsterOrParts(std::string_view id);
  // Like findMonsterOrParts(), but throws a Refusal instead of returning null.
  online::RemoteMonster& monster(std::string_view id);
  bool isSummoned(std::string_view id);
  bool isFullyEvolved(std::string_view id);  // whether the monster has reached the last tier of evolution

  template <class T>
  void addNews(online::PacketHeader<T> kind, const T& news) {
    m_news += online::writePacket(kind, news);
  }

  void requireCurrentSession() const;  // throws a Refusal if a later login has taken over the account
  // If the profile has changed, stores it. Throws a Refusal instead if the profile has grown too large, or if
  // a later login owns the account.
  void storeProfile(std::string_view transactionId = {});
  const std::string& newsPackets() const { return m_news; }

 private:
  std::optional<online::RemotePlayerData> m_profile;
  std::string m_before;
  std::string m_news;
};
}  // namespace server
