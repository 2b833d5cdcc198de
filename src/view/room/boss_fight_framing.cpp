#include "view/room/boss_fight_framing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/picture/cameras/camera_rig.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/room/boss_fight_geometry.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
namespace {
// The higher this value, up to 1, the later the camera turns round after the monster and the boss have passed
// each other.
constexpr float clearlyBeyond = 0.4f;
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
// The camera moves farther away if the boss is taller than this, in metres.
constexpr float normalBossHeight = 5.7f;

float heightWithCrownOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->placeOfBar().y - view->object().position().y : 0;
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
}  // namespace

void BossFightFraming::created() {
  m_settings = object().findHere<VirtualCameraController>();
  m_camera = m_settings->m_bossFightCamera;
  m_group = m_settings->m_bossFightTargetGroup;
  m_usualOffset = m_camera->offset;
}

// ---- Which characters the camera looks at, and how much

float BossFightFraming::TargetRadiusForEvoLevel(int level) const {
  const auto& radii = m_settings->m_monsterTargetRadiusByEvo;
  return radii.empty() ? 1 : radii[std::min(size_t(std::max(level, 1)) - 1, radii.size() - 1)];
}

float BossFightFraming::TargetRadiusForBossId(std::string_view id) const {
  const auto& radii = m_settings->m_bossTargetRadiusById;
  const auto found = std::ranges::find_if(radii, [&](auto& boss) { return boss.Id == id; });
  return found == radii.end() ? m_settings->m_defaultBossTargetRadius : found->Radius;
}

float BossFightFraming::lookAtWeightOf(const GameLogic::CharacterInstance& member) const {
  if (member.IsDead) return 0;
  if (!member.IsPlayerCharacter) return m_settings->m_bossCamTargetWeightForBoss;
  return member.IsPrimaryPlayerCharacter() ? m_settings->m_bossCamTargetWeightForPrimaryMonster
                                           : m_settings->m_bossCamTargetWeightForOtherMonsters;
}

std::vector<TargetGroup::Member> BossFightFraming::GetBossFightLookAtTargets() const {
  std::vector<TargetGroup::Member> members;
  const auto add = [&](Character character, float radius) {
    const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
    if (view) members.push_back({view->object(), lookAtWeightOf(*character), radius});
  };
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    if (member) add(member, TargetRadiusForEvoLevel(member->EvoLevel()));
  }
  if (const auto boss = GameLogic::getFirstAliveBoss())
    add(boss, boss->IsCityBoss ? TargetRadiusForEvoLevel(boss->EvoLevel())
                               : TargetRadiusForBossId(boss->Character->Id));
  return members;
}

// Brings each character's weight nearer to how much the camera should look at it, by at most `mostChange`.
// `bossWeight`: factor for the boss.
void BossFightFraming::UpdateBossFightCameraTargets(Character boss, float bossWeight, float mostChange) {
  for (auto& member : m_group->members) {
    const auto view = member.target ? member.target->findHere<CharacterView>() : Ref<CharacterView>();
    // The view of a boss that has died can belong to another character by now.
    const Character shown = view ? view->Character : nullptr;
    const bool counts = shown && (shown->IsPlayerCharacter || shown == boss);
    const float wanted = counts ? lookAtWeightOf(*shown) * (shown == boss ? bossWeight : 1) : 0;
    member.weight += std::clamp(wanted - member.weight, -mostChange, mostChange);
  }
}

// ---- The course of a fight

void BossFightFraming::begin() {
  m_group->members = GetBossFightLookAtTargets();
  m_camera->lookAt = m_group->object();
  m_shoulder = m_beside = 1;
  m_gainOfOtherShoulder = 0;
  m_farther = 1;
  m_areFacesInPicture = false;
  m_camera->screen.x = 0.5f;
  FrameActiveCharacter(0);
}

void BossFightFraming::followFighters() { turnToBoss(float(clock().delta / m_turnsFor)); }

void BossFightFraming::hold() {
  // Without weights, the group stays where it is. UpdateBossFightCameraTargets() sets them again.
  for (auto& member : m_group->members) member.weight = 0;
}

void BossFightFraming::FrameActiveCharacter(double seconds) {
  m_turnsFor = seconds;
  if (seconds <= 0) {
    m_turnsFor = m_settings->m_skillUseCameraRotationSpeed;
    turnToBoss(1);
  }
}

void BossFightFraming::turnToNextBoss(Character boss) {
  constexpr double slowly = 1.5;  // seconds: the next boss can stand on the other side of the monster
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  auto& members = m_group->members;
  const bool isKnown =
      std::ranges::any_of(members, [&](auto& member) { return member.target.get() == &view->object(); });
  if (!isKnown) members.push_back({view->object(), 0, m_settings->m_defaultBossTargetRadius});
  FrameActiveCharacter(slowly);
}

// ---- Where the camera stands

// Whether the player's monster or the boss is hidden from a camera at `eye`. Only opponents of the hidden
// character count as obstacles.
bool BossFightFraming::isMonsterOrBossHidden(Vector3 eye) const {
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
  const auto boss = GameLogic::getFirstAliveBoss();
  return isHidden(m_settings->monster()) || (boss && isHidden(boss));
}

// Moves the camera to the monster's other shoulder when the fight is clearly better visible from there: the
// boss's face, and the two opponents side by side. `looks` and `otherLooks`: the camera's direction from the
// present shoulder and from the other one.
void BossFightFraming::chooseShoulder(Vector3 bossLooks, Vector3 wayToBoss, Vector3 looks, Vector3 otherLooks,
                                      float share) {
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
void BossFightFraming::keepFacesInPicture(Character boss, float share) {
  constexpr float farthest = 1.4f;  // upper limit of `m_farther`
  // Shares of the screen's width: the free space at the left and right edge, and the largest shift.
  constexpr float margin = 0.06f, mostAside = 0.3f;
  // The monster must fit into the picture at its chest, the boss at its eyes. Both are shares of their
  // heights.
  constexpr float chest = 0.5f, eyes = 0.7f;
  // While a cutscene shows the boss's arrival, the main camera stands elsewhere. It cannot tell yet what will
  // be visible from here.
  if (m_settings->m_viewrigBrain->liveCamera() != m_camera.get()) return;
  if (!std::exchange(m_areFacesInPicture, true)) share = 1;
  const Camera& camera = *Binder::RoomView->RoomCamera->MainCamera;
  const Character monster = m_settings->monster();
  const auto monsterView = Binder::RoomView->getCharacterViewForCharacter(monster);
  const auto bossView = Binder::RoomView->getCharacterViewForCharacter(boss);
  const Bounds bossModel = modelBoundsOf(boss);
  if (!monsterView || bossModel.empty()) return;
  // Both edges are relative to the point at which the camera looks.
  const float target = camera.toViewport(m_group->object().position()).x;
  float left = 0, right = 0;
  const auto include = [&](Vector3 place, float radius) {
    left = std::min(left, camera.toViewport(place - camera.right() * radius).x - target);
    right = std::max(right, camera.toViewport(place + camera.right() * radius).x - target);
  };
  const auto partOf = [](const CharacterView& view, float height) {
    return lerp(view.object().position(), view.top(), height);
  };
  const float face = bossModel.size().x * faceWidth / 2;
  include(partOf(*monsterView, chest), monster->Radius());
  include(partOf(*bossView, eyes) + bossView->object().forward() * bossModel.high.z, face);
  // A boss that charges a skill can lean far aside. The player must see its head, and the mark above it.
  if (GameLogic::Binder::SkillBreakSystem->canBeInterrupted(*boss))
    include(bossView->topOfMovingHead(), face);
  const float lowest = margin - left, highest = 1 - margin - right;
  const float wanted = lowest < highest ? std::clamp(0.5f, lowest, highest) : (lowest + highest) / 2;
  float& x = m_camera->screen.x;
  x = std::lerp(x, std::clamp(wanted, 0.5f - mostAside, 0.5f + mostAside), share);
  const float needed = m_farther * (right - left) / (1 - 2 * margin);
  m_farther = std::lerp(m_farther, std::clamp(needed, 1.f, farthest), share);
}

void BossFightFraming::turnToBoss(float share) {
  const Character boss = GameLogic::getFirstAliveBoss(), monster = m_settings->monster();
  if (!boss || !boss->PhysicsBody || !monster || !monster->PhysicsBody) return;
  const Vector3 way = boss->position() - monster->position();
  const float apart = std::hypot(way.x, way.z);
  if (apart < 0.1f) return;
  // Without `clearlyBeyond`, the camera could turn round constantly while the monster and the boss are side
  // by side.
  if (share >= 1 || way.z * m_looksNorth < -clearlyBeyond * apart) m_looksNorth = way.z < 0 ? -1.f : 1.f;
  const float ahead = std::max(way.z * m_looksNorth, 0.f) * m_looksNorth;
  const float straight = std::atan2(way.x, ahead) / degreesToRadians;
  const float size =
      std::max(sizeOf(monster) / normalMonsterScale, heightWithCrownOf(boss) / normalBossHeight);
  // While the boss is still far away, place the camera farther back, so that the whole squad is visible.
  const float room = std::lerp(1.f, wholeSquad, std::clamp(apart / sideBySideDistance / size - 1, 0.f, 1.f));
  const Vector3 here = m_settings->m_monsterFollowNode->position();
  // Move nearer or farther away gradually: the next of several bosses can be much smaller, or far away.
  m_distance = share < 1 ? std::lerp(m_distance, size * room, share) : size * room;
  const Vector3 low = m_usualOffset * m_distance,
                away = low * m_farther * lerp({1, 1, 1}, fromAbove, m_looksDown);
  const auto offsetFrom = [&](float shoulder, Vector3 offset) {
    const Quaternion turn = Quaternion::euler({0, straight + m_settings->m_rotationalOffset * shoulder, 0});
    return offsetBetweenHouses(turn * offset, here.x, -m_looksNorth);
  };
  const auto looksFrom = [&](float shoulder) {
    const Vector3 free = offsetFrom(shoulder, away);
    return normalised(Vector3{-free.x, 0, -free.z});
  };
  chooseShoulder(boss->PhysicsBody->object().forward(), way / apart, looksFrom(m_shoulder),
                 looksFrom(-m_shoulder), share);
  const Vector3 looks = looksFrom(m_beside);
  const Quaternion wanted = Quaternion::euler({0, std::atan2(looks.x, looks.z) / degreesToRadians, 0});
  m_way = slerp(m_way, wanted, std::min(share, 1.f));
  m_camera->offset = aboveTheStreet(m_way * away, here.x);
  const float riseForSize = std::clamp(sizeOf(monster) / normalMonsterScale - 1, 0.f, largestRiseForSize);
  // Look from where the camera would stand if it did not rise. Looking from its present place would make it
  // tremble: after a small rise nobody would be hidden any more, so it would sink again.
  const bool isHidden =
      riseForSize == 0 && share < 1 && isMonsterOrBossHidden(here + offsetFrom(m_beside, low));
  m_looksDown = std::lerp(m_looksDown, isHidden ? 1 : riseForSize, share < 1 ? share * riseRate : 1);
  // How quickly weights change. A dead boss must have lost its weight before its body disappears: the camera
  // would jump otherwise.
  constexpr float weightsPerSecond = 1.2f;
  // Give a distant boss less weight. Otherwise the monster would leave the picture.
  UpdateBossFightCameraTargets(boss, std::min(1.f, sideBySideDistance * size / apart),
                               share < 1 ? weightsPerSecond * float(clock().delta) : 1);
  if (share < 1) keepFacesInPicture(boss, share);
}
}  // namespace PlayerView
