#pragma once
#include "engine/scene/component.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"

namespace PlayerView {
// Plays sounds for events of a run and its screens, such as the arrival of a boss or a refused tap.
class RunSounds : public Component {
  void enabled() override;
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onBannerHidden();
  void onClickRefused();
  void onRewardCollected();
  void onVictory(GameLogic::Fighter);
  void onSummoned(const std::string& monsterId);
};
}  // namespace PlayerView
