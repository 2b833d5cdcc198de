#pragma once
#include "engine/motion/model.h"
#include "engine/motion/tween.h"
#include "engine/picture/particles/effect.h"
#include "engine/picture/trail.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"
#include "view/characters/character_animation.h"
#include "view/extras/lights.h"

namespace PlayerView {
// Shows one character. In a fight, the view follows the character's physics body, which the game logic moves.
class CharacterView : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;

  data::CharacterPrefab CharacterPrefab{};
  GameLogic::Fighter Character;  // null if a menu shows the model
  Ref<CharacterAnimation> Animation;
  Ref<PlayerView::DropLight> DropLight;  // light on the ground below the character; only pets have one
  Ref<Trail> CharacterTrail;  // trail behind the character while a skill moves it; no character has one yet
  bool IsMenuView = false, IsVisible = true;
  int TierInMenu = 0;    // tier of evolution that the model shows in a menu
  float Silhouette = 0;  // how much of the model is only a dark outline with golden edges, from 0 to 1
  // How much a boss strains to charge a skill, from 0 to 1: it swells, trembles, and its edges shine.
  float Strain = 0;
  // Set this to hide the character, for example in a cutscene. `IsVisible` tells whether the model is drawn.
  bool IsHidden = false;

  // Finds the model, the crown and other parts. Call it once, when the object is complete.
  void postAwake(data::CharacterPrefab);
  void initialize(GameLogic::Fighter, bool isMenuView);
  void cleanUpForReuse();

  void setVisibility(bool);
  // Changes the size of a monster or boss; 1 is the model's own size. For a pet, changes the height at which
  // it flies.
  void scale(float target, float seconds);
  void finishScaling() { m_scaling.complete(); }
  float size() const { return object().local().scale.x; }
  float heightAt(float size) const { return m_height * size; }  // of the top of the head, in metres
  float speed() const { return m_speed; }       // how fast the body moves on the ground, in metres a second
  bool isHopping() const { return m_hop > 0; }  // whether the character hops now, because it turns fast
  // Returns the position of the top of the character's head while it stands upright.
  Vector3 top() const;
  // Returns the top of the head in the present pose, for example while the character leans forward. Ears and
  // horns count.
  Vector3 topOfMovingHead();
  // Returns where the character's health bar belongs: above the head, and above a crown if the character
  // wears one.
  Vector3 placeOfBar() const;
  bool blocksView(Vector3 eye, Vector3 place);  // whether the character stands between these two points
  void repaint(const Material&);                // changes the colours until the view returns to the pool
  void flash();                                 // brightens the model for a moment, after a hit
  void playCheer();                             // lets the character cheer and look into the camera

  // The functions from leap() to shrinkAway() are defined in character_moves.cpp, not in character_view.cpp.
  void leap(float seconds, float height);
  // Lets the character hop this many metres away from the attacker, and back to its place.
  void playHopBackAndReturn(Vector3 attacker, float metres);
  // Squashes the body by this share of its height, and lets it spring back. Below 0: stretches it first.
  void squash(float share);
  // Throws the character about this many metres away from the attacker, or less far if a wall is in the way.
  // Returns whether it flies towards the camera. If `mayFlyToCamera` is false, it flies past the camera.
  bool throwBackwards(Vector3 attacker, float metres, bool mayFlyToCamera);
  void flatten();            // shows the character flat, after something has stepped on it
  void turnTowardsCamera();  // turns a dead character smoothly to the camera
  void shrinkAway(float seconds);

 private:
  void lateUpdate() override;
  void showSilhouette();
  void showStrain();
  void showShape();
  void followBody(const SceneObject& body);
  Quaternion rotationFor(const SceneObject& body, float secondsSinceLastFrame);
  void updateHop(float degreesTurnedPerSecond, float secondsSinceLastFrame);

  Ref<Model> m_model;
  bool m_hasFeet = false;
  // Effects in the character's template. They play while the character is visible.
  std::vector<Ref<Effect>> m_effects;
  Ref<SceneObject> m_heroRoot;
  Vector3 m_rootScale{1, 1, 1};  // scale of `m_heroRoot` while the body is not squashed
  float m_height = 1;            // height of the model at size 1
  Ref<SceneObject> m_crown;      // crown that a monster wears in its last tier; null: it has none
  float m_crownHeight = 0;       // metres from the ground to the top of the crown, for a monster of size 1
  float m_currentScale = -1;
  float m_shownSilhouette = 0;  // the value of `Silhouette` that the models show now
  float m_shownStrain = 0;      // the value of `Strain` that the model shows now
  float m_squashed = 1;         // height of the body while it is squashed, as a share of its usual height
  float m_flash = -1;           // seconds until the flash ends; below 0: seconds since its end, at most 1
  float m_posesFor = 0;         // seconds for which the character still looks into the camera
  float m_posed = 0;            // how far it has turned to the camera, from 0 to 1
  float m_speed = 0;
  Vector3 m_place;   // position of the body in the last frame
  Vector3 m_aside;   // offset of the visible model from the physics body during a jump or after a hit
  Vector3 m_behind;  // offset of the visible model while it catches up with the body after a push
  // While the character hops: its height above the ground, and how fast it rises.
  float m_hop = 0, m_rise = 0;
  Tween m_scaling, m_moving, m_turning, m_squashing;
};
}  // namespace PlayerView
