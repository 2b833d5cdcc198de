#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"

namespace PlayerView {
// What is heard once when a run comes to something new.
class RunSounds : public Component {
  void enabled() override;
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onBannerHidden();
  void onRefused();
  void onRewardCollected();
  void onVictory(GameLogic::Fighter);
  void onSummoned(const std::string& monsterId);
};
}  // namespace PlayerView
