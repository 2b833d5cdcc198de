#include "view/room/boss_fight_framing.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
void BossFightFraming::created() {
  m_settings = object().findHere<VirtualCameraController>();
  m_camera = m_settings->m_bossFightCamera;
  m_group = m_settings->m_bossFightTargetGroup;
  m_usualRotation = m_camera->object().rotation();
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
    members.push_back({view->object(), lookAtWeightOf(*character), radius * views.drawnSizeOf(character)});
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
    if (wanted != targets.end()) member.radius = wanted->radius;  // a new leader is drawn larger
    member.weight += std::clamp(weight - member.weight, -mostChange, mostChange);
  }
}

void BossFightFraming::begin() {
  m_group->members = GetBossFightLookAtTargets();
  m_camera->object().setRotation(Quaternion::euler({0, m_settings->m_rotationalOffset, 0}) * m_usualRotation);
  m_camera->jumpInNextMove();
  FrameActiveCharacter(m_settings->m_skillUseCameraRotationSpeed);
}

void BossFightFraming::followFighters() {
  // A dead boss must have lost its weight before its body disappears: the camera would jump otherwise.
  constexpr float weightsPerSecond = 1.2f;
  UpdateBossFightCameraTargets(weightsPerSecond * float(clock().delta));
}

void BossFightFraming::FrameActiveCharacter(double seconds) { m_camera->followTime = float(seconds); }
}  // namespace PlayerView
