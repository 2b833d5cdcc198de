#pragma once
#include "engine/scene/component.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
class ActiveDungeon;
class DungeonBoost;
class Skill;

// Some moments make all skills of the player's monsters ready again.
class SkillResets : public Component {
  void enabled() override;
  void onStarted(Ref<ActiveDungeon>);
  void onStateChanged(GameplayState from, GameplayState to);
  void onPrestiged(int floor);
  void onMultikill(int killCount, double coins);
  void onBoxBroken(Ref<DungeonBoost>, Ref<Skill>);
};
}  // namespace GameLogic
