#pragma once
#include "engine/picture/cameras/camera.h"
#include "engine/picture/light/lighting.h"
#include "logic/characters/fighter.h"
#include "logic/events/collection_events.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/skill_events.h"
#include "view/events.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
// The eye of the fight with all that belongs to it: who decides where it looks, the light in which it sees
// the city, and what shakes it.
class RoomCamera : public Component {
 public:
  Ref<Camera> MainCamera;
  Ref<PlayerView::VirtualCameraController> VirtualCameraController;
  Ref<Lighting> Light;
  Ref<SceneObject> Clouds;
  Ref<SceneObject> WeatherTransform;  // rain and snow fall round it
  data::CameraShakePreset m_attackCameraShake, m_critCameraShake, m_skillDamageCameraShake;
  bool m_useDistrictMoodsInBossFights = true;  // a boss brings no light of his own
  double m_introMoodTransitionBossFightDuration = 1, m_winMoodTransitionBossFightDuration = 1;  // seconds
  Vector3 Offset;  // from whom it follows, for cameras with a way of their own

  void shakeCamera(float intensity, float decaySeconds);  // not behind an open menu
  // As near as the monster's evolution asks for; in a boss fight the largest one there counts.
  void refreshDefaultOrientation(bool immediate);

  // ---- the light. What happens lays its own over that of the district, and takes it away again
  const std::string& CurrentMood() const { return m_moodStack.back(); }
  void ApplyMood(const std::string& moodId);  // in place of the current one
  void PushMood(const std::string& moodId);
  void PopMood();
  RoutineHandle TransitionToMood(const std::string& moodId, double seconds);  // in place of the current one
  RoutineHandle PushMoodTransition(const std::string& moodId, double seconds);
  RoutineHandle PopMoodTransition(double seconds);
  void UpdateFogForEvo(float evo) { Light->evolution = evo; }  // a large monster sees farther
  // Only if bosses bring a light of their own.
  RoutineHandle PushBossMoodTransition(const std::string& bossId);
  RoutineHandle PopBossMoodTransition();

  FIELDS(MainCamera, VirtualCameraController, Light, Clouds, WeatherTransform, m_attackCameraShake,
         m_critCameraShake, m_skillDamageCameraShake, m_useDistrictMoodsInBossFights,
         m_introMoodTransitionBossFightDuration, m_winMoodTransitionBossFightDuration, Offset)
  COMPONENT(RoomCamera)

 private:
  using Character = GameLogic::Fighter;
  void enabled() override;
  void update() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onAnimationEvent(AnimationEventIdentifier);
  void onStepped(Character);
  void onSkillBuildupCompleted(const GameLogic::SkillUse&);
  void onSkillExecuted(const GameLogic::SkillUse&);
  void onTimescaleChange(float scale);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onActiveCharacterSwitched(Character);
  void onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);

  std::vector<std::string> m_moodStack;  // the last one is seen
  bool m_isMenuOpen = false;
};
}  // namespace PlayerView
