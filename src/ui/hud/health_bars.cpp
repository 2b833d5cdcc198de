#include "ui/hud/health_bars.h"

#include "core/pools/object_pool.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/squad/squad.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(HealthBars)

namespace {
// Whether this is a boss while the ribbon at the upper edge shows its health. Its clones have no bars either:
// they stand in front of the boss, and their bars would cover its face.
bool isBossOnRibbon(const GameLogic::CharacterInstance& character) {
  return character.IsBoss && !character.IsPlayerCharacter && GameLogic::isBossFight();
}
}  // namespace

void HealthBars::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(GameLogic::gameplayEvents().GameplayStarted, &HealthBars::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayEnded, &HealthBars::onGameplayEnded);
  on(combat.CharacterDealtDamage, &HealthBars::onDealtDamage);
  on(combat.CharacterKilled, &HealthBars::onKilled);
  on(combat.CharacterPreDestroyed, &HealthBars::onPreDestroyed);
  on(combat.CharacterTargetUpdated, &HealthBars::onTargetUpdated);
  on(combat.PlayerActiveCharacterSwitched, &HealthBars::onActiveCharacterSwitched);
}

void HealthBars::setVisible(Character character, bool visible) {
  const auto known = m_characterHpIndicators.find(character.get());
  const bool hasOne = known != m_characterHpIndicators.end();
  if (visible && character && !character->IsPet && !isBossOnRibbon(*character)) {
    if (hasOne) return;
    auto& indicator = Binder::HpIndicatorPool->getObject();
    indicator.object().setParent(object(), SceneObject::Keep::Local);
    indicator.object().setSiblingIndex(0);
    indicator.object().setActive(true);
    indicator.initialize(character, true);
    m_characterHpIndicators[character.get()] = indicator;
  } else if (hasOne) {
    if (known->second) Binder::HpIndicatorPool->returnObject(*known->second);
    m_characterHpIndicators.erase(known);
  }
}

void HealthBars::hideAll() {
  for (auto& [character, indicator] : m_characterHpIndicators) {
    if (indicator) Binder::HpIndicatorPool->returnObject(*indicator);
  }
  m_characterHpIndicators.clear();
}

void HealthBars::onGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  setVisible(GameLogic::player().squad.ActiveCharacter(), true);
}

void HealthBars::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (blow.target && !blow.target->IsDead) setVisible(blow.target, true);
}

// Shows the health bar of the new target, if the active monster or a pet has chosen it. Hides the bar of the
// old target if that character is unhurt, no boss, and not the active monster's target.
void HealthBars::onTargetUpdated(Character character, Character oldTarget) {
  if (!character || !(character->IsPrimaryPlayerCharacter() || character->IsPet)) return;
  const auto monster = GameLogic::activeMonster();
  if (oldTarget && oldTarget->CurrentHpNormalized() >= 1 && !oldTarget->IsBoss &&
      !(monster && monster->TargetCharacter == oldTarget))
    setVisible(oldTarget, false);
  if (character->TargetCharacter) setVisible(character->TargetCharacter, true);
}
}  // namespace PlayerView
