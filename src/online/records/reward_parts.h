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
// A currency, a potion or XP. docs/adding.md says how to add one.
struct RewardPart {
  using Kind = std::variant<data::ResourceType, data::PotionType>;
  using Place = std::variant<double PlayerCurrencyWalletData::*, int PlayerItemWalletData::*,
                             double PlayerLevelData::*>;

  Kind kind;
  std::string_view name;  // key of the text that names the currency or potion; empty if no reward has it
  int namePriority = 0;   // the part with the lowest priority names the whole reward
  // The fields with the amount in prices, rewards and the profile; null or none if there is no such field.
  int data::CostData::*inPrice = nullptr;
  int data::RewardsData::*inTable = nullptr;
  int RemoteRewardData::*inGrant = nullptr;
  std::optional<Place> inProfile = {};
};
// Returns the key of the text that says where to get something, such as "Bosses drop energy".
std::string sourceTextKey(std::string_view name);

// Whether the player has separate amounts in the story and in hunts.
bool isPerCampaign(const RewardPart&);
std::span<const RewardPart> rewardParts();  // returns all parts, in the order in which a ceremony shows them

// Returns the potion to which requests refer by this number; null if there is none.
const RewardPart* findPotionByNumber(int number);

double amountOf(const RemotePlayerData&, const RewardPart&);
// Sets the amount in the profile, limited to what its field can hold.
void setAmount(RemotePlayerData&, const RewardPart&, double amount);
}  // namespace online
