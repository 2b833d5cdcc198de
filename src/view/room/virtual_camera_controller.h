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
class BossFightFraming;

// Chooses which camera shows the fight, aims those of the street at the monster, and shakes them all. In a
// boss fight, BossFightFraming and BossFightEnding aim the camera.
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
  // How the camera shows one boss, compared with others.
  struct BossShot {
    FreeText Id;
    float Steeper = 0;  // degrees by which the camera looks down more steeply
    float Aside = 0;    // degrees by which the camera looks farther to the east
    float Larger = 1;   // factor for the size of everybody in the picture
    WORDS(Id)
    FIELDS(Id, Steeper, Aside, Larger)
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
  // How far around a monster or boss the camera of boss fights shows, in metres for one of size 1.
  std::vector<float> m_monsterTargetRadiusByEvo;
  std::vector<StringIntValue> m_bossTargetRadiusById;
  float m_defaultBossTargetRadius = 3;
  std::vector<BossShot> m_bossShots;
  // Length of the scene after a boss's defeat, in seconds: the boss falls, and the squad cheers in front of
  // it.
  double m_bossDeathCamDuration = 3;
  // Despite their names, both are times: seconds in which the camera of boss fights follows the fighters.
  double m_switchCharacterCameraRotationSpeed = 0.6, m_skillUseCameraRotationSpeed = 0.6;
  // In a boss fight: degrees between the street and the direction in which the camera looks.
  float m_rotationalOffset = -40;
  // Outside boss fights: degrees between the street and the line from the monster to the camera.
  float m_angleToStreet = 24;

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
  // Chooses what the boss fight's camera shows, and switches to this camera. Does nothing without a living
  // boss.
  void InitialiseBossFightTargets();
  // Between these two calls, the camera shows how a boss fight has ended. BossFightEnding aims it. The second
  // one cuts back to the street, and does nothing if another camera is active by now.
  void startDeathCamera() { SetActiveCamera(m_bossDeathCamera); }
  void stopDeathCamera();
  bool isDeathCameraActive() const { return m_activeVirtualCamera == m_bossDeathCamera; }
  GameLogic::Fighter monster() const { return m_activeMonster; }  // the monster that the cameras follow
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
         m_monsterTargetRadiusByEvo, m_bossTargetRadiusById, m_defaultBossTargetRadius, m_bossShots,
         m_bossDeathCamDuration, m_switchCharacterCameraRotationSpeed, m_skillUseCameraRotationSpeed,
         m_rotationalOffset, m_angleToStreet, m_mainVirtualCamera, m_transitionIn, m_transitionOut,
         m_bossDeathCamera, m_bossFightCamera, m_alternativeVirtualCameras, m_bossFightTargetGroup,
         m_viewrigBrain, m_monsterFollowNode)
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

  void SetActiveCamera(Ref<VirtualCamera>, int priority = ACTIVE_CAMERA_PRIORITY);
  void moveFollowPoint();
  float chooseCameraHeading(float secondsSinceLastCall);
  void updateCameraSide();
  float wantedHeading() const;
  // Both change `m_end`, which 0 and 180 can be. The first one moves the camera at once.
  void placeCameraAt(float end);
  void flyTo(float end, float side, float speed);
  // Switches to another camera when objects hide the monster for some time, and later back to the main
  // camera.
  void switchCameraIfOccluded();
  bool IsOccluded(const VirtualCamera&) const;

  // ---- Boss fights, camera shakes, and the data of all cameras
  void cutTo(Ref<VirtualCamera>);

  void updateShakes();
  float shakeStrength() const;

  std::vector<Ref<VirtualCamera>> m_allCameras;  // the cameras that follow the monster outside boss fights
  std::vector<Ref<VirtualCamera>> m_allShaking;
  std::vector<Ref<CameraEvoHandler>> m_allCameraEvoHandler;
  Ref<VirtualCamera> m_activeVirtualCamera;
  Ref<BossFightFraming> m_bossFight;
  Character m_activeMonster;
  Vector3 m_lookAhead;
  float m_followLookAtProjection = 0;
  float m_wayLeads = 1;   // where the monster has lately been heading, on average: 1 is north, -1 is south
  float m_looksEast = 0;  // where the monster has lately been looking, on average: 1 is east, -1 is west
  // Where the camera stands or, while it flies round the monster, where it will arrive.
  float m_end = 0;      // 0: north of the monster; 180: south of it
  float m_side = -1;    // 1: in the eastern half of the street; -1: in the western half
  float m_heading = 0;  // the direction from the monster to the camera, in degrees: 0 is north, 90 east
  Tween m_flight;       // changes `m_heading` while the camera flies round the monster
  // How far the main camera may stand from the street's middle, in metres, while it does not fly round the
  // monster.
  float m_usualWidest = 0;
  double m_cameRound = -1e9;  // when the camera last moved to the monster's other side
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
