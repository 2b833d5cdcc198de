#include "view/characters/character_view_manager.h"

#include <algorithm>

#include "data/characters/enemies.h"
#include "data/config/gameplay.h"
#include "data/looks/art_resource_system.h"
#include "data/world/maps.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "view/binder.h"
#include "view/characters/character_reactions.h"
#include "view/events.h"
#include "view/room/camera_occluder.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace DistrictUtils = GameLogic::DistrictUtils;

void CharacterViewManager::created() { m_reactions = object().add<CharacterReactions>(); }

void CharacterViewManager::enabled() {
  on(GameLogic::combatEvents().CharacterSpawned, &CharacterViewManager::onSpawned);
  on(GameLogic::combatEvents().CharacterPreDestroyed, &CharacterViewManager::onPreDestroyed);
  on(GameLogic::combatEvents().PlayerActiveCharacterChanged, &CharacterViewManager::onActiveCharacterChanged);
  on(GameLogic::combatEvents().PlayerActiveCharacterSwitched,
     &CharacterViewManager::onActiveCharacterChanged);
  on(GameLogic::collectionEvents().MonsterEvoUp, &CharacterViewManager::onEvolved);
  on(GameLogic::collectionEvents().MonsterEvoTierUp, &CharacterViewManager::onEvolved);
  on(viewEvents().CutsceneStarted, &CharacterViewManager::onCutsceneStarted);
  on(viewEvents().CutsceneEnded, &CharacterViewManager::onCutsceneEnded);
}

void CharacterViewManager::disabled() {
  for (auto& [character, view] : m_characterToCharacterViewMapping) {
    if (view) Binder::CharacterViewPool->returnObject(*view, view->CharacterPrefab);
  }
  m_characterToCharacterViewMapping.clear();
}

void CharacterViewManager::UnbindEvents() { m_reactions->setEnabled(false); }
void CharacterViewManager::BindEvents() { m_reactions->setEnabled(true); }

Ref<CharacterView> CharacterViewManager::getCharacterViewForCharacter(Character character) const {
  const auto found = m_characterToCharacterViewMapping.find(character.get());
  return found == m_characterToCharacterViewMapping.end() ? nullptr : found->second;
}

// ---- Creating, removing and scaling views

CharacterView& CharacterViewManager::SpawnCharacterView(Character character) {
  auto& view = Binder::CharacterViewPool->getObject(character->Prefab());
  view.initialize(character, false);
  view.object().name = "CharacterView_" + character->Id;
  const bool isDefender = character->Character->EnemyData && !character->IsBoss;
  if (isDefender && !view.object().findHere<CameraOccluder>()) view.object().add<CameraOccluder>();
  m_characterToCharacterViewMapping[character.get()] = view;
  return view;
}

void CharacterViewManager::DespawnCharacterView(Character character) {
  const auto view = getCharacterViewForCharacter(character);
  m_characterToCharacterViewMapping.erase(character.get());
  if (view) Binder::CharacterViewPool->returnObject(*view, view->CharacterPrefab);
}

void CharacterViewManager::onSpawned(Character character) {
  auto& view = SpawnCharacterView(character);
  view.object().setActive(true);
  const SceneObject& body = character->PhysicsBody->object();
  view.object().setPosition(body.position());
  view.object().setRotation(body.rotation());
  view.setVisibility(body.active());
  if (character->IsBoss) {
    const float small = App::ConfigGameplay::SPAWN_ENTRY_START_SCALE;
    view.object().setLocalScale({small, small, small});
  }
  SetCharacterScale(character, !character->IsBoss);
  // If the boss is a monster that players can own, give it other colours than the player's.
  const auto* own = character->IsBoss ? character->Character->MonsterData : nullptr;
  const auto* colours = own ? Binder::ArtResources->MonsterMaterials.GetMonsterMaterials(own->m_id) : nullptr;
  if (colours) {
    view.repaint({.hue = colours->Hue,
                  .saturation = colours->Saturation,
                  .brightness = colours->Brightness,
                  .tint = colours->Tint});
  }
}

void CharacterViewManager::onPreDestroyed(Character character) { DespawnCharacterView(character); }

void CharacterViewManager::WarmUpCharacterView(data::CharacterPrefab kind) {
  auto& view = Binder::CharacterViewPool->getObject(kind);
  Binder::CharacterViewPool->returnObject(view, kind);
}

std::vector<data::CharacterPrefab> CharacterViewManager::defenderPrefabsOfDistrict(int district) const {
  std::vector<data::CharacterPrefab> kinds;
  const auto* map = DistrictUtils::GetMapDataForDistrict(GameLogic::player(), district);
  if (!map) return kinds;
  const auto bossId = DistrictUtils::getBossIdForDistrict(GameLogic::player(), district);
  const auto* boss = GameLogic::Binder::CharacterResources->getBoss(bossId);
  if (boss) kinds.push_back(boss->Prefab);
  for (auto& id : map->m_groupIds) {
    const auto* group = GameLogic::tableRow<data::EnemyGroupsDatabase>(id);
    if (!group) continue;
    for (auto& member : group->m_groups) {
      const auto* kind = GameLogic::Binder::CharacterResources->getResource(member.m_enemyType);
      if (kind && !std::ranges::count(kinds, kind->Prefab)) kinds.push_back(kind->Prefab);
    }
  }
  return kinds;
}

void CharacterViewManager::SetCharacterScale(Character character, bool instant) {
  const auto view = getCharacterViewForCharacter(character);
  if (!view) return;
  const float scale = character->Size() * GameLogic::getTargetViewScaleForCharacter(*character);
  view->scale(scale, instant ? 0 : App::ConfigGameplay::SPAWN_ENTRY_DURATION);
}

void CharacterViewManager::onEvolved(Ref<GameLogic::MonsterInstanceData>,
                                     const std::vector<GameLogic::Reward>&) {
  updateSquadSizes();
}

// Updates the sizes of the squad's monsters, and the height at which the pet flies. It flies higher if the
// leader is more evolved, and so larger.
void CharacterViewManager::updateSquadSizes() {
  const auto& squad = GameLogic::player().squad;
  for (auto& member : squad.CharacterInstances) SetCharacterScale(member, true);
  SetCharacterScale(squad.ActivePet, true);
}

// ---- Visibility of characters

void CharacterViewManager::SetCharacterVisible(Character character, bool visible) {
  character->PhysicsBody->object().setActive(visible);
  if (const auto view = getCharacterViewForCharacter(character)) view->setVisibility(visible);
}

void CharacterViewManager::ToggleMonsterVisibility(bool showWholeSquad) {
  const auto& squad = GameLogic::player().squad;
  for (auto& [character, view] : m_characterToCharacterViewMapping) {
    const Character one = view ? view->Character : Character();
    if (!one || !one->IsPlayerCharacter) continue;
    const bool fights = one == squad.ActiveCharacter() || one == squad.ActivePet;
    SetCharacterVisible(one, fights || showWholeSquad || GameLogic::isBossFight());
  }
}

void CharacterViewManager::onCutsceneStarted() {
  for (auto& [character, view] : m_characterToCharacterViewMapping) {
    if (view) view->IsHidden = true;
  }
}
void CharacterViewManager::onCutsceneEnded() {
  for (auto& [character, view] : m_characterToCharacterViewMapping) {
    if (view) view->IsHidden = false;
  }
}
}  // namespace PlayerView
