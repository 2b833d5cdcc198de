#include "fight/combat/skill_resets.h"

#include "data/enums/perk_type.h"
#include "fight/characters/perks.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"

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
