#include "flow/boss_intro_timeline.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/skill_events.h"
#include "fight/squad/boss_fight_places.h"
#include "flow/staging.h"
#include "player/tables/database.h"
#include "view/characters/character_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
constexpr float longestRunUp = 1.5f;  // in metres
constexpr float MAX_MONSTER_START_LERP = 0.8f;

// Returns which share of `longestRunUp` the squad runs up to the boss: 0 before any evolution.
float CalculateLerpForMonsterStartPositions(const Squad& squad) {
  int tier = 1;
  for (auto& member : squad.CharacterInstances) tier = std::max(tier, member->EvoLevel());
  return std::min(database<data::MonsterEvoDatabase>().GetNormalisedEvo(tier), MAX_MONSTER_START_LERP);
}

// Lets the squad's leader turn aside and leave the street, before the boss comes.
Routine<> playExitOfLeader() {
  constexpr float exitDirection = -50;  // in degrees; 0 is north, along the street
  constexpr double turnsFor = 0.25;     // seconds in which the leader turns in this direction
  constexpr double isSeen = 0.1;        // seconds for which the player then sees the leader leave
  const auto leader = activeMonster();
  const Token turns = leader->ExternallyControlled.hold();
  SceneObject& body = leader->PhysicsBody->object();
  co_await Sequence().then(turnTo(body, Quaternion::euler({0, exitDirection, 0}), turnsFor)).start(body);
  flowEvents().MonsterTransitionOutStarted(leader);
  co_await seconds(isSeen);
}

// Returns the height in metres that the boss has as soon as its view has grown to its full size.
float heightOf(CharacterInstance& boss) {
  const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(boss);
  return view ? view->heightAt(boss.Size()) : boss.Size();
}

// Heals the squad, places it round the boss, and turns everybody to the boss.
void placeSquad(const CharacterInstance& boss) {
  const Squad& squad = player().squad;
  placeHealedOthersBesideLeader();
  healAndReviveSquad();  // heals the leader, too
  skillEvents().SkillCooldownsReset();
  const float runUp = longestRunUp * CalculateLerpForMonsterStartPositions(squad);
  const auto place = [&](CharacterInstance& member) {
    SceneObject& body = member.PhysicsBody->object();
    const Vector3 goal = placeAgainstBoss(member, boss);
    const Vector3 start = goal + groundDirection(boss.position(), goal) * runUp;
    body.setPosition(nearestWalkablePoint(body.scene(), start));
    body.setRotation(Quaternion::looking(groundDirection(body.position(), boss.position())));
    CmdSetCharacterTarget(member, {});  // forget where the player sent this monster before the boss came
  };
  place(*squad.ActiveCharacter());
  for (auto& member : squad.CharacterInstances) place(*member);
}
}  // namespace

Routine<> BossIntroTimeline::DoBossIntro() {
  const bool rages = player().squad.BerserkActive;
  co_await (rages ? berserkTransition().ShowAndWait(true) : playExitOfLeader());
  GameLogic::Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  stageScreen().announceBoss(activeRun()->BossId, rages);
  if (!rages) camera().PushBossMoodTransition(activeRun()->BossId);
  if (const auto boss = getFirstAliveBoss()) {
    // Turn the boss to the south, where the camera of the fight stands.
    constexpr Vector3 ahead{0, 0, -1};
    turnAtOnce(boss, Quaternion::looking(ahead));
    flowEvents().ShowBossArena(boss->position());
    boss->PhysicsBody->object().setPosition(placeOfBoss(*boss, boss->position()));
    BasicTimelineController scene("BossIntro", boss->position(), Quaternion::looking(ahead), heightOf(*boss));
    placeSquad(*boss);
    berserkTransition().Hide();
    camera().VirtualCameraController->InitialiseBossFightTargets();
    if (rages) {
      // Cut to the new view at once, or the player would see the camera fly through houses.
      camera().VirtualCameraController->m_viewrigBrain->cutToLiveCamera();
      co_return;
    }
    scene.hideAllCharacters();
    scene.SetCharacter("Boss", boss);
    co_await scene.play();
  }
}
}  // namespace PlayerView
