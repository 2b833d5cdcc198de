#pragma once
#include "engine/picture/cameras/camera.h"
#include "engine/picture/light/mood_lighting_handler.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/characters/fighter.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "view/events.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
// The camera of the fight, with the controller that aims it, the light of the city, and camera shakes.
class RoomCamera : public Component {
 public:
  Ref<Camera> MainCamera;
  Ref<PlayerView::VirtualCameraController> VirtualCameraController;
  Ref<MoodLightingHandler> Light;
  Ref<SceneObject> Clouds;
  Ref<SceneObject> WeatherTransform;  // rain and snow fall around this object
  data::CameraShakePreset m_attackCameraShake, m_critCameraShake, m_skillDamageCameraShake;
  // If true, boss fights keep the light, sky and fog of the district.
  bool m_useDistrictMoodsInBossFights = true;
  // Seconds in which the light changes to the mood of a boss, and back after the fight.
  double m_introMoodTransitionBossFightDuration = 1, m_winMoodTransitionBossFightDuration = 1;
  Vector3 Offset;  // vector from the target to the camera, for the classes in camera_modes.h

  // Shakes the camera. Does nothing while a menu is open.
  void shakeCamera(float intensity, float decaySeconds);
  // Despite its name, adapts the camera's distance to the monster's evolution; in a boss fight, to the most
  // evolved character.
  void refreshDefaultOrientation(bool immediate);

  // A mood is the light, sky and fog.
  static constexpr const char *frenzyMood = "Mood_Frenzy_1", *superFrenzyMood = "Mood_Frenzy_Boss_1";
  const std::string& CurrentMood() const { return m_moodStack.back(); }
  void ApplyMood(const std::string& moodId);  // replaces the current light, sky and fog at once
  void PushMood(const std::string& moodId);
  void PopMood();
  // Changes the light, sky and fog gradually to those of this mood, which replaces the current one.
  RoutineHandle TransitionToMood(const std::string& moodId, double seconds);
  RoutineHandle PushMoodTransition(const std::string& moodId, double seconds);
  RoutineHandle PopMoodTransition(double seconds);
  // Moves the fog farther away, the more evolved the monster is.
  void UpdateFogForEvo(float evo) { Light->evolution = evo; }
  // Changes the light, sky and fog gradually to those of this boss's fight, unless
  // m_useDistrictMoodsInBossFights is true.
  RoutineHandle PushBossMoodTransition(const std::string& bossId);
  RoutineHandle PopBossMoodTransition();
  // Returns the id of the light, sky and weather in which the player fights against this boss.
  static std::string moodOfBoss(const std::string& bossId);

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
  void shakeIfSlam(const GameLogic::SkillExecutionStats&);
  void onSkillExecuted(const GameLogic::SkillExecutionStats&);
  void endShakeIfTimeStops(float timescale);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void adaptToMonsterSize(Character);
  void onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);

  std::vector<std::string> m_moodStack;  // ids of moods (light, sky and fog); the last one is visible
  bool m_isMenuOpen = false;
};
}  // namespace PlayerView
