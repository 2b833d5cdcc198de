// The camera's part in a boss fight: both who fight are in the picture, until one lies on the ground.
#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "logic/characters/character.h"
#include "logic/characters/physics_body.h"
#include "logic/commands/squad.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/rare_queries.h"
#include "logic/dungeon/street.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "view/binder.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
namespace {
constexpr float acrossTheStreet = 0.3f;  // it looks along the street rather than across
constexpr float clearlyBeyond =
    0.4f;  // share of the way to the boss that leads to the other end of the street
constexpr float freeOfHouses = 4.4f;                      // so far from its middle no house is in the way
constexpr float besideEachOther = 5;                      // units between the smallest monster and its boss
constexpr float wholeSquad = 1.6f;                        // times as far away
constexpr Vector3 fromAbove{0.8f, 1.6f, 0.8f};            // times as far, where one hides the other
constexpr float lookingDown = 0.5f;                       // so much slower than it turns
constexpr float patience = 0.25f;                         // the same before it changes sides
constexpr float faceIsSeen = 0.2f, clearlyBetter = 0.4f;  // 1: he looks into the camera
constexpr float smallest = 0.5f, lowestBoss = 5.7f;  // a size and a height, for which the camera was authored
// ---- how a boss of that size is shown who has fallen, or won
constexpr float authoredFor = 1.25f, away = 10.6f, high = 7, heartOfFallen = 1.8f;

float sizeOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->size() : 1;
}

float heightOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->top().y - view->object().position().y : 0;
}

GameLogic::Fighter livingBoss() {
  const auto room = GameLogic::activeRoom();
  if (!room) return {};
  const auto found = std::ranges::find_if(
      room->ActiveCharacters, [](auto& other) { return other && other->IsBoss && !other->IsDead; });
  return found == room->ActiveCharacters.end() ? GameLogic::Fighter() : *found;
}

// What it loses there it gains along the street, or the boss's head leaves the picture.
Vector3 betweenHouses(Vector3 offset, float middle, float side) {
  const float away = std::hypot(offset.x, offset.z);
  offset.x = std::clamp(middle + offset.x, -freeOfHouses, freeOfHouses) - middle;
  offset.z = std::copysign(std::sqrt(std::max(0.f, away * away - offset.x * offset.x)), side);
  return offset;
}

// Moves a camera back between the houses while it goes round those who fight. It passes above them instead.
Vector3 aboveTheStreet(Vector3 offset, float middle) {
  constexpr float gained = 0.8f;
  const float aside = offset.x;
  offset.x = std::clamp(middle + aside, -freeOfHouses, freeOfHouses) - middle;
  offset.y += std::abs(aside - offset.x) * gained;
  return offset;
}

// From the side on which the eye is, over whoever stands before a heart in the street.
Vector3 fromThatSide(Vector3 eye, Vector3 heart, float size) {
  Vector3 offset =
      betweenHouses(GameLogic::groundDirection(heart, eye) * (away * size), heart.x, eye.z - heart.z);
  offset.y = high * size - heart.y;
  return offset;
}

// There is room for him and the squad that will stand before him, side by side or from kerb to kerb.
float sizeOfTrophy(GameLogic::CharacterInstance& boss, GameLogic::CharacterInstance& leader) {
  constexpr float tall = 1.6f, wide = 5.6f;  // in a picture that is as wide as high
  const float one = leader.Radius(), row = std::min(GameLogic::streetWidth / 2, one * 2.5f) + one;
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  return std::max({boss.Size() / authoredFor, sizeOf(leader) * tall, row / (wide * aspect)});
}

// For as long as somebody holds it.
[[nodiscard]] Token shiftedDown(VirtualCamera& camera, float share) {
  camera.screen.y += share;
  return Token([camera = Ref<VirtualCamera>(camera), share] {
    if (camera) camera->screen.y -= share;
  });
}

bool CheckAreAllMonstersDead() {
  return std::ranges::all_of(GameLogic::player().squad.CharacterInstances,
                             [](auto& member) { return !member || member->IsDead; });
}
}  // namespace

float VirtualCameraController::TargetRadiusForEvoLevel(int level) const {
  const size_t entry = size_t(std::max(level, 1)) - 1;
  return m_monsterTargetRadiusByEvo.empty()
             ? 1
             : m_monsterTargetRadiusByEvo[std::min(entry, m_monsterTargetRadiusByEvo.size() - 1)];
}

float VirtualCameraController::TargetRadiusForBossId(std::string_view id) const {
  const auto found = std::ranges::find_if(m_bossTargetRadiusById, [&](auto& boss) { return boss.Id == id; });
  return found == m_bossTargetRadiusById.end() ? m_defaultBossTargetRadius : found->Radius;
}

float VirtualCameraController::profileCostOf(const GameLogic::CharacterInstance& member) const {
  if (member.IsDead) return 0;
  if (!member.IsPlayerCharacter) return m_bossCamTargetWeightForBoss;
  return member.IsPrimaryPlayerCharacter() ? m_bossCamTargetWeightForPrimaryMonster
                                           : m_bossCamTargetWeightForOtherMonsters;
}

std::vector<TargetGroup::Member> VirtualCameraController::GetBossFightLookAtTargets() const {
  std::vector<TargetGroup::Member> members;
  const auto add = [&](Character character, float radius) {
    const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
    if (view) members.push_back({view->object(), profileCostOf(*character), radius});
  };
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    if (member) add(member, TargetRadiusForEvoLevel(member->EvoLevel()));
  }
  if (const auto boss = livingBoss())
    add(boss, boss->IsCityBoss ? TargetRadiusForEvoLevel(boss->EvoLevel())
                               : TargetRadiusForBossId(boss->Character->Id));
  return members;
}

void VirtualCameraController::InitialiseBossFightTargets() {
  const auto boss = livingBoss();
  if (!boss) return;
  m_deathCam.stop();
  m_bossFightTargetGroup->members = GetBossFightLookAtTargets();
  m_bossFightCamera->lookAt = m_bossFightTargetGroup->object();
  m_isInBossFight = true;
  m_shoulder = m_beside = 1;
  m_missesFace = 0;
  FrameActiveCharacter(0);
  SetActiveCamera(m_bossFightCamera);
}

void VirtualCameraController::UpdateBossFightCameraTargets() {
  for (auto& member : m_bossFightTargetGroup->members) {
    const auto view = member.target ? member.target->find<CharacterView>() : Ref<CharacterView>();
    if (view && view->Character) member.weight = profileCostOf(*view->Character);
  }
}

// Past the monster's shoulder to the boss, so that neither hides the other, and between the houses. It goes
// on turning while they move.
void VirtualCameraController::FrameActiveCharacter(double seconds) {
  m_turnsFor = seconds;
  if (seconds <= 0) {
    m_turnsFor = m_skillUseCameraRotationSpeed;
    turnToBoss(1);
  }
}

// Somebody of the other side stands before the monster or its boss.
bool VirtualCameraController::isOneHidden(Vector3 eye) const {
  const auto& room = *Binder::RoomView;
  const auto isHidden = [&](GameLogic::Fighter one) {
    const auto view = room.getCharacterViewForCharacter(one);
    if (!view) return false;
    const Vector3 face = lerp(view->object().position(), view->top(), 0.8f);
    return std::ranges::any_of(GameLogic::allCharacters(), [&](auto& other) {
      if (!other || other->IsDead || other->IsPlayerCharacter == one->IsPlayerCharacter) return false;
      const auto before = room.getCharacterViewForCharacter(other);
      return before && before->hides(eye, face) && !before->hides(face, face);  // arms are wide
    });
  };
  const auto boss = livingBoss();
  return isHidden(m_activeMonster) || (boss && isHidden(boss));
}

// He turns to whomever he strikes. Once his face has been out of sight for a while, and is to be seen past
// the other shoulder, the camera goes over there.
void VirtualCameraController::chooseShoulder(Vector3 bossLooks, float straight, float share) {
  const auto seenFrom = [&](float shoulder) {
    const float angle = (straight + m_rotationalOffset * shoulder) * degreesToRadians;
    return -bossLooks.x * std::sin(angle) - bossLooks.z * std::cos(angle);
  };
  const float seen = seenFrom(m_shoulder), missed = seen > faceIsSeen ? 0 : seenFrom(-m_shoulder) - seen;
  m_missesFace = std::lerp(m_missesFace, missed, std::min(1.f, share * patience));
  if (m_missesFace > clearlyBetter) {
    m_shoulder = -m_shoulder;
    m_missesFace = 0;
  }
  m_beside += std::clamp(m_shoulder - m_beside, -share, share);
}

void VirtualCameraController::turnToBoss(float share) {
  const auto boss = livingBoss();
  if (!boss || !boss->PhysicsBody || !m_activeMonster || !m_activeMonster->PhysicsBody) return;
  const Vector3 way = boss->position() - m_activeMonster->position();
  const float apart = std::hypot(way.x, way.z);
  if (apart < 0.1f) return;
  // Where they fight side by side, the camera stays at its end of the street.
  if (share >= 1 || way.z * m_looksNorth < -clearlyBeyond * apart) m_looksNorth = way.z < 0 ? -1.f : 1.f;
  const float ahead = std::max(way.z * m_looksNorth, 0.f) * m_looksNorth;
  const float straight = std::atan2(way.x * acrossTheStreet, ahead) / degreesToRadians;
  chooseShoulder(boss->PhysicsBody->object().forward(), straight, share);
  const float yaw = straight + m_rotationalOffset * m_beside;
  const float size = std::max(sizeOf(m_activeMonster) / smallest, heightOf(boss) / lowestBoss);
  // While he comes nearer, the squad that gathers has room, too.
  const float room = std::lerp(1.f, wholeSquad, std::clamp(apart / besideEachOther / size - 1, 0.f, 1.f));
  const Vector3 here = m_monsterFollowNode->position();
  const Vector3 away = m_bossFightOffset * size * room;
  const Vector3 free = betweenHouses(Quaternion::euler({0, yaw, 0}) * away, here.x, -m_looksNorth);
  const Quaternion wanted = Quaternion::euler({0, std::atan2(-free.x, -free.z) / degreesToRadians, 0});
  m_bossFightWay = slerp(m_bossFightWay, wanted, std::min(share, 1.f));
  const Vector3 offset = aboveTheStreet(m_bossFightWay * away, here.x);
  const float hidden = share < 1 && isOneHidden(here + offset) ? 1.f : 0.f;
  m_looksDown = std::lerp(m_looksDown, hidden, std::min(1.f, share * lookingDown));
  m_bossFightCamera->offset = offset * lerp(Vector3{1, 1, 1}, fromAbove, m_looksDown);
  // One who is still far away counts less: the monster must not leave the picture for him.
  for (auto& member : m_bossFightTargetGroup->members) {
    const auto view = member.target ? member.target->find<CharacterView>() : Ref<CharacterView>();
    if (view && view->Character == boss)
      member.weight = m_bossCamTargetWeightForBoss * std::min(1.f, besideEachOther * size / apart);
  }
}

void VirtualCameraController::onKilled(const GameLogic::Kill& kill) {
  const GameLogic::CharacterInstance& fallen = *kill.target;
  if (!m_isInBossFight) {
    if (fallen.IsPrimaryPlayerCharacter()) m_activeMonster = {};
    return;
  }
  UpdateBossFightCameraTargets();
  const bool rages = GameLogic::player().squad.BerserkActive;
  const auto boss = livingBoss();
  if (fallen.IsBoss && boss) m_bossFightTargetGroup->members = GetBossFightLookAtTargets();  // he has split
  if (fallen.IsBoss && !boss && m_activeMonster)
    start(m_deathCam, rages ? glanceAt(kill.target) : showTrophy(kill.target));
  else if (boss && fallen.IsPlayerCharacter && CheckAreAllMonstersDead())
    showWinner(*boss, fallen.position());
  else if (!rages)
    FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

bool VirtualCameraController::monsterLeavesPicture() const {
  constexpr float edge = 0.1f, buttons = 0.25f;  // of the screen
  const auto view = Binder::RoomView->getCharacterViewForCharacter(m_activeMonster);
  if (!view) return false;
  const Vector3 heart = lerp(view->object().position(), view->top(), 0.5f);
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(heart);
  return seen.x < edge || seen.x > 1 - edge || seen.y < buttons;
}

void VirtualCameraController::lookAtFallen(Vector3 heart, Vector3 offset) {
  m_fallen->setPosition(heart);
  m_bossDeathCamera->follow = m_bossDeathCamera->lookAt = m_fallen;
  m_bossDeathCamera->offset = offset;
  SetActiveCamera(m_bossDeathCamera);
}

// The squad has lost. Its boss stands above the toy before his feet, for as long as the player makes up his
// mind: until the squad gets up or a district begins.
void VirtualCameraController::showWinner(const GameLogic::CharacterInstance& boss, Vector3 toy) {
  const Vector3 feet = toy + Vector3{0, 3.4f, 0};
  lookAtFallen(feet, fromThatSide(m_viewrigBrain->object().position(), feet, boss.Size() / authoredFor));
}

// A squad that rages fights on at once, and is followed. It stands between, and would hide him from nearby.
Routine<> VirtualCameraController::glanceAt(Character boss) {
  constexpr double glance = 1.2;
  const float own = boss->Size() / authoredFor, size = std::max(own, sizeOf(m_activeMonster) / smallest);
  const Vector3 heart = boss->position() + Vector3{0, heartOfFallen * own, 0};
  lookAtFallen(heart, fromThatSide(m_viewrigBrain->object().position(), heart, size));
  const double end = clock().time + glance;
  co_await until([this, end] { return clock().time >= end || monsterLeavesPicture(); });
  backToStreet();
}

// The picture cuts to his other side, where nobody stands before him, and he falls with his face to us. There
// the squad cheers, until the next scene begins.
Routine<> VirtualCameraController::showTrophy(Character boss) {
  constexpr float higher = 10.8f, squadCounts = 0.7f;  // it is wider than he
  constexpr float lower = 0.08f;  // of the screen: first he leaps up, and his hat is high
  constexpr double falls = 0.7;
  const Vector3 place = boss->position(), ahead{0, 0, m_activeMonster->position().z < place.z ? 1.f : -1.f};
  const Vector3 middle{std::lerp(place.x, GameLogic::leaderPositionAtBoss(*boss, ahead).x, squadCounts),
                       heartOfFallen * boss->Size() / authoredFor, place.z};
  const float size = sizeOfTrophy(*boss, *m_activeMonster);
  lookAtFallen(middle, ahead * (away * size) + Vector3{0, higher * size - middle.y, 0});
  m_viewrigBrain->cut();
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  if (view) view->face(ahead);
  Token standing = shiftedDown(*m_bossDeathCamera, lower);
  co_await nextFrame();  // he has begun to turn to where the camera was
  if (view) view->face(ahead);
  co_await seconds(falls);
  standing = {};
  co_await seconds(m_bossDeathCamDuration - falls);
}

// Only who leads the squad is left in the street.
void VirtualCameraController::stopDeathCamera() {
  if (m_activeVirtualCamera != m_bossDeathCamera) return;
  m_deathCam.stop();
  GameLogic::hideSquadExceptLeader();
  backToStreet();
}

// The next camera stands where they lie, for some have split.
void VirtualCameraController::backToStreet() {
  constexpr float longAgo = 1000;  // seconds since it went up or down the street
  for (auto& other : GameLogic::activeRoom()->ActiveCharacters) {
    if (!other || !other->IsBoss || !other->IsDead) continue;
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(other)) view->IsHidden = true;
  }
  m_isInBossFight = false;
  // It is there already, and need not fly round.
  if (m_activeMonster && m_activeMonster->PhysicsBody) m_heading = m_side = betterSide(longAgo);
  cutTo(m_mainVirtualCamera);
}

// It looks from the other side: on the way there the picture would fly through the squad, or over roofs.
void VirtualCameraController::cutTo(Ref<VirtualCamera> camera) {
  SetActiveCamera(camera);
  m_viewrigBrain->cut();
}

// Given up, or lost.
void VirtualCameraController::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  if (room->EndCondition != FAIL && room->EndCondition != BOSS_FORFEIT) return;
  m_isInBossFight = false;
}
}  // namespace PlayerView
