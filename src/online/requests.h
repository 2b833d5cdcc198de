#pragma once
#include "online/packed.h"
#include "online/packets.h"

namespace data {
enum class PotionType : int;
}

// All requests of the game to the game server. The client fills a record, and the server reads it.
//   const auto evolved = server.Send(requests::EvolveMonster{.MonsterId = id, .ExtraEnhances = 2});
//   co_await evolved;
//   if (evolved.IsSuccessful()) grant(evolved.Data().Rewards);
//
// `endpoint` says how the request is sent, and `answer` which packet answers it. Without `answer`, the server
// only confirms the request. The response can contain more packets, with other data, such as new letters.
namespace online {
struct Endpoint {
  std::string_view method, path;
  unsigned options = 0;
};
// clang-format off
enum RequestOption : unsigned {
  RequireUser = 2,     // is sent with the player's session
  OneAtAtime = 4,      // waits until earlier requests to the same path have ended
  Transactional = 8,   // has an id: if it is sent again, the server does not apply it a second time
  AutoRetry = 16,      // after a time-out, is sent again a few times before the player sees an error
  RawBytes = 32,       // the answer is a bare record, without a packet around it
  Alone = 64,          // no other request of the player is open at the same time
  AddLanguage = 128,   // carries the player's language, because the answer holds texts
  OwnSession = 256,  // is sent in a new session, not in the session of earlier requests
  SavedToo = 512,      // the next save contains the same change, so losing the request does no harm
};
// clang-format on

constexpr unsigned queryOptions = RequireUser | OneAtAtime;
constexpr unsigned transactionOptions = queryOptions | Transactional;
constexpr unsigned retriedTransactionOptions = transactionOptions | AutoRetry;

// Whether the request changes the profile on the server, and only the answer tells the game how.
constexpr bool answerChangesProfile(const Endpoint& asked) {
  return (asked.options & (Transactional | SavedToo)) == Transactional;
}

template <class R>
auto emptyAnswerTo() {
  if constexpr (requires { R::answer; })
    return typename decltype(R::answer)::Record{};
  else
    return bool{};
}
// The type of the record that answers request R, or bool if the server only confirms R.
template <class R>
using AnswerTo = decltype(emptyAnswerTo<R>());
}  // namespace online

namespace online::requests {
// ---- Requests about time, account, progress and summons

struct GetTime {
  static constexpr Endpoint endpoint{"GET", "/zqt/time", RawBytes};
  static constexpr PacketHeader<int64_t> answer{};  // the server's time, in seconds since 1970
  FIELDS()
};

// The device's copy of the profile. The login sends it, because the server may not have the last changes.
struct Unsaved {
  Packed<RemotePlayerData> Profile;
  int EventId = 0;  // id of the hunt to which the profile belongs; 0: no hunt
  // Ids of saves and transactions whose changes are in `Profile`. They show the server whether `Profile` is
  // outdated.
  std::vector<FreeText> Saves, Deeds;
  // The time from which the server counts offline earnings, in seconds since 1970.
  int64_t Until = 0;
  FIELDS(Profile, EventId, Saves, Deeds, Until)
  void sanitise();
};

// Gets the profile, events and letters. From then on, the server refuses late changes by earlier sessions.
struct Login {
  // Uses the option `Alone`, because changes by other open requests could be missing in the profile that the
  // login returns.
  static constexpr Endpoint endpoint{"POST", "/zqt/user/login",
                                     queryOptions | Alone | AddLanguage | OwnSession};
  static constexpr auto answer = packets::LoginRequest;
  int ClientVersion = 9;
  // The time up to which the player has got his offline earnings, in seconds since 1970; 0: the time of his
  // last save.
  int64_t PaidUntil = 0;
  // This device's copy of the profile, which can be newer than the server's. Without a copy, the server uses
  // its own profile.
  std::optional<requests::Unsaved> Unsaved;
  void fields(const FieldWalk& see) { see("v", ClientVersion), see("p", PaidUntil), see("u", Unsaved); }
};

// Replaces the stored profile, but not what only the server may change, such as bans and unclaimed rewards.
struct Save {
  static constexpr Endpoint endpoint{"POST", "/zqt/2/user/save", queryOptions | Alone};
  static constexpr auto answer = packets::SaveRequest;
  Packed<RemotePlayerData> Profile;
  std::optional<int> EventId;  // the hunt to which the profile belongs; none: the story
  // Number of this save since the program started. The server refuses a save that arrives after a newer one.
  int64_t Number = 0;
  // Offline earnings count from this time on, in seconds since 1970; 0: from the arrival of this request.
  int64_t Until = 0;
  void fields(const FieldWalk& see) {
    see("d", Profile), see("e", EventId), see("n", Number), see("u", Until);
  }
};

struct CompleteFloor {
  static constexpr Endpoint endpoint{"POST", "/zqt/2/user/complete_floor",
                                     retriedTransactionOptions | SavedToo};
  static constexpr auto answer = packets::CompleteFloorRequest;
  FIELDS()
};

struct GetGachaReward {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/gacha", retriedTransactionOptions};
  static constexpr auto answer = packets::GetGachaRewardRequest;
  FIELDS()
};
struct GetMultiGachaReward {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/multi_gacha", retriedTransactionOptions};
  static constexpr auto answer = packets::GetMultiGachaRewardRequest;
  FIELDS()
};

struct Prestige {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/prestige", retriedTransactionOptions};
  static constexpr auto answer = packets::PrestigeRequest;
  FIELDS()
};
struct BuyPrestigeBuff {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/buy_prestige_buff", retriedTransactionOptions};
  static constexpr auto answer = packets::BuyPrestigeBuffRequest;
  FreeText BuffId;
  int Level = 0;
  void fields(const FieldWalk& see) { see("d", BuffId), see("l", Level); }
};

// Gets the rank and the district of this account and of the account `OtherTrivaneId`, so that the player can
// choose an account.
struct GetCloudProfiles {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/conflict", queryOptions};
  static constexpr auto answer = packets::GetCloudProfilesRequest;
  int64_t OtherTrivaneId = 0;
  void fields(const FieldWalk& see) { see("d", OtherTrivaneId); }
};

// ---- Requests about rewards and potions

// Claims the gift that a player gets once for reaching a certain district.
struct ClaimOneOffReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/oor/claim", retriedTransactionOptions};
  static constexpr auto answer = packets::ClaimedOneOffReward;
  int RewardIndex = 0;  // number of the gift; the first one is 1
  void fields(const FieldWalk& see) { see("d", RewardIndex); }
};

// Reports that the player has claimed a reward, which the game has already given him.
struct ClaimReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_reward", retriedTransactionOptions};
  static constexpr auto answer = packets::ClaimRewardRequest;
  FreeText Hash;
  void fields(const FieldWalk& see) { see("d", Hash); }
};
// Claims several rewards at once. The answer has everything that the player gets.
struct ClaimRewards {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_reward_list", retriedTransactionOptions};
  static constexpr auto answer = packets::ClaimRewardRequest;
  std::vector<FreeText> Hashes;
  void fields(const FieldWalk& see) { see("d", Hashes); }
};
// Reports that the player has used potions, so that the server subtracts them. Despite the name, he gets
// nothing.
struct ClaimPotion {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_potion",
                                     retriedTransactionOptions | SavedToo};
  int PotionType = 0;  // 1: revive, 2: frenzy, 3: XP, 0: any other
  int Amount = 0;
  void fields(const FieldWalk& see) { see("t", PotionType), see("x", Amount); }
};
// Makes the server send packets::PendingRewards.
struct GetUnclaimedRewards {
  static constexpr Endpoint endpoint{"GET", "/zqt/reward/pending_rewards", queryOptions};
  FIELDS()
};

// ---- Requests about monsters

struct EvolveMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/evo", retriedTransactionOptions};
  static constexpr auto answer = packets::EvoMonster;
  FreeText MonsterId;
  int ExtraEnhances = 0;  // number of steps that the monster evolves, beyond the first one
  void fields(const FieldWalk& see) { see("d", MonsterId), see("x", ExtraEnhances); }
};
struct EnhanceMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/enhance", retriedTransactionOptions};
  static constexpr auto answer = packets::EnhanceMonster;
  FreeText MonsterId;
  int Enhances = 0;  // number of enhancements, the small steps in which a monster evolves
  void fields(const FieldWalk& see) { see("d", MonsterId), see("x", Enhances); }
};
struct CraftMaterial {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/craft", retriedTransactionOptions};
  FreeText MonsterId;
  FreeText MaterialTier;  // name of a member of data::EvoMaterialType
  bool Craft = true;      // true: makes the next tier; false: breaks the material down
  void fields(const FieldWalk& see) { see("d", MonsterId), see("r", MaterialTier), see("c", Craft); }
};
struct SummonMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/summon", retriedTransactionOptions};
  static constexpr auto answer = packets::SummonMonster;
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};
struct LevelMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/level", retriedTransactionOptions};
  static constexpr auto answer = packets::LevelMonster;
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};
struct RespecMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/respec", retriedTransactionOptions};
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};

// ---- Requests about the frenzy

struct StartBerserk {
  static constexpr Endpoint endpoint{"GET", "/zqt/item/berserk_start", transactionOptions};
  static constexpr auto answer = packets::StartBerserkRequest;
  FIELDS()
};
// Ends the frenzy. Also saves the district, squad perks, squad stats and currencies.
struct FinishBerserk {
  static constexpr Endpoint endpoint{"POST", "/zqt/3/item/berserk_finish", transactionOptions | Alone};
  int NewFloor = 0;
  int Revives = 0;  // not used: always 0
  Packed<std::vector<PerkData>> Perks;
  Packed<std::vector<SquadUpgradeStats>> Upgrades;
  Packed<PlayerCurrencyWalletData> Wallet;
  void fields(const FieldWalk& see) {
    see("f", NewFloor), see("r", Revives), see("p", Perks), see("u", Upgrades), see("w", Wallet);
  }
  void sanitise();
};

// ---- Requests about missions

struct ClaimMission {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/claim_mission", transactionOptions};
  static constexpr auto answer = packets::ClaimMissionRewardReward;
  FreeText SetId;
  int MissionId = 0;  // identifies the mission within the set
  bool InSecondList = false;
  void fields(const FieldWalk& see) { see("s", SetId), see("d", MissionId), see("c", InSecondList); }
};
struct RefreshMissions {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/refresh_missions", queryOptions};
  static constexpr auto answer = packets::RefreshMissionsRequest;
  FIELDS()
};

// ---- Requests about the shop, offers and gifts

struct RefreshFOMOState {
  static constexpr Endpoint endpoint{"GET", "/zqt/fomo/refresh", queryOptions};
  static constexpr auto answer = packets::RefreshUserFomoStateRequest;
  FIELDS()
};
struct ClaimFOMO {
  static constexpr Endpoint endpoint{"POST", "/zqt/fomo/claim", retriedTransactionOptions};
  static constexpr auto answer = packets::ClaimFomoRequest;
  int SlotIndex = 0;
  FreeText SetId;
  void fields(const FieldWalk& see) { see("d", SlotIndex), see("i", SetId); }
};

// Reports that the player has bought an offer. The server then sends the goods in packets::PendingRewards.
struct BuyOffer {
  static constexpr Endpoint endpoint{"POST", "/zqt/offer/buy", retriedTransactionOptions};
  FreeText OfferId;
  void fields(const FieldWalk& see) { see("d", OfferId); }
};

// Which of the gifts for watching a video the player claims.
ENUM(IVIType, Unknown, Single, Bundle, Store, DoubleEarnings)
struct RefreshIVIState {
  static constexpr Endpoint endpoint{"GET", "/zqt/ivi/refresh", queryOptions};
  static constexpr auto answer = packets::RefreshUserIVIStateRequest;
  FIELDS()
};
struct ClaimIVI {
  static constexpr Endpoint endpoint{"POST", "/zqt/ivi/claim", transactionOptions};
  static constexpr auto answer = packets::ClaimIVIRequest;
  bool Cancelled = false;
  IVIType Type{};
  void fields(const FieldWalk& see) { see("d", Cancelled), see("t", Type); }
};

// ---- Requests about letters, which are identified by their GUID

// Requests the player's letters and bought offers. The server sends them in packets::RefreshInbox.
struct RefreshInbox {
  static constexpr Endpoint endpoint{"GET", "/zqt/inbox/refresh", queryOptions | AddLanguage};
  FIELDS()
};
struct CollectMessageReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/inbox/collect", transactionOptions | AddLanguage};
  static constexpr auto answer = packets::ClaimInboxReward;
  FreeText GUID;
  void fields(const FieldWalk& see) { see("d", GUID); }
};
struct MarkMessageRead {
  static constexpr Endpoint endpoint{"POST", "/zqt/inbox/read", transactionOptions | AddLanguage};
  FreeText GUID;
  void fields(const FieldWalk& see) { see("d", GUID); }
};

// ---- Requests about live events. Every answer also contains the current list of events

struct FetchEventData {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/fetch", RequireUser};
  FIELDS()
};
struct JoinBossHunt {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/join", transactionOptions};
  int EventId = 0;
  online::EventType Type = EventType::BossHunt;
  void fields(const FieldWalk& see) { see("event_id", EventId), see("event_type", Type); }
};
// Lets the player return to a hunt that he has joined before. Log in again afterwards, to get the hunt's
// profile.
struct SwitchToBossHunt {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/switch_to_event", transactionOptions};
  int EventId = 0;
  void fields(const FieldWalk& see) { see("event_id", EventId); }
};
// Leaves the hunt. The game gets the profile of the story at its next login.
struct SwitchToStoryMode {
  static constexpr Endpoint endpoint{"GET", "/zqt/events/switch_to_story_mode", transactionOptions};
  FIELDS()
};
struct CollectEventReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/collect", retriedTransactionOptions};
  static constexpr auto answer = packets::ClaimRewardRequest;
  int EventId = 0;
  online::EventType Type = EventType::BossHunt;
  void fields(const FieldWalk& see) { see("event_id", EventId), see("event_type", Type); }
};
struct BuyVendorBuff {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/vendor/buy", retriedTransactionOptions};
  static constexpr auto answer = packets::EventVendorBuy;
  int BuffType = 0;  // index of the pack of buff cards that the player buys, from 0; not a type of buff
  void fields(const FieldWalk& see) { see("buff_type", BuffType); }
};
}  // namespace online::requests
