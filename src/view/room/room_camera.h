#pragma once
#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/target_group.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/picture/light/surroundings.h"
#include "engine/scene/curve.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/events.h"

namespace PlayerView {
// The eye of the fight. It follows the monster that fights now, a little ahead of where it looks; in a boss
// fight it frames both. Sky and light are its own, too: each district has its time of day.
class RoomCamera : public Component {
 public:
  static constexpr Late lateness = Late::Aims;

  Ref<Camera> MainCamera;
  Ref<SceneObject> FollowNode;
  Ref<VirtualCamera> MainVirtualCamera, BossFightCamera;
  Ref<TargetGroup> BossFightTargetGroup;
  Ref<Surroundings> Light;
  Ref<SceneObject> Clouds;
  Curve followLookAheadProjection;  // by the monster's tier: how far ahead
  Curve distance;                   // and how far away; 1 is as the camera was authored
  float followLookAheadSmoothing = 0.5f;

  void shakeCamera(float intensity, float decaySeconds);
  void frameBossFight();  // both who fight, until he has fallen
  // The light of a district, or of what happens in it. Without time it is there at once.
  void showDistrictMood(const std::string& moodId, double seconds);

  FIELDS(MainCamera, FollowNode, MainVirtualCamera, BossFightCamera, BossFightTargetGroup, Light, Clouds,
         followLookAheadProjection, distance, followLookAheadSmoothing)
  COMPONENT(RoomCamera)

 private:
  using Character = GameLogic::Fighter;
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onAnimationEvent(AnimationEventIdentifier);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onRoomCompleted(Ref<GameLogic::Room>);
  Routine<> leaveBossFight();             // when everybody has seen who won
  void turnBossFightCamera(float share);  // of the way to where it sees both

  Vector3 m_offset, m_bossFightOffset;  // as authored; the second for a boss of size 1 in the north
  Vector3 m_lookAhead;
  Quaternion m_bossFightWay;  // from the monster to the boss
  GameLogic::Fighter m_followed;
  bool m_isLit = false;
  Tween m_shake;
  RoutineHandle m_leaving;
};
}  // namespace PlayerView
