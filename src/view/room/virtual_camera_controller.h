#pragma once
#include <vector>

#include "data/looks/screen_art.h"
#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera_rig.h"
#include "engine/picture/cameras/target_group.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/events.h"
#include "view/room/camera_evo_handler.h"

namespace PlayerView {
// Decides where the camera of the fight looks: at the monster's face, a little ahead of it; past what hides
// it; in a boss fight at both who fight, and at the end at who has fallen.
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

  // ---- occlusion. These seconds run on while the game is slow or stands still
  double m_occlusionCheckIntervalSec = 0.5;
  double m_minOccludedSecondsBeforeCameraChange = 1;
  double m_minSecondsBetweenCameraChanges = 5;
  float m_occlusionRadius = 0.5f;
  // ---- by evolution
  Curve m_followLookAheadProjectionEvoCurve, m_shakeIntensityMultiplier;
  float m_followLookAheadSmoothing = 0.5f;
  // ---- who counts how much in a boss fight, and how much room he needs
  float m_bossCamTargetWeightForBoss = 1, m_bossCamTargetWeightForPrimaryMonster = 1,
        m_bossCamTargetWeightForOtherMonsters = 0;
  std::vector<float> m_monsterTargetRadiusByEvo;
  std::vector<StringIntValue> m_bossTargetRadiusById;
  float m_defaultBossTargetRadius = 3;
  double m_bossDeathCamDuration = 3;
  double m_switchCharacterCameraRotationSpeed = 0.6, m_skillUseCameraRotationSpeed = 0.6;  // seconds
  float m_rotationalOffset = -40;  // degrees beside the way from the monster to the boss

  Ref<VirtualCamera> m_mainVirtualCamera, m_transitionIn, m_transitionOut, m_bossDeathCamera,
      m_bossFightCamera;
  std::vector<Ref<VirtualCamera>> m_alternativeVirtualCameras;
  Ref<TargetGroup> m_bossFightTargetGroup;
  Ref<CameraRig> m_viewrigBrain;
  Ref<SceneObject> m_monsterFollowNode;

  void Initialise();  // at the beginning of each run
  void SetEvoCameraTarget(float evo, bool immediate);
  void InitialiseBossFightTargets();  // once the boss is there
  bool isDeathCameraActive() const { return m_deathCam.running(); }
  void stopDeathCamera();                     // the picture cuts to the street, or to a scene that begins now
  void FrameActiveCharacter(double seconds);  // until the camera has turned to who fights now
  Ref<VirtualCamera> ActiveVirtualCamera() const { return m_activeVirtualCamera; }

  void ShakeCamera(float intensity, float seconds);  // fades from there
  void EndCameraShake(float seconds);
  void PlayShakePreset(const data::CameraShakePreset&);
  Token PauseShake();  // as long as somebody holds it

  void SetFov(float fov, double seconds);
  bool IsAnimatingFov() const { return m_fov.running(); }

  FIELDS(m_occlusionCheckIntervalSec, m_minOccludedSecondsBeforeCameraChange,
         m_minSecondsBetweenCameraChanges, m_occlusionRadius, m_followLookAheadProjectionEvoCurve,
         m_shakeIntensityMultiplier, m_followLookAheadSmoothing, m_bossCamTargetWeightForBoss,
         m_bossCamTargetWeightForPrimaryMonster, m_bossCamTargetWeightForOtherMonsters,
         m_monsterTargetRadiusByEvo, m_bossTargetRadiusById, m_defaultBossTargetRadius,
         m_bossDeathCamDuration, m_switchCharacterCameraRotationSpeed, m_skillUseCameraRotationSpeed,
         m_rotationalOffset, m_mainVirtualCamera, m_transitionIn, m_transitionOut, m_bossDeathCamera,
         m_bossFightCamera, m_alternativeVirtualCameras, m_bossFightTargetGroup, m_viewrigBrain,
         m_monsterFollowNode)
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
  void onTransitionStarted(Character);
  void onTransitionInEnded();
  void onKilled(const GameLogic::Kill&);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);

  void SetActiveCamera(Ref<VirtualCamera>, int priority = ACTIVE_CAMERA_PRIORITY);
  void followMonster();
  float betterSide(float seconds);
  void comeRound();
  void lookPastOccluders();
  bool IsOccluded(const VirtualCamera&) const;

  // ---- boss fights
  std::vector<TargetGroup::Member> GetBossFightLookAtTargets() const;
  void UpdateBossFightCameraTargets();
  float profileCostOf(const GameLogic::CharacterInstance&) const;
  float TargetRadiusForEvoLevel(int level) const;
  float TargetRadiusForBossId(std::string_view id) const;
  void turnToBoss(float share);  // of the way there
  void chooseShoulder(Vector3 bossLooks, float straight, float share);
  bool isOneHidden(Vector3 eye) const;
  bool monsterLeavesPicture() const;  // or goes behind the buttons
  void lookAtFallen(Vector3 heart, Vector3 offset);
  void showWinner(const GameLogic::CharacterInstance& boss, Vector3 toy);
  Routine<> glanceAt(Character boss);
  Routine<> showTrophy(Character boss);
  void backToStreet();
  void cutTo(Ref<VirtualCamera>);

  void shake();
  float shakeStrength() const;

  std::vector<Ref<VirtualCamera>> m_allCameras;  // those that follow the monster
  std::vector<Ref<VirtualCamera>> m_allShaking;
  std::vector<Ref<CameraEvoHandler>> m_allCameraEvoHandler;
  Ref<VirtualCamera> m_activeVirtualCamera;
  Ref<SceneObject> m_fallen;  // where the last one of a boss fight lies
  Character m_activeMonster;
  Vector3 m_lookAhead;
  float m_followLookAtProjection = 0;
  float m_wayLeads = 1;  // north, for some seconds; -1 is south
  float m_heading = 0;   // degrees round the monster; 0 is north of it
  float m_side = 0;      // where it goes on its way round, 0 or 180
  double m_cameRound = -1e9;
  double m_lastOcclusionCheck = -1e9, m_lastCameraChange = -1e9, m_lastOccluded = -1e9;
  bool m_isOccluded = false, m_occlusionCheckEnabled = true;
  bool m_isInBossFight = false;
  double m_turnsFor = 1;      // seconds
  Quaternion m_bossFightWay;  // from the monster to the boss, and beside it
  float m_looksNorth = 1;     // 1: in a boss fight the camera looks north along the street; -1: south
  float m_looksDown = 0;      // 1: as far as it does
  float m_missesFace = 0;     // how much more of the boss's face the other shoulder has shown lately
  float m_shoulder = 1, m_beside = 1;  // -1: the other shoulder; and where it is on the way there
  Vector3 m_bossFightOffset;           // as authored
  std::vector<Shaking> m_shakes;
  float m_activeShakeIntensityMultiplier = 1;
  Switch m_shakePauses;
  Tween m_fov;
  RoutineHandle m_deathCam;
};
}  // namespace PlayerView
