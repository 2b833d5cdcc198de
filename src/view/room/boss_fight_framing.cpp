#include "view/room/boss_fight_framing.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/scene/scene.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/room/camera_evo_handler.h"
#include "view/room/room_view.h"

namespace PlayerView {
void BossFightFraming::created() {
  m_settings = object().findHere<VirtualCameraController>();
  m_camera = m_settings->m_bossFightCamera;
  m_group = m_settings->m_bossFightTargetGroup;
  m_usualRotation = m_camera->object().rotation();
  m_usualFill = m_camera->frameFill;
  m_usualHeightOnScreen = m_camera->screen.y;
}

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
  const auto& views = *Binder::RoomView->CharacterViewManager;
  const auto add = [&](Character character, float radius) {
    const auto view = views.getCharacterViewForCharacter(character);
    if (!view) return;
    members.push_back({view->object(), lookAtWeightOf(*character), radius * character->Size()});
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
// Characters that the camera should no longer show, such as a dead boss, lose their weight.
void BossFightFraming::UpdateBossFightCameraTargets(float mostChange) {
  const auto targets = GetBossFightLookAtTargets();
  auto& members = m_group->members;
  for (auto& next : targets) {
    if (std::ranges::count(members, next.target, &TargetGroup::Member::target) == 0)
      members.push_back({next.target, 0, next.radius});
  }
  for (auto& member : members) {
    const auto wanted = std::ranges::find(targets, member.target, &TargetGroup::Member::target);
    const float weight = wanted == targets.end() ? 0 : wanted->weight;
    member.weight += std::clamp(weight - member.weight, -mostChange, mostChange);
  }
}

// Brings `m_leaderIsRight` nearer to where the leader stands. Some skills carry the boss or the leader to the
// other side.
void BossFightFraming::followSideOfLeader(float secondsSinceLastCall) {
  constexpr float crossesInSeconds = 1.5f;
  const auto leader = GameLogic::activeMonster(), boss = GameLogic::getFirstAliveBoss();
  if (!leader || !boss) return;
  const float side = leader->position().x < boss->position().x ? 1.f : -1.f;  // the camera looks north
  const float most = 2 * secondsSinceLastCall / crossesInSeconds;
  m_leaderIsRight += std::clamp(side - m_leaderIsRight, -most, most);
}

// Turns the camera as this boss needs it, and lets it swing slowly to both sides of that angle. While the
// boss charges a skill, the camera sinks and looks up at it. On tall phones, it also comes nearer.
void BossFightFraming::aim(float secondsSinceLastCall) {
  constexpr float sinks = 6, sinksInSeconds = 0.7f;  // `sinks` is in degrees
  constexpr float comesNearer = 0.05f;               // how much larger everybody then is on a tall phone
  constexpr float swings = 5, swingSeconds = 14;     // `swings` is in degrees, to each side
  const float sunk = secondsSinceLastCall / sinksInSeconds;
  m_lowered =
      std::clamp(m_lowered + (GameLogic::Binder::SkillBreakSystem->activeCharge() ? sunk : -sunk), 0.f, 1.f);
  m_seconds += secondsSinceLastCall;
  followSideOfLeader(secondsSinceLastCall);
  const float charge = Easing::Smoothstep(m_lowered);
  const float swung = swings * std::sin(2 * std::numbers::pi_v<float> * m_seconds / swingSeconds);
  // On a wide screen, such as a tablet's, a boss that filled the same share of the width would be too tall.
  constexpr float slim =
      0.6f;  // width of the widest screen whose width can be filled, as a share of its height
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float wide = std::max(1.f, aspect / slim);
  // On a tall phone, the fighters would be small. The camera stands behind the leader's shoulder there, so
  // that the two need less of the width, and comes nearer. It also shows them higher up, or there would be
  // much empty sky over the boss.
  constexpr float behindLeader = 5;                             // in degrees; with more, roofs are in the way
  constexpr float nearerOnTallPhone = 0.1f, higherUp = 0.075f;  // `higherUp`: share of the screen's height
  const float tall = tallnessOfScreen();
  constexpr float most = 16;  // in degrees; farther aside, the camera would stand among the houses
  const float aside = std::clamp(m_shot.Aside + behindLeader * tall * m_leaderIsRight, -most, most) + swung;
  const float steeper = m_shot.Steeper - sinks * charge;
  m_camera->frameFill =
      m_usualFill * m_shot.Larger / wide * (1 + (nearerOnTallPhone + comesNearer * charge) * tall);
  // Space beside the leader, as a share of the screen's width. From tier 4 on, monsters have long horns and
  // tails.
  const auto leader = GameLogic::activeMonster();
  const float spaceForTail = leader && leader->EvoLevel() >= 4 ? 0.05f : 0.02f;
  m_camera->screen.y = m_usualHeightOnScreen - higherUp * tall;
  m_camera->screen.x = 0.5f - spaceForTail * m_leaderIsRight * (1 - charge);
  m_camera->object().setRotation(Quaternion::euler({0, m_settings->m_rotationalOffset + aside, 0}) *
                                 m_usualRotation * Quaternion::euler({steeper, 0, 0}));
}

void BossFightFraming::begin() {
  m_group->members = GetBossFightLookAtTargets();
  const auto& shots = m_settings->m_bossShots;
  const auto run = GameLogic::activeRun();
  const auto shot = std::ranges::find_if(shots, [&](auto& boss) { return run && boss.Id == run->BossId; });
  m_shot = shot == shots.end() ? VirtualCameraController::BossShot() : *shot;
  m_lowered = m_seconds = 0;
  m_leaderIsRight = 1;
  aim(0);
  m_camera->jumpInNextMove();
  FrameActiveCharacter(m_settings->m_skillUseCameraRotationSpeed);
}

void BossFightFraming::followFighters() {
  // A dead boss must have lost its weight before its body disappears: the camera would jump otherwise.
  constexpr float weightsPerSecond = 1.2f;
  UpdateBossFightCameraTargets(weightsPerSecond * float(clock().delta));
  aim(float(clock().delta));
}

void BossFightFraming::FrameActiveCharacter(double seconds) { m_camera->followTime = float(seconds); }
}  // namespace PlayerView
