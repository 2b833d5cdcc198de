#include "view/room/room_camera.h"

#include "data/config/camera.h"
#include "data/world/maps.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "logic/binder.h"
#include "logic/characters/physics_body.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/player.h"
#include "logic/tables/database.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(RoomCamera)

namespace {
constexpr float bossFightTurning = 1.2f;    // of its way a second
constexpr float leastBossSize = 1.1f;       // from smaller ones it keeps this distance
constexpr double bossDeathCamDuration = 3;  // seconds
constexpr float roomToFall = 1.35f;         // so much farther away it looks on meanwhile
constexpr float acrossTheStreet = 0.8f;     // it follows less that way, and so stays between the houses
constexpr float freeOfHouses = 4.4f;        // so far from the middle of the street no house is in the way
constexpr float besideEachOther = 5;  // units between a monster and a boss of size 1 at most, when they fight
constexpr float cloudSpeed = 0.25f;   // degrees a second, round the city
constexpr int live = 50;              // the priority of the boss fight's camera; the main one stands below it
}  // namespace

void RoomCamera::created() {
  m_offset = MainVirtualCamera->offset;
  m_bossFightOffset = BossFightCamera->offset;
}

void RoomCamera::enabled() {
  on(GameLogic::combatEvents().CharacterDealtDamage, &RoomCamera::onDealtDamage);
  on(viewEvents().AnimationEvent, &RoomCamera::onAnimationEvent);
  on(GameLogic::gameplayEvents().GameplayStarted, &RoomCamera::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &RoomCamera::onGameplayStateChanged);
  on(GameLogic::gameplayEvents().RoomCompleted, &RoomCamera::onRoomCompleted);
}

void RoomCamera::lateUpdate() {
  const auto monster = GameLogic::activeMonster();
  if (!monster || !monster->PhysicsBody) return;
  const SceneObject& body = monster->PhysicsBody->object();
  const float tier = float(std::max(monster->EvoLevel(), 1));
  const float share = std::min(1.f, float(clock().delta) * followLookAheadSmoothing);
  m_lookAhead = lerp(m_lookAhead, body.forward() * followLookAheadProjection.at(tier), share);
  Vector3 place = body.position() + m_lookAhead;
  place.x *= acrossTheStreet;
  FollowNode->setPosition(place);
  Clouds->setRotation(Quaternion::euler({0, float(clock().time) * cloudSpeed, 0}));
  MainVirtualCamera->offset = m_offset * distance.at(tier);
  if (BossFightCamera->priority == live && !m_leaving.running())
    turnBossFightCamera(float(clock().delta) * bossFightTurning);
  if (!m_followed) MainVirtualCamera->jump();
  m_followed = monster;
}

void RoomCamera::shakeCamera(float intensity, float decaySeconds) {
  m_shake.kill();
  m_shake = Sequence()
                .then(progress(decaySeconds,
                               [this, intensity](float share) {
                                 MainVirtualCamera->shake = BossFightCamera->shake = intensity * (1 - share);
                               }))
                .start(object());
}

void RoomCamera::onDealtDamage(const GameLogic::DealtDamage& damage) {
  using namespace App::ConfigCamera;
  if (damage.critted && damage.source && damage.source->IsPrimaryPlayerCharacter())
    shakeCamera(CRIT_SHAKE_INTENSITY, CRIT_SHAKE_DECAY);
}

void RoomCamera::onAnimationEvent(AnimationEventIdentifier moment) {
  if (moment == AnimationEventIdentifier::MonsterDamageShake ||
      moment == AnimationEventIdentifier::MonsterEnterLanded)
    shakeCamera(8, 0.5f);
}

void RoomCamera::showDistrictMood(const std::string& moodId, double seconds) {
  const auto* mood = GameLogic::tableRow<data::MoodDatabase>(moodId);
  if (!mood) return moodId.empty() ? void() : logWarning("there is no mood " + moodId);
  const std::string& path = mood->m_moodDefinition;  // "Moods/evening"
  Light->change(moodNamed(path.substr(path.rfind('/') + 1)), seconds);
}

// The first one is there at once; later ones come as the day passes.
void RoomCamera::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  showDistrictMood(run->MoodId, m_isLit ? Light->changeTime : 0);
  m_isLit = true;
}

void RoomCamera::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  if (to == BOSS_FIGHT && BossFightCamera->priority != live) frameBossFight();
}

void RoomCamera::onRoomCompleted(Ref<GameLogic::Room>) {
  if (BossFightCamera->priority != live) return;
  BossFightCamera->offset = BossFightCamera->offset * roomToFall;
  start(m_leaving, leaveBossFight());
}

// Looks on from where it is, while he falls.
Routine<> RoomCamera::leaveBossFight() {
  co_await seconds(bossDeathCamDuration);
  BossFightCamera->priority = 0;
}

void RoomCamera::frameBossFight() {
  m_leaving.stop();
  const auto dungeon = GameLogic::activeRun();
  BossFightTargetGroup->members.clear();
  const auto add = [&](Character character) {
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(character))
      BossFightTargetGroup->members.push_back({view->object(), 1, 3 * view->size()});
  };
  add(GameLogic::activeMonster());
  for (auto& character : dungeon->ActiveRoom->ActiveCharacters) {
    if (character && character->IsBoss && !character->IsDead) add(character);
  }
  turnBossFightCamera(1);
  BossFightCamera->priority = live;
  BossFightCamera->jump();
}

// Over the monster's shoulder, so that neither hides the other, and between the houses. A boss that is still
// far away counts less: the monster must not leave the picture for him.
void RoomCamera::turnBossFightCamera(float share) {
  auto& members = BossFightTargetGroup->members;
  if (members.size() < 2 || !members[0].target || !members[1].target) return;
  const Vector3 monster = members[0].target->position(), boss = members[1].target->position();
  const Vector3 way{(boss.x - monster.x) * 0.3f, 0, boss.z - monster.z};
  if (way == Vector3{}) return;
  m_bossFightWay = slerp(m_bossFightWay, Quaternion::looking(way), std::min(share, 1.f));
  const float size = std::max(members[1].target->local().scale.x, leastBossSize);
  members[1].weight = std::min(1.f, besideEachOther * size / length(way));
  BossFightCamera->offset = m_bossFightWay * (m_bossFightOffset * size);
  const float middle = FollowNode->position().x;
  BossFightCamera->offset.x =
      std::clamp(middle + BossFightCamera->offset.x, -freeOfHouses, freeOfHouses) - middle;
}
}  // namespace PlayerView
