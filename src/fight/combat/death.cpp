#include "fight/combat/death.h"

#include <algorithm>

#include "fight/characters/physics_body.h"
#include "fight/combat/projectile.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
// Counts the dead boss for the district, unless it is an extra one (IsWildBoss). Also decides whether it
// counts as a clone.
void countBoss(CharacterInstance& boss, ActiveDungeon& run) {
  // The last boss to die counts as the real one, the others as clones.
  boss.IsBossClone = run.ActiveRoom->numberOfBossesAlive() > 0;
  if (!boss.IsWildBoss) ++run.BossesKilled;
}

void countKilledDefender(const ActiveDungeon& run) {
  const bool wasLast = run.isBossFloor() && run.getRemainingMinionKillsUntilFloorCompletion() == 1;
  player().progress.countKilledMinion();
  if (wasLast) gameplayEvents().AllEnemiesKilled(run.ActiveRoom.get());
}

void clearReferencesTo(const CharacterInstance& dead, const Room& room) {
  const auto characters = room.ActiveCharacters;
  for (auto& other : characters) {
    if (other && other->TargetCharacter.get() == &dead) CmdSetCharacterTarget(*other, {});
  }
  for (auto& projectile : room.ActiveProjectiles) {
    if (projectile->OwningCharacter.get() == &dead) projectile->OwningCharacter = {};
  }
}

void sendNextMonster(Player& player) {
  const auto& squad = player.squad.CharacterInstances;
  const auto next = std::ranges::find_if(squad, [](auto& one) { return one && !one->IsDead; });
  if (next == squad.end()) {
    player.settings.AutoSummonBosses = false;  // after a defeat the player must call bosses himself
  } else {
    execute(CmdSwitchActiveCharacter(size_t(next - squad.begin())));
  }
}
}  // namespace

void CmdKillCharacter(CharacterInstance& target, const Death& death) {
  const auto run = activeRun();
  const auto killer = death.killer;
  const bool wasActive = target.IsPrimaryPlayerCharacter();
  target.KilledBy = killer;
  if (killer) killer->Killed.add(target, death.fromSkill);
  target.IsDead = true;
  target.PositionAtTimeOfDeath = target.position();
  target.PhysicsBody->setSolidAndMobile(false);
  Binder::NewSkillSystem->processor().StopCharacterSkills(target, false);
  CmdInterruptCharacter(target, true);
  if (target.IsBoss) countBoss(target, *run);
  const bool byPlayer = killer && killer->IsPlayerCharacter && !target.IsPlayerCharacter;
  if (byPlayer && !isSuperFrenzyActive()) countKilledDefender(*run);
  clearReferencesTo(target, *run->ActiveRoom);

  const Kill kill{.target = target,
                  .killer = killer,
                  .critted = death.critted,
                  .fromSkill = death.fromSkill,
                  .instant = death.instant,
                  .skill = death.skill};
  combatEvents().CharacterKilled(kill);
  if (death.damageType == data::DamageType::Footstep) combatEvents().CharacterKilledWalking(kill);
  if (killer && target.IsBoss && run->ActiveRoom->numberOfBossesAlive() == 0) {
    combatEvents().LastBossKilled(killer);
    constexpr double slowMotion = 1.8, speed = 0.3;  // `slowMotion` is in seconds of real time
    Binder::TimeSystem->gameplaySlowdownTemp(slowMotion, speed);
  }
  if (wasActive) sendNextMonster(player());
}

void CmdDestroyCharacter(CharacterInstance& character) {
  const Fighter gone = character;
  // Stop the character's skills first: that can start new buffs, which CharacterPreDestroyed then ends.
  Binder::NewSkillSystem->processor().StopCharacterSkills(character, false);
  CmdInterruptCharacter(character, true);
  combatEvents().CharacterPreDestroyed(character);
  const auto run = activeRun();
  if (run && run->ActiveRoom) std::erase(run->ActiveRoom->ActiveCharacters, gone);
  std::erase(Binder::GameState.PersistentCharacters, gone);
  Binder::CharacterPool->returnObject(character);
}

void CmdReviveCharacter(CharacterInstance& character, float healthShare) {
  CmdRestoreWithoutEvent(character, healthShare);
  combatEvents().CharacterRevived(character);
}

void CmdRestoreWithoutEvent(CharacterInstance& character, float healthShare) {
  character.resetDynamicRuntimeData();
  character.PhysicsBody->object().setPosition(character.PositionAtTimeOfDeath);
  character.CurrentHp = character.MaxLife() * healthShare;
  character.SwitchableAt = 0;
}
}  // namespace GameLogic
