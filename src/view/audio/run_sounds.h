#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/shop_events.h"

namespace PlayerView {
// What a run sounds like as a whole: its music and its mix, by its phases.
class RunSounds : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onDistrictBegins();
  void onBossStarts();
  void onRoomCompleted();
  void onRageChanged();
  void onBossFightEnded(bool won);
  void onNextDistrict();
  void onBannerHidden();
  void onOfferShown(Ref<App::Offer>, const std::string& theme);
  void onOfferHidden(Ref<App::Offer>);
  void onRewardCollected();
  void onVictory(GameLogic::Fighter);
  void onSummoned(const std::string& monsterId);
  Routine<> celebrateVictory();
};
}  // namespace PlayerView
