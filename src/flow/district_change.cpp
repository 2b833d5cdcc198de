// The transition from one district to the next, with or without loading other streets.
#include "data/characters/bodies.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/effect_type.h"
#include "data/looks/assets.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/projectile.h"
#include "fight/commands/run.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/switch_character.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/execute.h"
#include "player/profile/district_utils.h"
#include "ui/menus/dialogue.h"
#include "ui/news/announcement_system.h"
#include "view/characters/character_view.h"
#include "view/city/city_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Seconds in which the light changes when the next district begins.
constexpr double referenceDuration = 0.8;

// Whether the boss of a whole city has just been defeated. The next district then lies in another city.
bool isCityBossDefeated() {
  const int last = player().progress.LastCompletedDistrict;
  return DistrictUtils::DoesDistrictHaveABoss(player(), last) &&
         DistrictUtils::DoesDistrictHaveACityBoss(player(), last);
}

// Whether this district lies in other streets than the last one. Never during a boss train (several boss
// fights in a row).
bool needsOtherStreets(int floor) {
  const auto city = PlayerView::Binder::System<CityView>;
  return city && !player().progress.BossTrain.Active &&
         city->district()->districtType() != DistrictUtils::getDistrictType(player(), floor);
}

// Whether the game must load streets for the next district, which the player has just reached.
bool mustLoadStreetsFor(int district) { return isCityBossDefeated() || needsOtherStreets(district); }

// Continues the run in this district without loading streets or moving the monster. Heals and revives the
// whole squad.
void continueRunIn(int floor) {
  ActiveDungeon& run = *activeRun();
  run.setDistrict(floor);
  run.SeamlessTransition = true;
  run.ActiveRoom->CompletionTriggered = false;
  healAndReviveSquad();
}

void stopAndResetSkills() {
  if (const auto monster = activeMonster())
    GameLogic::Binder::NewSkillSystem->processor().StopCharacterSkills(*monster, false);
  skillEvents().SkillCooldownsReset();
}

int spawnpointNearestToMonster() {
  const Room& room = *activeRoom();
  const auto monster = activeMonster();
  int nearest = -1;
  float least = 0;
  for (size_t i = 0; i < room.CharacterSpawnpoints.size(); ++i) {
    const float way = distance(room.CharacterSpawnpoints[i].WorldPt, monster->position());
    if (nearest < 0 || way < least) {
      nearest = int(i);
      least = way;
    }
  }
  return nearest;
}
}  // namespace

void preloadDefendersOfTwoDistricts(int first) {
  for (const int district : {first, first + 1}) {
    const auto& views = *PlayerView::Binder::RoomView->CharacterViewManager;
    for (const auto kind : views.defenderPrefabsOfDistrict(district)) data::preloadBody(kind);
  }
}

Routine<> TransitionSystem::districtTransitionRoutine() {
  const bool bossWasSummoned = isBossFight(), hadBoss = activeRun()->DistrictData->m_isBossLevel;
  const int floor = player().progress.getCurrentFloor();
  preloadDefendersOfTwoDistricts(floor);
  co_await seconds(referenceDuration / 4);
  if (bossWasSummoned) {
    viewEvents().MoodChangeStarted();
    camera().PopBossMoodTransition();
  }
  if (mustLoadStreetsFor(floor)) {
    co_await PrepareForDistrictTransition(!bossWasSummoned);
    co_await TransitionToDistrict(floor);
    co_await FinishDistrictTransition();
  } else {
    co_await DistrictToDistrictTransition(floor);
  }
  // After a boss, the district is announced when the boss's chest has flown to the task panel.
  if (!hadBoss) stageScreen().DisplayDistrictAnnouncementBanner(floor);
  if (bossWasSummoned) {
    hud().SetBossFightMode(false);
    stopAndResetSkills();
    flowEvents().BossFightEnded(true);
  }
}

// Continues with the next district of the same city: the monster walks on, and the defenders of that district
// come.
Routine<> TransitionSystem::DistrictToDistrictTransition(int floor) {
  co_await untilScreenIsFree();
  co_await until([] { return !IsSwapping(); });
  const bool bossWasSummoned = isBossFight();
  continueRunIn(floor);
  endCriticalPart();
  if (bossWasSummoned) {
    activeRoom()->resetBossAndCompletion();
    co_await playExitExceptLeader();
    activeRoom()->Path.ResetSpawnpointPathing();
    GameLogic::Binder::CharacterSpawningSystem->ResetSpawningSystem(spawnpointNearestToMonster());
    CmdChangeGameplayState(GameplayState::ACTION);
  }
  camera().TransitionToMood(activeRun()->MoodId, referenceDuration);
  flowEvents().FloorProgression();
}

// Starts the next district during a frenzy: at once, without waiting for menus and without a banner.
Routine<> TransitionSystem::berserkFloorTransitionRoutine() {
  const bool bossWasSummoned = isBossFight();
  continueRunIn(player().progress.getCurrentFloor());
  endCriticalPart();
  if (bossWasSummoned) {
    activeRoom()->resetBossAndCompletion();
    co_await playExitExceptLeader();
    hud().SetBossFightMode(false);
    flowEvents().BossFightEnded(true);
    CmdChangeGameplayState(GameplayState::ACTION);
  }
  flowEvents().FloorProgression();
  co_await nextFrame();
}

Routine<> TransitionSystem::PrepareForDistrictTransition(bool animated) {
  // Wait before input is disabled: the player may have to close a menu.
  co_await untilScreenIsFree();
  const Token input = disableInput();
  co_await until([] { return !IsSwapping(); });
  if (animated) {
    execute(playExitExceptLeader());
    co_await AnimateMonsterTransitionOut();
  }
  co_await districtTransition().ShowAndWait(false);
  viewEvents().DistrictLoadStarted();
  co_await until([] { return !GameLogic::Binder::DeathSystem->ProcessingQueuedEvents(); });
  GameLogic::Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
}

// Loads this district's streets, and starts a new run there.
Routine<> TransitionSystem::TransitionToDistrict(int floor) {
  co_await untilScreenIsFree(CanTransition, "TransitionToDistrict");
  const Token input = disableInput();
  co_await CmdEndGameplay(activeRun(), false);
  co_await CmdStartGameplay({.floor = floor});
}

Routine<> TransitionSystem::FinishDistrictTransition() {
  const Token input = disableInput();
  hideSquadExceptLeader();
  camera().ApplyMood(player().squad.BerserkActive ? RoomCamera::frenzyMood : activeRun()->MoodId);
  districtTransition().Hide();
  co_await AnimateMonsterTransitionIn();
  flowEvents().FloorTransitionEnded();
}

// Plays the cutscene in which the monster waves and leaps away, while an effect begins to cover the screen.
Routine<> TransitionSystem::AnimateMonsterTransitionOut() {
  const auto monster = activeMonster();
  const Quaternion facing = MakePlayerFaceCamera(*monster);
  flowEvents().MonsterTransitionOutStarted(monster);
  // The monster waves before it leaps: delay the sound until the leap.
  const float leap = float(data::clipHitTime(monster->Prefab(), "exit"));
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxGameplay_NextFloorVanish,
                                           {.DelayMin = leap, .DelayMax = leap});
  const BasicTimelineController scene("DistrictTransitionOut", monster->position(), facing,
                                      actionSizeFactorOf(monster));
  const auto cues =
      scene.timedLineEvents().connect([this, monster](const std::string& cue, const std::string&) {
        if (cue == "StartFog") start(m_curtain, districtTransition().ShowAndWait(false));
        if (cue == "MonsterLeft" && monster) monster->PhysicsBody->object().setActive(false);
      });
  co_await scene.play();
  flowEvents().MonsterTransitionOutEnded();
}

Routine<> TransitionSystem::AnimateMonsterTransitionIn() {
  const auto monster = activeMonster();
  const Token life = hideHealthBar(monster);  // the bar would be seen before the monster falls from the sky
  monster->PhysicsBody->object().setActive(true);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxGameplay_NextFloorArrive);
  co_await playEntrance(monster);
}
}  // namespace PlayerView
