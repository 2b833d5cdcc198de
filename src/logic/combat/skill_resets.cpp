#include "logic/combat/skill_resets.h"

#include "data/enums/perk_type.h"
#include "logic/binder.h"
#include "logic/characters/perks.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/events/skill_events.h"
#include "logic/player/player.h"

namespace GameLogic {
void SkillResets::enabled() {
  on(gameplayEvents().GameplayStarted, &SkillResets::onStarted);
  on(playerEvents().PlayerPrestiged, &SkillResets::onPrestiged);
  on(playerEvents().MultikillBonusGranted, &SkillResets::onMultikill);
  on(combatEvents().DungeonBoostActivated, &SkillResets::onBoxBroken);
}

void SkillResets::onStarted(Ref<ActiveDungeon>) { skillEvents().SkillCooldownsReset(); }
void SkillResets::onPrestiged(int) { skillEvents().SkillCooldownsReset(); }

void SkillResets::onMultikill(int, double) {
  const auto monster = activeMonster();
  if (monster && getPerkInstanceCount(*monster, data::PerkType::MultikillCooldownReset) > 0)
    skillEvents().SkillCooldownsReset();
}

void SkillResets::onBoxBroken(Ref<DungeonBoost>, Ref<Skill>) {
  if (activeModifier(data::DungeonModifierType::SmashablesResetCooldowns))
    skillEvents().SkillCooldownsReset();
}
}  // namespace GameLogic
