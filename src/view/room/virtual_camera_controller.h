#pragma once
#include <vector>

#include "data/looks/screen_art.h"
#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera_rig.h"
#include "engine/picture/cameras/target_group.h"
#include "engine/system/token.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"
#include "view/events.h"
#include "view/room/camera_evo_handler.h"

namespace PlayerView {
// Chooses which camera shows the fight, aims it, and shakes it. The cameras of the street follow a point
// ahead of the active monster. The camera of boss fights shows the monster and the boss.
class VirtualCameraController : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;
  static constexpr int ACTIVE_CAMERA_PRIORITY = 50;

  struct StringIntValue {
    FreeText Id;
    float Radius = 0;
    WORDS(Id, Radius)
    FIELDS(Id, Radius)
  };

  // ---- When to change the camera because something hides the monster. Seconds are real time
  double m_occlusionCheckIntervalSec = 0.5;
  double m_minOccludedSecondsBeforeCameraChange = 1;
  double m_minSecondsBetweenCameraChanges = 5;
  float m_occlusionRadius = 0.5f;
  // ---- How the camera looks ahead of the monster, and shakes. The curves depend on the monster's tier
  Curve m_followLookAheadProjectionEvoCurve, m_shakeIntensityMultiplier;
  float m_followLookAheadSmoothing = 0.5f;
  // ---- Cameras of the street and of boss fights. A weight says how much a camera looks at a character
  float m_bossCamTargetWeightForBoss = 1, m_bossCamTargetWeightForPrimaryMonster = 1,
        m_bossCamTargetWeightForOtherMonsters = 0;
  // How far around a monster or boss the camera of boss fights shows, in metres. Monsters have a radius for
  // each tier, from 1 on.
  std::vector<float> m_monsterTargetRadiusByEvo;
  std::vector<StringIntValue> m_bossTargetRadiusById;
  float m_defaultBossTargetRadius = 3;
  double m_bossDeathCamDuration = 3;  // seconds for which the camera shows a fallen boss or squad
  // Despite their names, both are times: seconds in which the camera of boss fights turns to the fighters.
  double m_switchCharacterCameraRotationSpeed = 0.6, m_skillUseCameraRotationSpeed = 0.6;
  // Degrees between the direction from the monster to the boss and that in which the camera looks.
  float m_rotationalOffset = -40;
  float m_xRotation = 20;  // degrees by which the camera of boss fights looks down
  bool m_deathCamRotationMatchesBossFightCamera = true;

  Ref<VirtualCamera> m_mainVirtualCamera, m_transitionIn, m_transitionOut, m_bossDeathCamera,
      m_bossFightCamera;
  std::vector<Ref<VirtualCamera>> m_alternativeVirtualCameras;
  Ref<TargetGroup> m_bossFightTargetGroup;
  Ref<CameraRig> m_viewrigBrain;
  Ref<SceneObject> m_monsterFollowNode;

  // ---- The active camera, shakes, and field of view
  // Lets the main camera follow the active monster. Call it at the start of each run.
  void Initialise();
  void SetEvoCameraTarget(float evo, bool immediate);
  // Shows the fight between the active monster and the first living boss. Does nothing if no boss lives.
  void InitialiseBossFightTargets();
  // Turns the camera of boss fights to the active monster and the boss within so many seconds.
  void FrameActiveCharacter(double seconds);
  // Whether the camera shows a boss or a squad that has just fallen.
  bool isDeathCameraActive() const { return m_activeVirtualCamera == m_bossDeathCamera; }
  Ref<VirtualCamera> ActiveVirtualCamera() const { return m_activeVirtualCamera; }

  void ShakeCamera(float intensity, float seconds);  // starts a shake of this intensity that fades
  void EndCameraShake(float seconds);
  void PlayShakePreset(const data::CameraShakePreset&);
  Token PauseShake();  // the camera does not shake while the token lives

  void SetFov(float fov, double seconds);                  // nothing uses it yet
  bool IsAnimatingFov() const { return m_fov.running(); }  // nothing uses it yet

  // ---- Fields, callbacks and private functions
  FIELDS(m_occlusionCheckIntervalSec, m_minOccludedSecondsBeforeCameraChange,
         m_minSecondsBetweenCameraChanges, m_occlusionRadius, m_followLookAheadProjectionEvoCurve,
         m_shakeIntensityMultiplier, m_followLookAheadSmoothing, m_bossCamTargetWeightForBoss,
         m_bossCamTargetWeightForPrimaryMonster, m_bossCamTargetWeightForOtherMonsters,
         m_monsterTargetRadiusByEvo, m_bossTargetRadiusById, m_defaultBossTargetRadius,
         m_bossDeathCamDuration, m_switchCharacterCameraRotationSpeed, m_skillUseCameraRotationSpeed,
         m_rotationalOffset, m_xRotation, m_deathCamRotationMatchesBossFightCamera, m_mainVirtualCamera,
         m_transitionIn, m_transitionOut, m_bossDeathCamera, m_bossFightCamera, m_alternativeVirtualCameras,
         m_bossFightTargetGroup, m_viewrigBrain, m_monsterFollowNode)
  COMPONENT(VirtualCameraController)

 private:
  using Character = GameLogic::Fighter;
  struct Shaking {
    data::CameraShakePreset preset;
    float time = 0;
  };
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onActiveCharacterChanged(Character);
  void onRevived(Character);
  void onMonsterEntersOrLeaves(Character);
  void onTransitionInEnded();
  void onKilled(const GameLogic::Kill&);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);
  void onBossCameraMove();

  void SetActiveCamera(Ref<VirtualCamera>, int priority = ACTIVE_CAMERA_PRIORITY);
  void returnToStreet();  // lets the main camera follow the monster again
  void moveFollowPoint();
  // Switches to another camera when objects hide the monster for some time, and later back to the main
  // camera.
  void switchCameraIfOccluded();
  bool IsOccluded(const VirtualCamera&) const;

  // ---- Defined in boss_fight_camera.cpp
  float TargetRadiusForEvoLevel(int level) const;
  float TargetRadiusForBossId(std::string_view id) const;
  float lookAtWeightOf(const GameLogic::CharacterInstance&) const;
  std::vector<TargetGroup::Member> GetBossFightLookAtTargets() const;
  void UpdateBossFightCameraTargets();
  bool CheckAreAllMonstersDead() const;
  void showBossFight();  // cuts to the camera of boss fights; a boss must live
  Routine<> BossFightCharacterKilledCameraMoveRoutine(Character killed);
  Routine<> showFallen(Vector3 place);

  // ---- Camera shakes, and the data of all cameras
  void updateShakes();
  float shakeStrength() const;

  std::vector<Ref<VirtualCamera>> m_allCameras;  // the cameras that follow the monster outside boss fights
  std::vector<Ref<VirtualCamera>> m_allShaking;
  std::vector<Ref<CameraEvoHandler>> m_allCameraEvoHandler;
  Ref<VirtualCamera> m_activeVirtualCamera;
  Character m_activeMonster;
  Vector3 m_lookAhead;
  float m_followLookAtProjection = 0;
  Tween m_turning;              // turns the camera of boss fights
  RoutineHandle m_showsFallen;  // runs showFallen()
  double m_lastOcclusionCheck = -1e9, m_lastCameraChange = -1e9, m_lastOccluded = -1e9;
  bool m_isOccluded = false, m_occlusionCheckEnabled = true;
  bool m_isInBossFight = false;
  bool m_isPanelOpen = false;  // whether a panel covers the lower half of the fight
  std::vector<Shaking> m_shakes;
  float m_activeShakeIntensityMultiplier = 1;
  Switch m_shakePauses;
  Tween m_fov;
};
}  // namespace PlayerView
