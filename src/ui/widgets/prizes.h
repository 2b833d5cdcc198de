#pragma once
#include <string>
#include <vector>

#include "data/enums/audio_source_type.h"
#include "data/looks/reward_art.h"

class SceneObject;
namespace GameLogic {
class Reward;
struct Price;
}  // namespace GameLogic

namespace PlayerView {
// One item of a reward or price, as screens show it: an image, a name and an amount.
struct RewardVisualInformation {
  const data::RewardItemResource* art = nullptr;
  double quantity = 0;  // 0: shown without a number, for example because the prize is a monster
  bool isExperience = false;
  data::AudioSourceType sound = data::AudioSourceType::SfxUi_RewardSlam;
  // An additional sound for large packs of gems. The default value means none.
  data::AudioSourceType fanfare{};
  // Whether `quantity` is a bonus to a stat, which is shown as a percentage.
  bool isShare = false;
  // Only for buffs of a hunt. true: a common buff; false: an epic one.
  bool isCommon = false;
  std::string owner = {};  // only for a monster's materials: the id of that monster
  // Whether the player gets the prize in the story, not in the hunt that he is playing now.
  bool isPaidOutsideCurrentHunt = false;

  // Returns the amount as text, such as "+3", or "+15%" for a bonus. Empty if `quantity` is 0, as for a whole
  // monster.
  std::string amount() const;
  std::string nameAndAmount() const;  // such as "3 Snacks"
};
// Returns the prizes of a reward that have an image. Experience comes last, so that a new rank is shown after
// the other prizes.
std::vector<RewardVisualInformation> CreateVisualInformationList(const GameLogic::Reward&);
// Returns the prizes as text, separated by `between`.
std::string amountsAsText(const GameLogic::Reward&, std::string_view between);
// Returns the monster that the reward's parts help to summon, and the player's progress towards summoning it.
// If there is no such monster, `art` is null.
RewardVisualInformation monsterWithSummonProgress(const GameLogic::Reward&);
// Shows the prize's image on a card that is built like UI/Prize.
void showPicture(SceneObject& card, const RewardVisualInformation&);
// Shows each prize in a cell of its own.
void showPrizes(SceneObject& cells, const std::vector<RewardVisualInformation>&);
// Shows each prize as an IconWithText.
void showSmallPrizes(SceneObject& row, const std::vector<RewardVisualInformation>&);
// Returns the currencies and potions of a price, with images and amounts. Materials are left out.
std::vector<RewardVisualInformation> CreateVisualInformationList(const GameLogic::Price&);
std::string amountsAsText(const GameLogic::Price&);  // icons and numbers, such as the icon of gems and "300"
}  // namespace PlayerView
