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
// A currency, a potion or XP: where its amount is stored, and what it is called.
//
// docs/adding.md says how to add a currency or potion.
struct RewardPart {
  using Kind = std::variant<data::ResourceType, data::PotionType>;
  using Place = std::variant<double PlayerCurrencyWalletData::*, int PlayerItemWalletData::*,
                             double PlayerLevelData::*>;

  Kind kind;
  std::string_view name;  // key of the text that names the currency or potion; can be empty
  // Where a reward's currencies and potions stand side by side, the one with the lowest `namePriority` comes
  // first. It also gives the reward its name.
  int namePriority = 0;
  // The fields that contain the amount of this currency or potion in prices, rewards and the profile. Unset
  // if there is no such field.
  int data::CostData::*inPrice = nullptr;
  int data::RewardsData::*inTable = nullptr;
  int RemoteRewardData::*inGrant = nullptr;
  std::optional<Place> inProfile = {};
};
// Returns the key of the text that says where players get this currency or potion, such as "Bosses drop
// energy".
std::string howToGetTextKey(std::string_view nameKey);

// Whether the player has separate amounts in the story and in each hunt: true only for coins and energy.
bool isPerCampaign(const RewardPart&);
std::span<const RewardPart> rewardParts();  // returns the list of currencies, potions and XP

// Returns the potion for which requests use this number; null if there is none.
const RewardPart* findPotionByNumber(int number);

double amountInProfile(const RemotePlayerData&, const RewardPart&);
// Sets the amount of this currency or potion in the profile, within the limits of its field.
void setAmountInProfile(RemotePlayerData&, const RewardPart&, double amount);
}  // namespace online
