#pragma once
#include "engine/motion/model.h"
#include "engine/motion/tween.h"
#include "engine/picture/particles/effect.h"
#include "engine/picture/trail.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "view/characters/character_animation.h"
#include "view/extras/lights.h"

namespace PlayerView {
// The body of one character as a player sees it. It follows the character's own body, which the rules move;
// in a menu it stands alone. They are used again.
class CharacterView : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;

  data::CharacterPrefab CharacterPrefab{};
  GameLogic::Fighter Character;  // none in a menu
  Ref<CharacterAnimation> Animation;
  Ref<PlayerView::DropLight> DropLight;  // on the ground under it; most have none
  Ref<Trail> CharacterTrail;             // behind it while a skill carries it away; most have none
  bool IsMenuView = false, IsVisible = true;
  int TierInMenu = 0;     // of its evolution, where no character tells
  float Glare = 0;        // 1 is all white, as long as somebody wants it
  bool IsHidden = false;  // whatever the rules say: a cutscene shows somebody else

  void postAwake(data::CharacterPrefab);  // once, when its object is complete
  void initialize(GameLogic::Fighter, bool isMenuView);
  void cleanUpForReuse();

  void setVisibility(bool);
  void scale(float target, float seconds);  // monsters and bosses; a pet is lifted to that height
  void finishScaling() { m_scaling.complete(); }
  float size() const { return object().local().scale.x; }
  float speed() const { return m_speed; }  // over the ground, as it is seen
  Vector3 top() const;                     // just over its head
  bool hides(Vector3 eye, Vector3 place);  // from that eye, by its body at rest
  void tint(Colour);                       // until it is used again
  void showAsGhost();                      // the same: it is what somebody is about to become
  void flash();                            // it was hit
  void celebrate();                        // cheers, into the camera

  // ---- what throws it about (character_moves.cpp)
  void leap(float seconds, float height);
  void leapToBody();                      // which stands somewhere else by now
  void reel(Vector3 striker, float far);  // a step back, and forward again
  void fly(Vector3 striker, float far);   // through the air, and for good
  void flatten();                         // somebody stepped on it
  void turnToPlayer();                    // who falls shows his face
  void face(Vector3 direction);           // at once
  void shrinkAway(float seconds);

 private:
  void lateUpdate() override;
  void follow(const SceneObject& body);

  Ref<Model> m_model;
  std::vector<Ref<Effect>> m_effects;  // that burn on its body
  Ref<SceneObject> m_heroRoot;
  float m_height = 1;  // of the model at rest
  float m_currentScale = -1;
  float m_flash = -1;    // seconds that are left of it, below 0 since it ended
  float m_posesFor = 0;  // seconds in which it looks at whoever plays
  float m_speed = 0;
  Vector3 m_place;   // of the body, a frame ago
  Vector3 m_aside;   // away from the body, while something throws it about
  Vector3 m_behind;  // the same, while it makes room
  Tween m_scaling, m_moving, m_turning;
};
}  // namespace PlayerView
