#include "fight/squad/switch_character.h"

#include <algorithm>

#include "data/characters/bodies.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/commands/execute.h"
#include "player/commands/rewards.h"
#include "player/events/collection_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
namespace {
constexpr double SWITCH_DURATION = 0.5, awayDuration = 2;

Squad* squad() { return Binder::GameState.Player ? &player().squad : nullptr; }

bool canSwitchNow() { return isFighting() && !IsSwapping() && !gameplayHolds().squadMustStay.on(); }

// Returns the index of the first living monster in the squad; the squad's size if all are dead.
size_t firstLivingIndex(const Squad& squad) {
  const auto& all = squad.CharacterInstances;
  return size_t(std::ranges::find_if(all, [](auto& one) { return one && !one->IsDead; }) - all.begin());
}

bool isActiveMonsterDead(const Squad& squad) {
  const auto active = squad.ActiveCharacter();
  return !active || active->IsDead;
}

bool isBusy(const CharacterInstance& character) {
  return character.IsExecutingSkill || character.IsExecutingMovement || character.IsExecutingAnimation;
}

bool maySwitch(const Squad& squad, size_t index, bool inBossFight) {
  if (!canSwitchNow() || index == squad.ActiveCharacterIndex || index >= squad.CharacterInstances.size())
    return false;
  return canEnter(squad.CharacterInstances[index]) && (inBossFight || !isBusy(*squad.ActiveCharacter()));
}

Routine<> playExit(Fighter character) {
  flowEvents().MonsterTransitionOutStarted(character);
  character->PhysicsBody->setSolidAndMobile(false);
  co_await seconds(data::clipLength(character->Prefab(), character->IsDead ? "death" : "leap"));
  // Do not hide a monster that is solid again: it is back in the fight, for example after a revival.
  if (character && !character->PhysicsBody->isSolid()) {
    if (!character->IsDead && isWholeSquadOnField())  // in a boss fight, the whole squad stays on the field
      character->PhysicsBody->setSolidAndMobile(true);
    else
      character->PhysicsBody->object().setActive(false);
  }
  flowEvents().MonsterTransitionOutEnded();
}

void placeInFight(CharacterInstance& entering, const Placement& at) {
  SceneObject& object = entering.PhysicsBody->object();
  object.setPosition(at.position);
  object.setRotation(at.rotation);
  object.setActive(true);
  entering.PhysicsBody->setSolidAndMobile(true);
}

// Whether a new district has begun during a switch. The squad then has a leader already: cancel the switch.
bool hasDistrictChanged(const Squad& squad, Fighter leaving) {
  return !isWholeSquadOnField() &&
         (squad.ActiveCharacter() != leaving || (leaving && leaving->PhysicsBody->isSolid()));
}

// Lets a monster leave, and returns when the next one can enter.
Routine<> leaveForNext(Fighter leaving) {
  const RoutineHandle leaves = execute(playExit(leaving));
  if (leaving->IsDead) co_return co_await leaves;
  // Return before the monster has gone, so that the next one enters at once: otherwise the street would look
  // empty.
  co_await seconds(data::clipHitTime(leaving->Prefab(), "leap"));
}

// Clears all targets and stops all attacks, so that each character chooses a new target.
void clearAllTargets() {
  for (auto& character : allCharacters()) {
    if (!character) continue;
    CmdSetCharacterTarget(*character, {});
    CmdStopAttack(*character);
  }
}

void blockSwitchingToOthers(const Squad& squad, const CharacterInstance& entered, double duration) {
  for (auto& member : squad.CharacterInstances) {
    if (!member || member.get() == &entered) continue;
    member->SwitchableAt = member->PhysicsBody->clock().time + duration;
    member->SwitchDuration = duration;
  }
}

void makeActive(Squad& squad, size_t index, bool afterDeath) {
  const Fighter entered = squad.CharacterInstances[index];
  if (!afterDeath) blockSwitchingToOthers(squad, *entered, SWITCH_DURATION);
  clearAllTargets();
  squad.ActiveCharacterIndex = index;
  combatEvents().PlayerActiveCharacterSwitched(entered);
  CmdSetCharacterTarget(*entered, {});
  skillEvents().CharacterSkillsChanged(entered);
}
}  // namespace

bool IsSwapping() { return gameplayHolds().swapping.on(); }

bool canEnter(const Fighter& monster) { return monster && !monster->IsDead && monster->SwitchTimer() <= 0; }

Fighter commandedMonster() {
  const Squad* all = squad();
  const bool enters = all && IsSwapping() && all->NextCharacterIndex < all->CharacterInstances.size();
  return enters ? all->CharacterInstances[all->NextCharacterIndex] : activeMonster();
}

Routine<> CmdSwitchActiveCharacter(size_t index) {
  const bool afterDeath = squad() && isActiveMonsterDead(*squad());
  if (afterDeath) {
    co_await until([] { return !squad() || !isActiveMonsterDead(*squad()) || canSwitchNow(); });
    if (!squad() || !isActiveMonsterDead(*squad())) co_return;
    index = firstLivingIndex(*squad());
    if (index == squad()->CharacterInstances.size()) co_return;
  } else if (!squad() || !maySwitch(*squad(), index, isBossFight())) {
    co_return;
  }
  const Token swaps = gameplayHolds().swapping.hold();
  const bool inBossFight = isBossFight();
  const Fighter leaving = squad()->ActiveCharacter(), entering = squad()->CharacterInstances[index];
  const Placement at = leaving ? leaving->PhysicsBody->object().world() : Placement();
  squad()->NextCharacterIndex = index;
  flowEvents().CharacterSwapStarted(inBossFight);
  Token fight = holdFight();
  // Against a boss the whole squad is on the field: only the leader changes, and only a dead monster leaves.
  if (leaving && inBossFight && leaving->IsDead) execute(playExit(leaving));
  if (leaving && !inBossFight) co_await leaveForNext(leaving);
  const auto isSwitchObsolete = [&] {
    return !entering || !squad() || (!inBossFight && hasDistrictChanged(*squad(), leaving));
  };
  if (isSwitchObsolete()) co_return;
  if (!entering->PhysicsBody->object().isSwitchedOn()) placeInFight(*entering, at);
  if (!inBossFight) co_await playEntrance(entering);
  if (isSwitchObsolete()) co_return;
  makeActive(*squad(), index, afterDeath);
  fight.release();
  flowEvents().CharacterSwapEnded(inBossFight);
}

Routine<> playEntrance(Fighter character) {
  // After its landing, the monster squats for so many seconds. It can then attack from this pose: if it first
  // played its clip to the end, it would stand idle among its enemies.
  constexpr double squats = 0.12;
  flowEvents().MonsterTransitionInStarted(character);
  co_await seconds(data::clipHitTime(character->Prefab(), "enter") + squats);
  flowEvents().MonsterTransitionInEnded();
}

Routine<> playExitExceptLeader() {
  const Squad& all = *squad();
  const auto leader = all.ActiveCharacter();
  blockSwitchingToOthers(all, *leader, awayDuration);
  RoutineHandle last;
  for (auto& member : all.CharacterInstances) {
    if (member && member != leader && member->PhysicsBody->object().isSwitchedOn())
      last = execute(playExit(member));
  }
  co_await last;
}

namespace {
size_t indexInSquad(const Squad& squad, std::string_view characterId) {
  const auto& all = squad.CharacterInstances;
  const auto isIt = [&](auto& one) { return one && one->Character->Id == characterId; };
  return size_t(std::ranges::find_if(all, isIt) - all.begin());
}
}  // namespace

void CmdSwitchActiveCharacter(std::string_view characterId) {
  const size_t index = indexInSquad(*squad(), characterId);
  if (index < squad()->CharacterInstances.size()) execute(CmdSwitchActiveCharacter(index));
}

void CmdSetActiveCharacter(std::string_view characterId) {
  const size_t index = indexInSquad(*squad(), characterId);
  squad()->ActiveCharacterIndex = index < squad()->CharacterInstances.size() ? index : 0;
  combatEvents().PlayerActiveCharacterChanged(squad()->ActiveCharacter());
}

namespace {
// Replaces the id `out` by `in`. If `out` is not in the list, `in` gets a free slot, if there is one.
void changeLoadout(std::vector<std::string>& ids, const std::string& out, const std::string& in) {
  const auto old = std::ranges::find(ids, out);
  if (old != ids.end()) {
    *old = in;
  } else if (ids.size() < data::squadSize) {
    ids.push_back(in);
  }
}

CharacterInstance& spawnMonster(const MonsterInstanceData& monster, Vector3 at) {
  SpawningData data;
  data.Character = Binder::CharacterResources->getResource(monster.Id());
  data.SpawnWorldPos = at;
  data.IsPlayerCharacter = data.IsMonster = data.IsPersistent = true;
  return CmdSpawnCharacter(data);
}
}  // namespace

void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId) {
  Player& player = GameLogic::player();
  Squad& squad = player.squad;
  const auto* joining = player.collection.GetOwnedMonsterById(collectionMonsterId);
  if (!joining || !joining->IsSummoned() || squad.Loadout.contains(collectionMonsterId)) return;
  auto& members = squad.CharacterInstances;
  const auto old = std::ranges::find_if(
      members, [&](auto& member) { return member && member->MonsterInstanceData->Id() == squadMonsterId; });
  if (old == members.end() && members.size() >= data::squadSize) return;

  changeLoadout(squad.Loadout.MonsterIds, squadMonsterId, collectionMonsterId);
  if (!Binder::CharacterResources) return;  // the characters are not created yet
  const bool isActive = old != members.end() && *old == squad.ActiveCharacter();
  const bool fights = isActive || (old != members.end() && isWholeSquadOnField());
  const Vector3 at = fights ? (*old)->position() : Vector3();
  const size_t slot = size_t(old - members.begin());
  if (old != members.end()) {
    CmdDestroyCharacter(**old);
  } else {
    members.emplace_back();
  }
  CharacterInstance& joined = spawnMonster(*joining, at);
  members[slot] = joined;
  const auto run = activeRun();
  const bool isInStreet = run && run->ActiveRoom;
  if (isInStreet) run->ActiveRoom->ActiveCharacters.push_back(joined);
  saveSoon();
  collectionEvents().SquadChanged();
  if (fights) joined.PhysicsBody->object().setActive(true);
  // If the whole squad was dead until now, the new monster has to replace the dead active one.
  if (isInStreet && isActiveMonsterDead(squad)) execute(CmdSwitchActiveCharacter(slot));
  if (!isActive) return;
  if (isInStreet) clearAllTargets();
  combatEvents().PlayerActiveCharacterSwitched(joined);
  skillEvents().CharacterSkillsChanged(joined);
}

Fighter CmdUnlockCharacter(const std::string& monsterId) {
  const Squad& squad = player().squad;
  const auto leader = squad.ActiveCharacter();
  if (!leader || squad.Loadout.contains(monsterId) || squad.Loadout.HasAllSlotsFilled()) return {};
  CmdGainMonster(monsterId);
  // Add the monster to the squad: CmdGainMonster() does so only if the monster has not been summoned before.
  CmdSwapWithCollection({}, monsterId);
  if (!squad.Loadout.contains(monsterId)) return {};
  const Fighter joined = squad.CharacterInstances.back();
  SceneObject& body = joined->PhysicsBody->object();
  const Vector3 beside{leader->Radius() + joined->Radius() + 0.5f, 0, 0};
  body.setPosition(calculateNearestEmptySpot(body.scene(), leader->position() + beside, beside, 6));
  body.setActive(bool(activeRun()));
  collectionEvents().CharacterUnlocked(joined);
  return joined;
}

void CmdResetMonsterCooldowns() {
  for (auto& monster : player().squad.CharacterInstances) {
    if (!monster) continue;
    if (monster->IsDead) CmdReviveCharacter(*monster, 1);
    monster->SwitchableAt = 0;
  }
}

void CmdSelectPet(const std::string& petId) {
  if (const Fighter before = std::exchange(player().squad.ActivePet, {})) CmdDestroyCharacter(*before);
  auto* pet = player().collection.getOwnedPetById(petId);
  saveSoon();
  if (pet || petId.empty()) collectionEvents().PetSelected(pet);
}
}  // namespace GameLogic
