#include "fight/commands/profile.h"

#include <algorithm>
#include <span>

#include "core/root/load_step.h"
#include "data/config/tutorials.h"
#include "data/enums/skill_type.h"
#include "data/localisation/localisation_utility.h"
#include "fight/characters/character_resources.h"
#include "fight/commands/spawn_character.h"
#include "player/binder.h"
#include "player/commands/rank_up.h"
#include "player/commands/rename.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
using App::LoadStep, App::SetLoadStep;

namespace {
// Marks the lesson as completed. Returns false if it was completed before.
bool complete(std::string_view tutorialId) {
  auto& completed = player().progress.CompletedTutorials;
  if (std::ranges::count(completed, tutorialId)) return false;
  completed.emplace_back(tutorialId);
  return true;
}
}  // namespace

void CheatCompleteAllFtueTutorials() {
  using namespace App::ConfigTutorials;
  for (const std::span<const std::string_view> group :
       {std::span<const std::string_view>(CORE_GAMEPLAY_TUTORIALS),
        std::span<const std::string_view>(CORE_LOOP_TUTORIALS),
        std::span<const std::string_view>(SKILLS_TUTORIALS), std::span<const std::string_view>(AFK_TUTORIALS),
        std::span<const std::string_view>(ASCEND_AND_TOKENS_TUTORIALS),
        std::span<const std::string_view>(MISSION_AND_PET_TUTORIALS)}) {
    for (auto id : group) complete(id);
  }
}

void CheatCompleteAllContextTutorials() {
  using namespace App::ConfigTutorials;
  if (complete(CONTEXT_TUTORIAL_HERO_NAMING) && !player().settings.HasGivenCustomName)
    CmdRenamePlayer(data::L("HERO_CHAMPION"));
  complete(CONTEXT_TUTORIAL_CLONE_UNLOCKING);
  if (!player().progress.hasUnlockedSkill(data::SkillType::Clone)) CmdUnlockSkill(data::SkillType::Clone);
  for (const auto id :
       {CONTEXT_TUTORIAL_WEAPON_UPGRADING, CONTEXT_TUTORIAL_BOSS_SUMMONING, CONTEXT_TUTORIAL_FRENZY_POTION,
        CONTEXT_TUTORIAL_SECOND_ASCENSION, CONTEXT_TUTORIAL_PET_SKINS, CONTEXT_TUTORIAL_WELCOME_GIFT,
        CONTEXT_TUTORIAL_BOSS_HUNT_FIRST_TIME, CONTEXT_TUTORIAL_BOSS_HUNT_IN_THE_HUNT,
        CONTEXT_TUTORIAL_BOSS_HUNT_TOP_HUNTER, CONTEXT_TUTORIAL_BOSS_HUNT_MILESTONES,
        CONTEXT_TUTORIAL_BOSS_HUNT_CARD_PACK, CONTEXT_TUTORIAL_BOSS_HUNT_VETERAN})
    complete(id);
}

void CmdInitializeGameState() {
  SetLoadStep(LoadStep::PlayerPostDeserialiseInitialisation);
  // If no lesson unlocks features (`UnlockDistricts` is empty), unlock all now: otherwise they stay locked.
  if (Binder::FeatureLocker->UnlockDistricts.empty()) Binder::FeatureLocker->UnlockAll();

  SetLoadStep(LoadStep::InitialiseOwnedMonsters);
  Squad& squad = player().squad;
  player().collection.CharacterSkins.grantSkinsThatEveryoneOwns();
  for (auto& id : squad.Loadout.MonsterIds) {
    SpawningData data;
    data.Character = Binder::CharacterResources->getResource(id);
    data.IsPlayerCharacter = data.IsMonster = data.IsPersistent = true;
    squad.CharacterInstances.push_back(CmdSpawnCharacter(data));
  }

  CheatCompleteAllFtueTutorials();
  CheatCompleteAllContextTutorials();

  SetLoadStep(LoadStep::LoadTutorial);
  gameplayEvents().PlayerInitialized();
  SetLoadStep(LoadStep::SignalGamestateInitialised);
  gameplayEvents().GameStateInitialized();
}
}  // namespace GameLogic
