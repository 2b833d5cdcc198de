// The part of VirtualCameraController that controls the camera in boss fights.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/motion/model.h"
#include "engine/scene/scene.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/street.h"
#include "fight/squad/squad.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_animation.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
namespace {
// The higher this value, up to 1, the later the camera turns round after the monster and the boss have passed
// each other.
constexpr float clearlyBeyond = 0.4f;
// Returns up to which distance from the middle of the street, in metres, no house is in the way of a camera
// at this height.
float freeOfHousesAt(float height) {
  constexpr float nearGround = 4.4f, roofs = 9, widens = 0.7f;
  return nearGround + std::max(0.f, height - roofs) * widens;
}
// Up to this distance, in metres, a monster and a boss count as side by side. The value is for the smallest
// ones: larger ones may stand farther apart.
constexpr float sideBySideDistance = 5;
// Factor for the camera's distance while the boss is still far away, so that the whole squad is visible.
constexpr float wholeSquad = 1.6f;
// Factors for the camera's offset, to look from above while another character hides the monster or the boss,
// or if the monster is so large that its back would hide the boss.
constexpr Vector3 fromAbove{0.8f, 1.6f, 0.8f};
constexpr float largestRiseForSize = 0.6f;  // how much of `fromAbove` a large monster needs, from 0 to 1
// How quickly the camera rises while another character hides the monster or the boss. A higher value is
// quicker.
constexpr float riseRate = 0.5f;
// How soon the camera looks past the monster's other shoulder if it shows the fight better from there. Lower
// values wait longer.
constexpr float haste = 0.25f;
// How directly the boss must look into the camera to show its face: 0 is sideways, 1 straight.
constexpr float faceIsSeen = 0.2f;
// Width of a boss's face, as a share of the whole boss's width.
constexpr float faceWidth = 0.6f;
// How much better the fight must be visible from the monster's other shoulder before the camera moves there.
constexpr float clearlyBetter = 0.25f;
// The camera moves farther away if the scale of the monster's model is above the first value, or if the boss
// is taller than the second value, in metres.
constexpr float normalMonsterScale = 0.5f, normalBossHeight = 5.7f;
// The next four values are for the camera that shows a boss after it has died or won.
constexpr float authoredFor = 1.25f;  // size of the boss for which the next three values were chosen
// Position of the camera after a boss fight, in metres: its distance and height, and the height of the point
// that it looks at.
constexpr float distanceToFallen = 10.6f, heightAtFallen = 7, heartOfFallen = 1.8f;
// How many metres to each side the camera sees at `distanceToFallen`, if the screen is square.
constexpr float seenToEachSide = 5.6f;

float sizeOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->size() : 1;
}

float heightOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->top().y - view->object().position().y : 0;
}

float heightWithCrownOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->placeOfBar().y - view->object().position().y : 0;
}

GameLogic::Fighter livingBoss() {
  const auto room = GameLogic::activeRoom();
  if (!room) return {};
  const auto found = std::ranges::find_if(
      room->ActiveCharacters, [](auto& other) { return other && other->IsBoss && !other->IsDead; });
  return found == room->ActiveCharacters.end() ? GameLogic::Fighter() : *found;
}

// Returns the camera's offset from the place that it shows, changed so that the camera stays between the
// houses. `placeX`: x of that place. The result's z gets the sign of `zSign`.
Vector3 offsetBetweenHouses(Vector3 offset, float placeX, float zSign) {
  const float away = std::hypot(offset.x, offset.z), free = freeOfHousesAt(offset.y);
  offset.x = std::clamp(placeX + offset.x, -free, free) - placeX;
  // The clamp above can bring the camera so near that it no longer shows the boss's head. So move it back
  // along the street, to its old distance.
  offset.z = std::copysign(std::sqrt(std::max(0.f, away * away - offset.x * offset.x)), zSign);
  return offset;
}

// Returns the camera's offset, moved up and towards the middle of the street if a house could be in the
// camera's way.
Vector3 aboveTheStreet(Vector3 offset, float middle) {
  constexpr float gained = 0.8f;
  const float aside = offset.x, free = freeOfHousesAt(offset.y);
  offset.x = std::clamp(middle + aside, -free, free) - middle;
  offset.y += std::abs(aside - offset.x) * gained;
  return offset;
}

// Returns the offset from the point `heart` to a camera that looks at `heart` from the side where the point
// `eye` is. A higher `size` moves the camera farther away.
Vector3 cameraOffsetOnSideOf(Vector3 eye, Vector3 heart, float size) {
  Vector3 offset = offsetBetweenHouses(GameLogic::groundDirection(heart, eye) * (distanceToFallen * size),
                                       heart.x, eye.z - heart.z);
  offset.y = heightAtFallen * size - heart.y;
  return offset;
}

// Returns the box that the character's model fills while no animation moves it. The box is in metres,
// relative to the character's position. It is empty if the character has no model.
Bounds modelBoundsOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  const auto model = view ? view->object().findWithin<Model>(true) : Ref<Model>();
  const ModelFile* file = model ? model->data() : nullptr;
  if (!file) return {};
  const Placement body = view->object().world();
  const Vector3 middle = body.toLocal(model->object().position()) * body.scale.x;
  const float scale = model->object().world().scale.x;
  return {middle + file->bounds.low * scale, middle + file->bounds.high * scale};
}

// Returns the factor for the camera's distance at which a dead boss fills most of the screen's width.
float distanceFactorForBossAlone(GameLogic::CharacterInstance& boss) {
  constexpr float besideIt = 1.15f;  // width of the picture, for a boss of width 1
  // A long boss, such as a lorry, falls slantwise to the camera. Its picture is then this share of its length
  // wide.
  constexpr float slantwise = 0.62f;
  const Vector3 size = modelBoundsOf(boss).size();
  const float width = std::max(size.x, slantwise * size.z);
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  return std::max(boss.Size() / authoredFor, width / 2 * besideIt / (seenToEachSide * aspect));
}

// Shows the camera's target lower on the screen while the token lives.
[[nodiscard]] Token showTargetLower(VirtualCamera& camera, float shareOfScreen) {
  camera.screen.y += shareOfScreen;
  return Token([camera = Ref<VirtualCamera>(camera), shareOfScreen] {
    if (camera) camera->screen.y -= shareOfScreen;
  });
}

// Plays the character's animations at this speed while the token lives.
[[nodiscard]] Token changeAnimationSpeed(Ref<CharacterView> view, float speed) {
  const auto animator = view && view->Animation ? view->Animation->animator() : nullptr;
  if (!animator) return {};
  animator->speed = speed;
  return Token([animator = Ref<Animator>(animator)] {
    if (animator) animator->speed = 1;
  });
}

void hideDeadBossesExcept(GameLogic::Fighter shown) {
  for (auto& other : GameLogic::activeRoom()->ActiveCharacters) {
    if (!other || !other->IsBoss || !other->IsDead || other == shown) continue;
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(other)) view->IsHidden = true;
  }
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

float VirtualCameraController::lookAtWeightOf(const GameLogic::CharacterInstance& member) const {
  if (member.IsDead) return 0;
  if (!member.IsPlayerCharacter) return m_bossCamTargetWeightForBoss;
  return member.IsPrimaryPlayerCharacter() ? m_bossCamTargetWeightForPrimaryMonster
                                           : m_bossCamTargetWeightForOtherMonsters;
}

std::vector<TargetGroup::Member> VirtualCameraController::GetBossFightLookAtTargets() const {
  std::vector<TargetGroup::Member> members;
  const auto add = [&](Character character, float radius) {
    const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
    if (view) members.push_back({view->object(), lookAtWeightOf(*character), radius});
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
  m_gainOfOtherShoulder = 0;
  m_farther = 1;
  m_areFacesInPicture = false;
  m_bossFightCamera->screen.x = 0.5f;
  FrameActiveCharacter(0);
  SetActiveCamera(m_bossFightCamera);
}

// Brings each character's weight nearer to how much the camera should look at it, by at most `mostChange`.
// `bossWeight`: factor for the boss.
void VirtualCameraController::UpdateBossFightCameraTargets(Character boss, float bossWeight,
                                                           float mostChange) {
  for (auto& member : m_bossFightTargetGroup->members) {
    const auto view = member.target ? member.target->findHere<CharacterView>() : Ref<CharacterView>();
    // The view of a boss that has died can belong to another character by now.
    const Character shown = view ? view->Character : nullptr;
    const bool counts = shown && (shown->IsPlayerCharacter || shown == boss);
    const float wanted = counts ? lookAtWeightOf(*shown) * (shown == boss ? bossWeight : 1) : 0;
    member.weight += std::clamp(wanted - member.weight, -mostChange, mostChange);
  }
}

// Keeps the camera still while the old and the new leader swap their positions. Otherwise the camera would
// follow the new leader, from behind the boss to where the camera already looks.
void VirtualCameraController::holdBossFightCamera() {
  // Without weights, the group stays where it is. UpdateBossFightCameraTargets() sets them again.
  for (auto& member : m_bossFightTargetGroup->members) member.weight = 0;
}

// Turns the camera within about `seconds`, so that it sees monster and boss past the monster's shoulder.
void VirtualCameraController::FrameActiveCharacter(double seconds) {
  m_turnsFor = seconds;
  if (seconds <= 0) {
    m_turnsFor = m_skillUseCameraRotationSpeed;
    turnToBoss(1);
  }
}

// Whether the player's monster or the boss is hidden from a camera at `eye`. Only opponents of the hidden
// character count as obstacles.
bool VirtualCameraController::isMonsterOrBossHidden(Vector3 eye) const {
  const auto& room = *Binder::RoomView;
  const auto isHidden = [&](GameLogic::Fighter one) {
    const auto view = room.getCharacterViewForCharacter(one);
    if (!view) return false;
    const Vector3 face = lerp(view->object().position(), view->top(), 0.8f);
    return std::ranges::any_of(GameLogic::allCharacters(), [&](auto& other) {
      if (!other || other->IsDead || other->IsPlayerCharacter == one->IsPlayerCharacter) return false;
      const auto before = room.getCharacterViewForCharacter(other);
      // Ignore a character whose bounding box contains the face: the face may still be visible.
      return before && before->blocksView(eye, face) && !before->blocksView(face, face);
    });
  };
  const auto boss = livingBoss();
  return isHidden(m_activeMonster) || (boss && isHidden(boss));
}

// Moves the camera to the monster's other shoulder when the fight is clearly better visible from there: the
// boss's face, and the two opponents side by side. `looks` and `otherLooks`: the camera's direction from the
// present shoulder and from the other one.
void VirtualCameraController::chooseShoulder(Vector3 bossLooks, Vector3 wayToBoss, Vector3 looks,
                                             Vector3 otherLooks, float share) {
  const auto visibleAlong = [&](Vector3 view) {
    const float apart = std::abs(view.x * wayToBoss.z - view.z * wayToBoss.x);
    return std::min(-dot(bossLooks, view), faceIsSeen) + apart;
  };
  const float gain = visibleAlong(otherLooks) - visibleAlong(looks);
  m_gainOfOtherShoulder = std::lerp(m_gainOfOtherShoulder, gain, share < 1 ? share * haste : 1);
  if (m_gainOfOtherShoulder > clearlyBetter) {
    m_shoulder = -m_shoulder;
    m_gainOfOtherShoulder = 0;
  }
  m_beside = share < 1 ? m_beside + std::clamp(m_shoulder - m_beside, -share, share) : m_shoulder;
}

// Keeps the monster and the boss's face inside the picture: shifts the picture sideways, and moves the camera
// farther away if the screen is too narrow for both. Does so at once when the fight comes into view.
void VirtualCameraController::keepFacesInPicture(Character boss, float share) {
  constexpr float farthest = 1.4f;  // upper limit of `m_farther`
  // Shares of the screen's width: the free space at the left and right edge, and the largest shift.
  constexpr float margin = 0.06f, mostAside = 0.3f;
  // The monster must fit into the picture at its chest, the boss at its eyes. Both are shares of their
  // heights.
  constexpr float chest = 0.5f, eyes = 0.7f;
  // While a cutscene shows the boss's arrival, the main camera stands elsewhere. It cannot tell yet what will
  // be visible from here.
  if (m_viewrigBrain->liveCamera() != m_bossFightCamera.get()) return;
  if (!std::exchange(m_areFacesInPicture, true)) share = 1;
  const Camera& camera = *Binder::RoomView->RoomCamera->MainCamera;
  const auto monsterView = Binder::RoomView->getCharacterViewForCharacter(m_activeMonster);
  const auto bossView = Binder::RoomView->getCharacterViewForCharacter(boss);
  const Bounds bossModel = modelBoundsOf(boss);
  if (!monsterView || bossModel.empty()) return;
  // Both edges are relative to the point at which the camera looks.
  const float target = camera.toViewport(m_bossFightTargetGroup->object().position()).x;
  float left = 0, right = 0;
  const auto include = [&](Vector3 place, float radius) {
    left = std::min(left, camera.toViewport(place - camera.right() * radius).x - target);
    right = std::max(right, camera.toViewport(place + camera.right() * radius).x - target);
  };
  const auto partOf = [](const CharacterView& view, float height) {
    return lerp(view.object().position(), view.top(), height);
  };
  const float face = bossModel.size().x * faceWidth / 2;
  include(partOf(*monsterView, chest), m_activeMonster->Radius());
  include(partOf(*bossView, eyes) + bossView->object().forward() * bossModel.high.z, face);
  // A boss that charges a skill can lean far aside. The player must see its head, and the mark above it.
  if (GameLogic::Binder::SkillBreakSystem->canBeInterrupted(*boss))
    include(bossView->topOfMovingHead(), face);
  const float lowest = margin - left, highest = 1 - margin - right;
  const float wanted = lowest < highest ? std::clamp(0.5f, lowest, highest) : (lowest + highest) / 2;
  float& x = m_bossFightCamera->screen.x;
  x = std::lerp(x, std::clamp(wanted, 0.5f - mostAside, 0.5f + mostAside), share);
  const float needed = m_farther * (right - left) / (1 - 2 * margin);
  m_farther = std::lerp(m_farther, std::clamp(needed, 1.f, farthest), share);
}

void VirtualCameraController::turnToBoss(float share) {
  const auto boss = livingBoss();
  if (!boss || !boss->PhysicsBody || !m_activeMonster || !m_activeMonster->PhysicsBody) return;
  const Vector3 way = boss->position() - m_activeMonster->position();
  const float apart = std::hypot(way.x, way.z);
  if (apart < 0.1f) return;
  // Without `clearlyBeyond`, the camera could turn round constantly while the monster and the boss are side
  // by side.
  if (share >= 1 || way.z * m_looksNorth < -clearlyBeyond * apart) m_looksNorth = way.z < 0 ? -1.f : 1.f;
  const float ahead = std::max(way.z * m_looksNorth, 0.f) * m_looksNorth;
  const float straight = std::atan2(way.x, ahead) / degreesToRadians;
  const float size =
      std::max(sizeOf(m_activeMonster) / normalMonsterScale, heightWithCrownOf(boss) / normalBossHeight);
  // While the boss is still far away, place the camera farther back, so that the whole squad is visible.
  const float room = std::lerp(1.f, wholeSquad, std::clamp(apart / sideBySideDistance / size - 1, 0.f, 1.f));
  const Vector3 here = m_monsterFollowNode->position();
  const Vector3 low = m_bossFightOffset * size * room * m_farther,
                away = low * lerp({1, 1, 1}, fromAbove, m_looksDown);
  const auto looksFrom = [&](float shoulder) {
    const Quaternion turn = Quaternion::euler({0, straight + m_rotationalOffset * shoulder, 0});
    const Vector3 free = offsetBetweenHouses(turn * away, here.x, -m_looksNorth);
    return normalised(Vector3{-free.x, 0, -free.z});
  };
  chooseShoulder(boss->PhysicsBody->object().forward(), way / apart, looksFrom(m_shoulder),
                 looksFrom(-m_shoulder), share);
  const Vector3 looks = looksFrom(m_beside);
  const Quaternion wanted = Quaternion::euler({0, std::atan2(looks.x, looks.z) / degreesToRadians, 0});
  m_bossFightWay = slerp(m_bossFightWay, wanted, std::min(share, 1.f));
  m_bossFightCamera->offset = aboveTheStreet(m_bossFightWay * away, here.x);
  const float riseForSize =
      std::clamp(sizeOf(m_activeMonster) / normalMonsterScale - 1, 0.f, largestRiseForSize);
  const bool isHidden = riseForSize == 0 && share < 1 &&
                        isMonsterOrBossHidden(here + aboveTheStreet(m_bossFightWay * low, here.x));
  m_looksDown = std::lerp(m_looksDown, isHidden ? 1 : riseForSize, share < 1 ? share * riseRate : 1);
  // Give a distant boss less weight. Otherwise the monster would leave the picture.
  // How quickly weights change. A dead boss must have lost its weight before its body disappears: the camera
  // would jump otherwise.
  constexpr float weightsPerSecond = 1.2f;
  UpdateBossFightCameraTargets(boss, std::min(1.f, sideBySideDistance * size / apart),
                               share < 1 ? weightsPerSecond * float(clock().delta) : 1);
  if (share < 1) keepFacesInPicture(boss, share);
}

// Turns the camera to another boss, after one of several has died. It turns slowly: the next one can stand on
// the other side of the monster.
void VirtualCameraController::turnToNextBoss(Character boss) {
  constexpr double slowly = 1.5;
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  auto& members = m_bossFightTargetGroup->members;
  const bool isKnown =
      std::ranges::any_of(members, [&](auto& member) { return member.target.get() == &view->object(); });
  if (!isKnown) members.push_back({view->object(), 0, m_defaultBossTargetRadius});
  FrameActiveCharacter(slowly);
}

void VirtualCameraController::onKilled(const GameLogic::Kill& kill) {
  const GameLogic::CharacterInstance& fallen = *kill.target;
  if (!m_isInBossFight) {
    if (fallen.IsPrimaryPlayerCharacter()) m_activeMonster = {};
    return;
  }
  const bool rages = GameLogic::player().squad.BerserkActive;
  const auto boss = livingBoss();
  if (fallen.IsBoss && boss) return turnToNextBoss(boss);
  if (fallen.IsBoss && !boss && m_activeMonster)
    start(m_deathCam, rages ? showDeadBossBriefly(kill.target) : showDeadBoss(kill.target));
  else if (boss && fallen.IsPlayerCharacter && CheckAreAllMonstersDead())
    lookAtWinningBoss(*boss, fallen.position());
  else if (!rages)
    FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

bool VirtualCameraController::isMonsterNearEdge() const {
  constexpr float edge = 0.1f;      // this share of the screen's width on each side counts as its edge
  constexpr float buttons = 0.25f;  // share of the screen's height, from below, that the buttons cover
  const auto view = Binder::RoomView->getCharacterViewForCharacter(m_activeMonster);
  if (!view) return false;
  const Vector3 heart = lerp(view->object().position(), view->top(), 0.5f);
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(heart);
  return seen.x < edge || seen.x > 1 - edge || seen.y < buttons;
}

void VirtualCameraController::lookAtFallen(Vector3 heart, Vector3 cameraOffset) {
  m_fallen->setPosition(heart);
  m_bossDeathCamera->follow = m_bossDeathCamera->lookAt = m_fallen;
  m_bossDeathCamera->offset = cameraOffset;
  SetActiveCamera(m_bossDeathCamera);
}

// Shows the boss that has won, and the last monster that it has defeated. `fallen`: position of that monster.
void VirtualCameraController::lookAtWinningBoss(const GameLogic::CharacterInstance& boss, Vector3 fallen) {
  // Stand far enough away for the boss's head to be below the words at the upper edge.
  constexpr float farther = 1.25f;
  const Vector3 middle = fallen + Vector3{0, 4, 0};
  lookAtFallen(middle, cameraOffsetOnSideOf(m_viewrigBrain->object().position(), middle,
                                            boss.Size() / authoredFor * farther));
}

// Shows the dead boss only for a moment: a squad in a frenzy fights on at once, and the camera must follow
// it.
Routine<> VirtualCameraController::showDeadBossBriefly(Character boss) {
  constexpr double glance = 1.2;
  const float own = boss->Size() / authoredFor;
  // Move the camera farther away if the monster is large, so that the monster does not hide the boss.
  const float size = std::max(own, sizeOf(m_activeMonster) / normalMonsterScale);
  const Vector3 heart = boss->position() + Vector3{0, heartOfFallen * own, 0};
  lookAtFallen(heart, cameraOffsetOnSideOf(m_viewrigBrain->object().position(), heart, size));
  const double end = clock().time + glance;
  co_await until([this, end] { return clock().time >= end || isMonsterNearEdge(); });
  returnToStreetCamera();
}

// Shows the falling boss, and then the squad that leaps in front of it and cheers. The camera stands on the
// side to which the squad will leap, to show the monsters from the front.
Routine<> VirtualCameraController::showDeadBoss(Character boss) {
  // Height of the camera while the boss falls, in metres.
  constexpr float heightWhileFalling = 7.6f;
  // While the squad cheers, the camera stands at this height, at least this far away, and looks at the
  // monsters' chests. These are metres for monsters of size 1. The camera stands low, so that the monsters
  // look large.
  constexpr float heightAtSquad = 3.2f, nearest = 7, chest = 1.7f;
  // Meanwhile the camera comes nearer by this share of its distance.
  constexpr float comesNearer = 0.12f;
  // The picture is wide enough to show the road to both sides of the leader, up to this multiple of the
  // distance at which the other monsters stand.
  constexpr float besideLeader = 1.25f;
  // The camera looks higher while the squad leaps: at most by so many metres, for monsters of size 1.
  constexpr float leapHeight = 1.2f;
  // The camera looks above the squad's chests by this share of its distance, to show more of the boss behind
  // the squad and less of the road.
  constexpr float aboveChest = 0.095f;
  // A dying boss is first shown lower by this share of the screen's height, to leave space above it: some
  // bosses leap up.
  constexpr float lower = 0.08f;
  constexpr float fallingSpeed = 2;  // factor for the speed of the boss's animation
  // Seconds in which the camera moves from the boss to the squad.
  constexpr double turns = 0.4;
  const Vector3 place = boss->position(), ahead{0, 0, m_activeMonster->position().z < place.z ? 1.f : -1.f};
  const float heart = heartOfFallen * boss->Size() / authoredFor, close = distanceFactorForBossAlone(*boss);
  const Vector3 fallen = place + Vector3{0, heart, 0},
                offsetAtFallen =
                    ahead * (distanceToFallen * close) + Vector3{0, heightWhileFalling * close - heart, 0};
  hideDeadBossesExcept(boss);  // its clones could lie in front of it
  lookAtFallen(fallen, offsetAtFallen);
  m_viewrigBrain->cutToLiveCamera();
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  if (view) view->turnAtOnce(ahead);
  Token standing = showTargetLower(*m_bossDeathCamera, lower);
  co_await nextFrame();
  // Turn the boss again: CharacterReactions has begun to turn it to the camera's old place.
  if (view) view->turnAtOnce(ahead);
  // Time is slow now. Without this speed, some bosses would hardly have begun to fall when the squad leaps.
  Token fast = changeAnimationSpeed(view, fallingSpeed);
  co_await seconds(bossFalls);
  fast = {};
  standing = {};
  float largest = 0;
  for (auto& member : GameLogic::player().squad.CharacterInstances)
    largest = std::max(largest, GameLogic::actionSizeFactorOf(member));
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float distance = std::max(nearest * largest, GameLogic::distanceToOthers() * besideLeader *
                                                         distanceToFallen / (seenToEachSide * aspect));
  const float seenHeight = chest * largest + heightOfCheeringLeader() / 2 + aboveChest * distance;
  const Vector3 squad = GameLogic::middleOfSquadAfterVictory(*boss, ahead) + Vector3{0, seenHeight, 0};
  const double cheers = m_bossDeathCamDuration - bossFalls;
  for (double time = 0; time < cheers; time += clock().delta) {
    const float turned = Easing::Smoothstep(float(std::min(1., time / turns)));
    const float away = distance * (1 + comesNearer * (1 - float(time / cheers)));
    // Look higher meanwhile: the squad is in the air.
    const Vector3 leap{0, 4 * turned * (1 - turned) * leapHeight * largest, 0};
    m_fallen->setPosition(lerp(fallen, squad, turned) + leap);
    m_bossDeathCamera->offset =
        lerp(offsetAtFallen, ahead * away + Vector3{0, heightAtSquad * largest - seenHeight, 0}, turned);
    co_await nextFrame();
  }
}

float VirtualCameraController::heightOfCheeringLeader() const {
  // At least this share of the leader's height is above the others' heads.
  constexpr float share = 0.6f;
  const auto& squad = GameLogic::player().squad.CharacterInstances;
  if (squad.size() <= 2) return 0;
  float tallest = 0;
  for (auto& member : squad) tallest = std::max(tallest, heightOf(member));
  return tallest - (1 - share) * heightOf(m_activeMonster);
}

// Stops showing the dead boss, and returns to the camera of the street. Hides the squad except the leader.
void VirtualCameraController::stopDeathCamera() {
  if (m_activeVirtualCamera != m_bossDeathCamera) return;
  m_deathCam.stop();
  GameLogic::hideSquadExceptLeader();
  returnToStreetCamera();
}

// Returns to the camera of the street. Hides dead bosses, because this camera may stand where they lie.
void VirtualCameraController::returnToStreetCamera() {
  // Passed to chooseCameraHeading() as the seconds since its last call, so that the function ignores the
  // monster's earlier direction.
  constexpr float longAgo = 1000;
  hideDeadBossesExcept({});
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(member)) view->standOnGround();
  }
  m_isInBossFight = false;
  // Choose now on which side of the monster the camera stands. If the side changed after the cut to this
  // camera, the player would see the view swing round the monster.
  if (m_activeMonster && m_activeMonster->PhysicsBody) placeCameraAt(chooseCameraHeading(longAgo));
  cutTo(m_mainVirtualCamera);
}

// Changes the camera at once. After a boss fight, a blend would lead it through the squad or over roofs.
void VirtualCameraController::cutTo(Ref<VirtualCamera> camera) {
  SetActiveCamera(camera);
  m_viewrigBrain->cutToLiveCamera();
}

// Stops turning the camera to the boss if the room has ended because the player lost or gave up the fight.
void VirtualCameraController::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  // Do nothing after a victory: returnToStreetCamera() will reset m_isInBossFight.
  if (room->EndCondition != FAIL && room->EndCondition != BOSS_FORFEIT) return;
  m_isInBossFight = false;
}
}  // namespace PlayerView
