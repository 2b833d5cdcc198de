#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
class ActiveDungeon;
class DungeonBoost;
class Skill;

// Makes all skills of the player's monsters ready at certain moments, such as the start of a run.
class SkillResets : public Component {
  void enabled() override;
  void onStarted(Ref<ActiveDungeon>);
  void onPrestiged(int floor);
  void onMultikill(int killCount, double coins);
  void onBoxBroken(Ref<DungeonBoost>, Ref<Skill> hitBy);
};
}  // namespace GameLogic
