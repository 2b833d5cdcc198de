// The part of VirtualCameraController that shows boss fights, and how they end.
#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
// ---- Characters in the picture

float VirtualCameraController::TargetRadiusForEvoLevel(int level) const {
  return m_monsterTargetRadiusByEvo.at(size_t(std::max(level, 1)) - 1);
}

float VirtualCameraController::TargetRadiusForBossId(std::string_view id) const {
  const auto found = std::ranges::find_if(m_bossTargetRadiusById, [id](auto& boss) { return boss.Id == id; });
  return found == m_bossTargetRadiusById.end() ? m_defaultBossTargetRadius : found->Radius;
}

float VirtualCameraController::lookAtWeightOf(const GameLogic::CharacterInstance& one) const {
  if (one.IsDead) return 0;
  if (!one.IsPlayerCharacter) return m_bossCamTargetWeightForBoss;
  return one.IsPrimaryPlayerCharacter() ? m_bossCamTargetWeightForPrimaryMonster
                                        : m_bossCamTargetWeightForOtherMonsters;
}

std::vector<TargetGroup::Member> VirtualCameraController::GetBossFightLookAtTargets() const {
  std::vector<TargetGroup::Member> members;
  const auto add = [&](Character one, float radius) {
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(one))
      members.push_back({view->object(), lookAtWeightOf(*one), radius});
  };
  for (auto& member : GameLogic::player().squad.CharacterInstances)
    add(member, TargetRadiusForEvoLevel(member->EvoLevel()));
  if (const auto boss = GameLogic::getFirstAliveBoss())
    add(boss, boss->IsCityBoss ? TargetRadiusForEvoLevel(boss->EvoLevel())
                               : TargetRadiusForBossId(boss->Character->Id));
  return members;
}

void VirtualCameraController::UpdateBossFightCameraTargets() {
  for (auto& member : m_bossFightTargetGroup->members) {
    const auto view = member.target ? member.target->findHere<CharacterView>() : Ref<CharacterView>();
    if (view && view->Character) member.weight = lookAtWeightOf(*view->Character);
  }
}

void VirtualCameraController::InitialiseBossFightTargets() {
  if (!GameLogic::getFirstAliveBoss()) return;
  stopRoutines();
  m_isInBossFight = true;
  showBossFight();
}

void VirtualCameraController::showBossFight() {
  m_bossFightTargetGroup->members = GetBossFightLookAtTargets();
  FrameActiveCharacter(0);
  m_bossFightCamera->jumpInNextMove();
  SetActiveCamera(m_bossFightCamera);
}

// ---- Direction of the camera

void VirtualCameraController::FrameActiveCharacter(double seconds) {
  const auto monster = GameLogic::activeMonster(), boss = GameLogic::getFirstAliveBoss();
  if (!monster || !boss) return;
  const Vector3 way = GameLogic::groundDirection(monster->position(), boss->position());
  const float yaw = std::atan2(way.x, way.z) / degreesToRadians;
  const Quaternion rotation = Quaternion::euler({m_xRotation, yaw + m_rotationalOffset, 0});
  SceneObject& camera = m_bossFightCamera->object();
  m_turning.kill();
  if (seconds <= 0)
    camera.setRotation(rotation);
  else
    m_turning =
        Sequence().then(turnTo(camera, rotation, seconds, Easing::Function::SMOOTHSTEP)).start(camera);
  // `heading` is the direction from the fallen character to the camera, not the one in which the camera
  // looks.
  if (m_deathCamRotationMatchesBossFightCamera) m_bossDeathCamera->heading = yaw + 180;
}

// ---- Deaths

bool VirtualCameraController::CheckAreAllMonstersDead() const {
  return std::ranges::all_of(GameLogic::player().squad.CharacterInstances,
                             [](auto& member) { return member->IsDead; });
}

// Turns the camera to the next monster. If a boss or the last monster of the squad has fallen, shows the
// place instead.
Routine<> VirtualCameraController::BossFightCharacterKilledCameraMoveRoutine(Character killed) {
  const bool isBoss = killed->IsBoss, isMember = killed->IsPersistent;
  const Vector3 place = killed->position();
  UpdateBossFightCameraTargets();
  co_await nextFrame();
  const bool isSquadDead = CheckAreAllMonstersDead();
  if (isBoss || (isMember && isSquadDead))
    start(m_showsFallen, showFallen(place));
  else if (!isSquadDead && !GameLogic::player().squad.BerserkActive)
    FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

// Shows the place where a boss or the squad has fallen. After `m_bossDeathCamDuration` seconds, returns to
// the street. If the squad still fights against another part of a split boss, returns to that fight instead:
// the camera of the street would stand inside the boss.
Routine<> VirtualCameraController::showFallen(Vector3 place) {
  const Ref<SceneObject> fallen = object().addChild("Fallen");
  const Token thenForgotten([fallen] {
    if (fallen) fallen->destroy();
  });
  fallen->setPosition(place);
  m_bossDeathCamera->follow = m_bossDeathCamera->lookAt = fallen;
  SetActiveCamera(m_bossDeathCamera);
  co_await seconds(m_bossDeathCamDuration);
  if (CheckAreAllMonstersDead() || !GameLogic::getFirstAliveBoss()) {
    returnToStreet();
  } else {
    m_viewrigBrain->cutToLiveCamera();
    showBossFight();
  }
}
}  // namespace PlayerView
