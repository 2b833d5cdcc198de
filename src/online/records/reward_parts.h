#pragma once
#include <optional>
#include <span>
#include <string>
#include <variant>

#include "online/records/profile.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
struct CostData;
struct RewardsData;
}  // namespace data

namespace online {
// One kind of thing that a reward can contain: a currency, a potion or XP.
//
// To add a kind, add a row to reward_parts.cpp, and a field for the amount to each record that the members
// below name. `--check-content` then reports missing texts and pictures.
struct RewardPart {
  using Kind = std::variant<data::ResourceType, data::PotionType>;
  using Place = std::variant<double PlayerCurrencyWalletData::*, int PlayerItemWalletData::*,
                             double PlayerLevelData::*>;

  Kind kind;
  std::string_view name;  // key of the text that names this part; empty: the part is never shown
  // A reward with several parts gets the name of the part with the lowest `namePriority`.
  int namePriority = 0;
  // The members that hold the amount of this part in each record. Null or none: the part cannot occur there.
  int data::CostData::*inPrice = nullptr;
  int data::RewardsData::*inTable = nullptr;
  int RemoteRewardData::*inGrant = nullptr;
  std::optional<Place> inProfile = {};
};
// Returns the key of the text that says where to get the part with this name, such as "Bosses drop energy".
std::string sourceTextKey(std::string_view name);

// Whether the player has separate amounts of this in the story and in each hunt, as he has of coins and
// energy.
bool isPerCampaign(const RewardPart&);
std::span<const RewardPart> rewardParts();  // returns all parts, in the order in which a ceremony shows them

// Returns the potion with this number in requests; null if there is none.
const RewardPart* findPotionByNumber(int number);

double amountOf(const RemotePlayerData&, const RewardPart&);
// Sets the amount of this part in the profile, within the limits of its field.
void setAmount(RemotePlayerData&, const RewardPart&, double amount);
}  // namespace online
