#pragma once
#include <map>

#include "data/enums/effects.h"
#include "data/enums/skills.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Keeps one view for everybody who is in the city, and tells each what happens to its character.
class CharacterViewManager : public Component {
 public:
  Ref<CharacterView> getCharacterViewForCharacter(GameLogic::Fighter) const;
  // As large as its evolution and what runs on it make it.
  void SetCharacterScale(GameLogic::Fighter, bool instant);

 private:
  using Character = GameLogic::Fighter;
  void enabled() override;
  void disabled() override;

  void onSpawned(Character);
  void onPreDestroyed(Character);
  void onMeleeAttackStarted(const GameLogic::MeleeAttack&);
  void onRangedAttackStarted(const GameLogic::RangedAttack&);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onKilled(const GameLogic::Kill&);
  void onFades(Character);
  void onEnters(Character);
  void onLeaves(Character);
  void onRevived(Character);
  void onConditionChanged(Character, data::CharacterCondition, bool hasItNow);
  void onBuffChanged(Character, Ref<GameLogic::Buff>);
  void onSkillPlayed(Character, data::SkillAnimationType);
  void onSkillBroken(Character boss);
  void send(Character, AnimationTriggerEvent) const;
  void playAt(const CharacterView&, data::EffectType, float size = 1) const;  // as large as it is

  std::map<const GameLogic::CharacterInstance*, Ref<CharacterView>> m_characterToCharacterViewMapping;
};
}  // namespace PlayerView
