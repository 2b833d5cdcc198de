#pragma once
#include "online/packed.h"
#include "online/packets.h"

namespace data {
enum class PotionType : int;
}

// All that the game server can be asked, for both sides. A request is a record: the client fills it, the
// server reads it.
//   const auto evolved = server.Send(requests::EvolveMonster{.MonsterId = id, .ExtraEnhances = 2});
//   co_await evolved;
//   if (evolved.IsSuccessful()) grant(evolved.Data().Rewards);
//
// `endpoint` says how it travels, and `answer` which packet answers it. Without `answer` there is nothing to
// say but yes, and news. The fields are the members of the JSON that is sent.
namespace online {
struct Endpoint {
  std::string_view method, path;
  unsigned options = 0;
};
// clang-format off
enum RequestOption : unsigned {
  RequireUser = 2,     // carries the session
  OneAtATime = 4,      // waits until an earlier one to the same path has ended
  Transactional = 8,   // bears a number that stays the same when it is sent again: it counts once
  AutoRetry = 16,      // one that is lost is first sent again without a word to the player
  RawBytes = 32,       // the whole answer is one record, without a packet around it
  Alone = 64,          // nothing else of the player's is on its way at the same time
  AddLanguage = 128,   // the answer holds texts
  OwnSession = 256,    // goes with a session that no other has borne
  SavedToo = 512,      // the next save says the same
};
// clang-format on

constexpr unsigned question = RequireUser | OneAtATime;
constexpr unsigned transaction = question | Transactional;
constexpr unsigned retriedTransaction = transaction | AutoRetry;

// What the player's profile lacks until the answer is heard.
constexpr bool changesProfile(const Endpoint& asked) {
  return (asked.options & (Transactional | SavedToo)) == Transactional;
}

// The record that answers a request; where only yes or no is to be said, a bool.
template <class R>
auto answerTo() {
  if constexpr (requires { R::answer; })
    return typename decltype(R::answer)::Record{};
  else
    return bool{};
}
template <class R>
using AnswerTo = decltype(answerTo<R>());
}  // namespace online

namespace online::requests {
// ---- the account and its profile

struct GetTime {
  static constexpr Endpoint endpoint{"GET", "/zqt/time", RawBytes | AutoRetry};
  static constexpr Packet<int64_t> answer{};  // seconds since 1970
  FIELDS()
};

// The profile that a game has kept at home, as it may end before the next save. It counts as one if nothing
// else has happened since: the server's profile bears the name of one of these saves, and of one of these
// deeds if any has changed it.
struct Unsaved {
  Packed<RemotePlayerData> Profile;
  int EventId = 0;  // 0: the story's
  std::vector<FreeText> Saves, Deeds;
  int64_t Until = 0;  // the hours away before that are in the purse already
  FIELDS(Profile, EventId, Saves, Deeds, Until)
  void sanitise();
};

// Brings the whole profile, and with it packets::OneOffRewardStateRefresh and all news of live events. What
// is done after it is not in there, so nothing may still be on its way. What was lost before it, and arrives
// after it all the same, bears an old session and is refused.
struct Login {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/login",
                                     question | Alone | AddLanguage | AutoRetry | OwnSession};
  static constexpr auto answer = packets::LoginRequest;
  int ClientVersion = 9;
  int64_t PaidUntil = 0;                     // the hours away up to then are in the purse already
  std::optional<requests::Unsaved> Unsaved;  // of a game that has ended
  void fields(const FieldWalk& see) { see("v", ClientVersion), see("p", PaidUntil), see("u", Unsaved); }
};

// Replaces the stored profile, but for what the server owns: the user's id and ban, the unclaimed rewards,
// the counts of missions.
struct Save {
  static constexpr Endpoint endpoint{"POST", "/zqt/2/user/save", question | Alone | AutoRetry};
  static constexpr auto answer = packets::SaveRequest;
  Packed<RemotePlayerData> Profile;
  std::optional<int> EventId;  // none for the story's profile
  int64_t Number = 0;          // of this game's saves, from 1; one that comes late does not count any more
  int64_t Until = 0;           // when this was played: the hours since are not in the purse; 0: now
  void fields(const FieldWalk& see) {
    see("d", Profile), see("e", EventId), see("n", Number), see("u", Until);
  }
};

struct CompleteFloor {
  static constexpr Endpoint endpoint{"POST", "/zqt/2/user/complete_floor", retriedTransaction | SavedToo};
  static constexpr auto answer = packets::CompleteFloorRequest;
  FIELDS()
};

struct GetGachaReward {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/gacha", retriedTransaction};
  static constexpr auto answer = packets::GetGachaRewardRequest;
  FIELDS()
};
struct GetMultiGachaReward {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/multi_gacha", retriedTransaction};
  static constexpr auto answer = packets::GetMultiGachaRewardRequest;
  FIELDS()
};

struct Prestige {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/prestige", retriedTransaction};
  static constexpr auto answer = packets::PrestigeRequest;
  FIELDS()
};
struct BuyPrestigeBuff {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/buy_prestige_buff", retriedTransaction};
  static constexpr auto answer = packets::BuyPrestigeBuffRequest;
  FreeText BuffId;
  int Level = 0;
  void fields(const FieldWalk& see) { see("d", BuffId), see("l", Level); }
};

// The player's profile beside that of another account.
struct GetCloudProfiles {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/conflict", question};
  static constexpr auto answer = packets::GetCloudProfilesRequest;
  int64_t OtherTrivaneId = 0;
  void fields(const FieldWalk& see) { see("d", OtherTrivaneId); }
};

// A gift of the road map, by its number from 1.
struct ClaimOneOffReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/oor/claim", retriedTransaction};
  static constexpr auto answer = packets::ClaimedOneOffReward;
  int RewardIndex = 0;
  void fields(const FieldWalk& see) { see("d", RewardIndex); }
};

// ---- rewards

// Each is known by its hash. A reward in the answer is a new one that waits to be opened.
struct ClaimReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_reward", retriedTransaction};
  static constexpr auto answer = packets::ClaimRewardRequest;
  FreeText Hash;
  void fields(const FieldWalk& see) { see("d", Hash); }
};
struct ClaimRewards {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_reward_list", retriedTransaction};
  static constexpr auto answer = packets::ClaimRewardRequest;
  std::vector<FreeText> Hashes;
  void fields(const FieldWalk& see) { see("d", Hashes); }
};
// Potions that the player has used up.
struct ClaimPotion {
  static constexpr Endpoint endpoint{"POST", "/zqt/reward/claim_potion", retriedTransaction | SavedToo};
  int PotionType = 0;  // revive, frenzy, XP and boss tickets are 1 to 4
  int Amount = 0;
  void fields(const FieldWalk& see) { see("t", PotionType), see("x", Amount); }
};
// Brings packets::PendingRewards.
struct GetUnclaimedRewards {
  static constexpr Endpoint endpoint{"GET", "/zqt/reward/pending_rewards", question};
  FIELDS()
};

// ---- monsters

struct EvolveMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/evo", retriedTransaction};
  static constexpr auto answer = packets::EvoMonster;
  FreeText MonsterId;
  int ExtraEnhances = 0;  // steps after the first
  void fields(const FieldWalk& see) { see("d", MonsterId), see("x", ExtraEnhances); }
};
struct EnhanceMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/enhance", retriedTransaction};
  static constexpr auto answer = packets::EnhanceMonster;
  FreeText MonsterId;
  int Enhances = 0;  // steps
  void fields(const FieldWalk& see) { see("d", MonsterId), see("x", Enhances); }
};
struct CraftMaterial {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/craft", retriedTransaction};
  FreeText MonsterId;
  FreeText MaterialTier;  // the name of a data::EvoMaterialType
  bool Craft = true;      // or break down
  void fields(const FieldWalk& see) { see("d", MonsterId), see("r", MaterialTier), see("c", Craft); }
};
struct SummonMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/summon", retriedTransaction};
  static constexpr auto answer = packets::SummonMonster;
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};
struct LevelMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/level", retriedTransaction};
  static constexpr auto answer = packets::LevelMonster;
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};
struct RespecMonster {
  static constexpr Endpoint endpoint{"POST", "/zqt/monster/respec", retriedTransaction};
  FreeText MonsterId;
  void fields(const FieldWalk& see) { see("d", MonsterId); }
};

// ---- a frenzied run

struct StartBerserk {
  static constexpr Endpoint endpoint{"GET", "/zqt/item/berserk_start", retriedTransaction};
  static constexpr auto answer = packets::StartBerserkRequest;
  FIELDS()
};
// Replaces the purse, as a save does.
struct FinishBerserk {
  static constexpr Endpoint endpoint{"POST", "/zqt/3/item/berserk_finish", retriedTransaction | Alone};
  int NewFloor = 0;
  int Revives = 0;  // always 0
  Packed<std::vector<PerkData>> Perks;
  Packed<std::vector<SquadUpgradeStats>> Upgrades;
  Packed<PlayerCurrencyWalletData> Wallet;
  void fields(const FieldWalk& see) {
    see("f", NewFloor), see("r", Revives), see("p", Perks), see("u", Upgrades), see("w", Wallet);
  }
  void sanitise();
};

// ---- missions

struct ClaimMission {
  static constexpr Endpoint endpoint{"POST", "/zqt/user/claim_mission", transaction};
  static constexpr auto answer = packets::ClaimMissionRewardReward;
  FreeText SetId;
  int MissionId = 0;  // its place in the set
  bool InSecondList = false;
  void fields(const FieldWalk& see) { see("s", SetId), see("d", MissionId), see("c", InSecondList); }
};
struct RefreshMissions {
  static constexpr Endpoint endpoint{"GET", "/zqt/user/refresh_missions", question};
  static constexpr auto answer = packets::RefreshMissionsRequest;
  FIELDS()
};

// ---- what is offered for a time

struct RefreshFOMOState {
  static constexpr Endpoint endpoint{"GET", "/zqt/fomo/refresh", question};
  static constexpr auto answer = packets::RefreshUserFomoStateRequest;
  FIELDS()
};
struct ClaimFOMO {
  static constexpr Endpoint endpoint{"POST", "/zqt/fomo/claim", retriedTransaction};
  static constexpr auto answer = packets::ClaimFomoRequest;
  int SlotIndex = 0;
  FreeText SetId;
  void fields(const FieldWalk& see) { see("d", SlotIndex), see("i", SetId); }
};

// Something that was offered to this player alone, and that he has bought at the phone's shop. It waits among
// his unclaimed rewards; packets::PendingRewards tells of it. Whoever has it already gets nothing more.
struct BuyOffer {
  static constexpr Endpoint endpoint{"POST", "/zqt/offer/buy", retriedTransaction};
  FreeText OfferId;
  void fields(const FieldWalk& see) { see("d", OfferId); }
};

// What videos are watched for.
ENUM(IVIType, Unknown, Single, Bundle, Store, DoubleEarnings)
struct RefreshIVIState {
  static constexpr Endpoint endpoint{"GET", "/zqt/ivi/refresh", question};
  static constexpr auto answer = packets::RefreshUserIVIStateRequest;
  FIELDS()
};
struct ClaimIVI {
  static constexpr Endpoint endpoint{"POST", "/zqt/ivi/claim", transaction};
  static constexpr auto answer = packets::ClaimIVIRequest;
  bool Cancelled = false;
  IVIType Type{};
  void fields(const FieldWalk& see) { see("d", Cancelled), see("t", Type); }
};

// ---- messages, each known by its GUID

// Brings packets::RefreshInbox.
struct RefreshInbox {
  static constexpr Endpoint endpoint{"GET", "/zqt/inbox/refresh", question | AddLanguage};
  FIELDS()
};
struct CollectMessageReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/inbox/collect", transaction | AddLanguage};
  static constexpr auto answer = packets::ClaimInboxReward;
  FreeText GUID;
  void fields(const FieldWalk& see) { see("d", GUID); }
};
struct MarkMessageRead {
  static constexpr Endpoint endpoint{"POST", "/zqt/inbox/read", transaction | AddLanguage};
  FreeText GUID;
  void fields(const FieldWalk& see) { see("d", GUID); }
};

// ---- live events. All but the last two bring all news of them

struct FetchEventData {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/fetch", RequireUser | AutoRetry};
  FIELDS()
};
struct JoinBossHunt {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/join", transaction};
  int EventId = 0;
  online::EventType Type = EventType::BossHunt;
  void fields(const FieldWalk& see) { see("event_id", EventId), see("event_type", Type); }
};
// The profile that the next login brings: a hunt's that the player has joined, or the story's.
struct SwitchToBossHunt {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/switch_to_event", transaction};
  int EventId = 0;
  void fields(const FieldWalk& see) { see("event_id", EventId); }
};
struct SwitchToStoryMode {
  static constexpr Endpoint endpoint{"GET", "/zqt/events/switch_to_story_mode", transaction};
  FIELDS()
};
struct CollectEventReward {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/collect", retriedTransaction};
  static constexpr auto answer = packets::ClaimRewardRequest;
  int EventId = 0;
  online::EventType Type = EventType::BossHunt;
  void fields(const FieldWalk& see) { see("event_id", EventId), see("event_type", Type); }
};
struct BuyVendorBuff {
  static constexpr Endpoint endpoint{"POST", "/zqt/events/vendor/buy", retriedTransaction};
  static constexpr auto answer = packets::EventVendorBuy;
  int BuffType = 0;  // the vendor's slot
  void fields(const FieldWalk& see) { see("buff_type", BuffType); }
};
}  // namespace online::requests
