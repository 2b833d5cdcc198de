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
// A currency or potion that rewards can bring. A new kind is a row in reward_parts.cpp: prices, the reward
// table, grants, the game's bags with their names and pictures, and the profile at the server all go by it.
// What it is called must have a text, a text that says where it comes from, and, in RewardItemResources, a
// picture: --check-content asks for all three.
struct RewardPart {
  using Kind = std::variant<data::ResourceType, data::PotionType>;
  using Place = std::variant<double PlayerCurrencyWalletData::*, int PlayerItemWalletData::*,
                             double PlayerLevelData::*>;

  Kind kind;
  std::string_view name;  // a text's key
  int picture = 0;        // its place among the others' when all are shown at once
  // Who has no place for it neither gives nor keeps it.
  int data::CostData::*inPrice = nullptr;
  int data::RewardsData::*inTable = nullptr;
  int RemoteRewardData::*inGrant = nullptr;
  std::optional<Place> inProfile = {};
};
// The text for whoever lacks what is called so: "Bosses bring energy".
std::string sourceOf(std::string_view name);

bool isPerCampaign(const RewardPart&);      // coins and energy: the story has its own, and so has each hunt
std::span<const RewardPart> rewardParts();  // in the order in which a ceremony shows them

// Requests name potions by numbers from 1. None if the server keeps no such potion.
const RewardPart* remotePotion(int number);

double held(const RemotePlayerData&, const RewardPart&);
void hold(RemotePlayerData&, const RewardPart&, double amount);  // between 0 and what can be counted
}  // namespace online
