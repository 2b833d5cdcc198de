// The way from one district to the next: on through the same streets, or into another city.
#include "data/characters/bodies.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/effect_type.h"
#include "data/looks/assets.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/characters/physics_body.h"
#include "logic/combat/projectile.h"
#include "logic/commands/execute.h"
#include "logic/commands/run.h"
#include "logic/commands/switch_character.h"
#include "logic/dungeon/districts.h"
#include "logic/events/skill_events.h"
#include "logic/skills/skill_system.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu_system.h"
#include "view/characters/character_animation.h"
#include "view/characters/character_view.h"
#include "view/city/city_view.h"
#include "view/effects/effect_system.h"
#include "view/room/room_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
constexpr double referenceDuration = 0.8;  // the pace of all of it, in seconds

// Who holds a city has fallen: the next district lies in another one.
bool cityHasFallen() {
  const int last = player().progress.LastCompletedDistrict;
  return DoesDistrictHaveABoss(player(), last) && DoesDistrictHaveACityBoss(player(), last);
}

// Whoever hurries from boss to boss stays in these streets.
bool looksOtherThanHere(int floor) {
  const auto city = PlayerView::Binder::System<CityView>;
  return city && !player().progress.BossTrain.Active &&
         city->district()->districtType() != GetDistrictType(player(), floor);
}

// The run goes on in another district, without a step being taken.
void goOnIn(int floor) {
  ActiveDungeon& run = *activeRun();
  run.enterDistrict(floor);
  run.SeamlessTransition = true;
  run.ActiveRoom->CompletionTriggered = false;
  HealSquad();
}

// Whatever they used on the boss.
void freshSkills() {
  if (const auto monster = activeMonster())
    GameLogic::Binder::NewSkillSystem->processor().StopCharacterSkills(*monster, false);
  skillEvents().SkillCooldownsReset();
}

int nextBossSpawnpoint() {
  const Room& room = *activeRoom();
  const auto monster = activeMonster();
  int nearest = -1;
  float least = 0;
  for (size_t i = 0; i < room.CharacterSpawnpoints.size(); ++i) {
    const float way = distance(room.CharacterSpawnpoints[i].WorldPt, monster->position());
    if (nearest < 0 || way < least) nearest = int(i), least = way;
  }
  return nearest;
}
}  // namespace

void readDefendersAhead(int floor) {
  for (const int district : {floor, floor + 1}) {
    ActiveDungeon run;
    run.enterDistrict(district);
    for (const auto kind : PlayerView::Binder::RoomView->CharacterViewManager->kindsThatCome(run))
      data::readBodyAhead(kind);
  }
}

Routine<> TransitionSystem::districtTransitionRoutine() {
  const bool bossWasSummoned = activeRoom()->MainBossSummoned;
  const int floor = player().progress.getCurrentFloor();
  readDefendersAhead(floor);
  if (!bossWasSummoned) co_await seconds(referenceDuration / 4);
  if (cityHasFallen() || looksOtherThanHere(floor)) {
    co_await PrepareForDistrictTransition(true, true);
    co_await TransitionToDistrict(floor, true);
    co_await FinishDistrictTransition();
  } else {
    co_await DistrictToDistrictTransition(floor);
  }
  if (bossWasSummoned) {
    hud().SetBossFightMode(false);
    freshSkills();
    flowEvents().BossFightEnded(true);
  }
  freePlace();
}

// Within a city the monster walks on, and the next defenders come.
Routine<> TransitionSystem::DistrictToDistrictTransition(int floor) {
  camera().VirtualCameraController->LeaveFallen();
  co_await screenIsFree();
  co_await until([] { return !IsSwapping(); });
  const bool bossWasSummoned = activeRoom()->MainBossSummoned;
  goOnIn(floor);
  freePlace();
  if (bossWasSummoned) {
    activeRoom()->resetFloor();
    execute(SendSquadAway());
    activeRoom()->Path.ResetSpawnpointPathing();
    GameLogic::Binder::CharacterSpawningSystem->ResetSpawningSystem(nextBossSpawnpoint());
    CmdChangeGameplayState(GameplayState::ACTION);
  }
  camera().TransitionToMood(activeRun()->MoodId, referenceDuration);
  flowEvents().FloorProgression();
  start(announceDistrict(floor));
}

// Once the chest of the boss before has flown to its place, and no panel leaves room for the monster's face
// alone; not behind somebody who talks, and not when the next one has begun meanwhile.
Routine<> TransitionSystem::announceDistrict(int floor) {
  co_await until([] { return !hud().TaskPanel || !hud().TaskPanel->IsRewardIntroAnimationActive(); });
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  co_await until([menus] { return !menus || !menus->slidingMenu(); });
  if (!isSpokenTo() && activeRun() && activeRun()->Floor == floor) stageScreen().announceDistrict(floor);
}

// As long as the monster rages, nothing stops it.
Routine<> TransitionSystem::berserkFloorTransitionRoutine() {
  const bool bossWasSummoned = activeRoom()->MainBossSummoned;
  goOnIn(player().progress.getCurrentFloor());
  freePlace();
  if (bossWasSummoned) {
    activeRoom()->resetFloor();
    execute(SendSquadAway());
    hud().SetBossFightMode(false);
    flowEvents().BossFightEnded(true);
    CmdChangeGameplayState(GameplayState::ACTION);
  }
  flowEvents().FloorProgression();
  co_await nextFrame();
}

// ---- into another city

Routine<> TransitionSystem::PrepareForDistrictTransition(bool animated, bool leavesCity) {
  co_await screenIsFree();  // the player's hands are taken off only then: he may have to close something
  const Token input = noInput();
  co_await until([] { return !IsSwapping(); });
  if (animated) {
    camera().VirtualCameraController->LeaveFallen();
    execute(SendSquadAway());
    co_await AnimateMonsterTransitionOut();
  }
  if (leavesCity) co_await cityCurtain().ShowAndWait(false);
  viewEvents().DistrictLoadStarted();
  co_await until([] { return !GameLogic::Binder::DeathSystem->ProcessingQueuedEvents(); });
  GameLogic::Binder::DeathSystem->killAllNonPersistentCharacters(true, true);
}

Routine<> TransitionSystem::TransitionToDistrict(int floor, bool leavesCity) {
  co_await screenIsFree();
  const Token input = noInput();
  co_await CmdEndGameplay(activeRun(), !leavesCity);
  co_await CmdStartGameplay({.floor = floor, .seamlessTransition = !leavesCity, .loadDistrict = leavesCity});
}

Routine<> TransitionSystem::FinishDistrictTransition() {
  const Token input = noInput();
  DismissSquad();
  camera().ApplyMood(activeRun()->MoodId);
  cityCurtain().Hide();
  co_await AnimateMonsterTransitionIn();
  flowEvents().FloorTransitionEnded();
}

// It turns to the camera, waves and leaps away, and a curtain closes before the city.
Routine<> TransitionSystem::AnimateMonsterTransitionOut() {
  const auto monster = activeMonster();
  const Quaternion facing = faceThePlayer(*monster);
  flowEvents().MonsterTransitionOutStarted(monster);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxGameplay_NextFloorVanish);
  const Cutscene scene("DistrictTransitionOut", monster->position(), facing, actionScaleOf(monster));
  const auto cues = scene.news().connect([this, monster](const std::string& cue, const std::string&) {
    if (cue == "StartFog") start(m_curtain, cityCurtain().ShowAndWait(false));
    if (cue == "MonsterLeft" && monster) monster->PhysicsBody->object().setActive(false);
  });
  co_await scene.play();
  flowEvents().MonsterTransitionOutEnded();
}

Routine<> TransitionSystem::AnimateMonsterTransitionIn() {
  const auto monster = activeMonster();
  const Token life = noHealthBar(monster);  // it would wait in the sky for whoever falls
  SceneObject& body = monster->PhysicsBody->object();
  body.setActive(true);
  // Nobody sees it turn round.
  if (const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(monster))
    view->object().setRotation(body.rotation());
  flowEvents().MonsterTransitionInStarted(monster);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxGameplay_NextFloorArrive);
  co_await seconds(data::clipLength(monster->Prefab(), "enter"));
  flowEvents().MonsterTransitionInEnded();
}
}  // namespace PlayerView
