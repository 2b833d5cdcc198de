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
// A line of a reward, as screens show it: a picture, a name and how much of it.
struct Prize {
  const data::RewardItemResource* art = nullptr;
  double quantity = 0;  // 0: nobody counts it, as with a monster
  bool isExperience = false;
  data::AudioSourceType sound = data::AudioSourceType::SfxUi_RewardSlam;
  data::AudioSourceType fanfare{};    // over it, for a large pack
  bool isShare = false;               // of a stat that it strengthens
  bool isCommon = false;              // there are better ones of its kind
  std::string owner = {};             // the monster whose parts they are
  bool isPaidToStoryProfile = false;  // the purse of the hunt that is played gets none of it

  std::string amount() const;  // "+3", "+15%"
  std::string words() const;   // "3 Snacks"
};
// Experience comes last: it may lead to a new rank. What has no picture is left out.
std::vector<Prize> prizesOf(const GameLogic::Reward&);
std::string inWords(const GameLogic::Reward&, std::string_view between);  // "1 Comet, 300 gems"
// A monster that the player has still to put together, and how many of its parts he has now. Without art for
// any other reward.
Prize assembledBy(const GameLogic::Reward&);
void showPicture(SceneObject& card, const Prize&);                  // UI/Prize, and all that is made like it
void showPrizes(SceneObject& cells, const std::vector<Prize>&);     // each in a cell of its own
void showSmallPrizes(SceneObject& row, const std::vector<Prize>&);  // each an IconWithText
// What is to be paid, but for materials of monsters.
std::vector<Prize> prizesOf(const GameLogic::Price&);
std::string inWords(const GameLogic::Price&);  // each amount behind its icon
}  // namespace PlayerView
