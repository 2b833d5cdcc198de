#pragma once
#include <map>

#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"
#include "ui/hud/hp_indicator.h"

namespace PlayerView {
// Decides which characters of the fight have a health bar over their heads: the player's monster, its target,
// and that of its pet.
class HealthBars : public Component {
 public:
  FIELDS()
  void setVisible(GameLogic::Fighter, bool visible);  // pets never have a bar
  void hideAll();

 private:
  using Character = GameLogic::Fighter;
  void enabled() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>) { hideAll(); }
  void onKilled(const GameLogic::Kill& kill) { setVisible(kill.target, false); }
  void onPreDestroyed(Character character) { setVisible(character, false); }
  void onRevived(Character);
  void onTargetUpdated(Character, Character oldTarget);
  void onActiveCharacterSwitched(Character character) { setVisible(character, true); }

  std::map<const GameLogic::CharacterInstance*, Ref<HpIndicator>> m_characterHpIndicators;
  COMPONENT(HealthBars)
};
}  // namespace PlayerView
