#include "ui/hud/health_bars.h"

#include "core/pools/object_pool.h"
#include "fight/characters/character_instance.h"
#include "fight/squad/squad.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(HealthBars)

void HealthBars::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(GameLogic::gameplayEvents().GameplayStarted, &HealthBars::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayEnded, &HealthBars::onGameplayEnded);
  on(combat.CharacterKilled, &HealthBars::onKilled);
  on(combat.CharacterPreDestroyed, &HealthBars::onPreDestroyed);
  on(combat.CharacterRevived, &HealthBars::onRevived);
  on(combat.CharacterTargetUpdated, &HealthBars::onTargetUpdated);
  on(combat.PlayerActiveCharacterSwitched, &HealthBars::onActiveCharacterSwitched);
}

void HealthBars::setVisible(Character character, bool visible) {
  const auto known = m_characterHpIndicators.find(character.get());
  const bool hasOne = known != m_characterHpIndicators.end();
  if (visible && character && !character->IsPet) {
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

void HealthBars::onRevived(Character character) {
  if (character->IsPrimaryPlayerCharacter()) setVisible(character, true);
}

// Shows the health bar of the new target, if the active monster or pet has chosen it. Hides that of the old
// target, unless the other one still fights it or it is a boss.
void HealthBars::onTargetUpdated(Character character, Character oldTarget) {
  const auto monster = GameLogic::activeMonster(), pet = GameLogic::player().squad.ActivePet;
  if (!character || !(character == monster || character == pet)) return;
  const auto fights = [&](const Character& who) { return who && who->TargetCharacter == oldTarget; };
  if (oldTarget && !oldTarget->IsBoss && !fights(monster) && !fights(pet)) setVisible(oldTarget, false);
  if (character->TargetCharacter) setVisible(character->TargetCharacter, true);
}
}  // namespace PlayerView
