#pragma once
#include "data/enums/characters.h"
#include "engine/motion/model.h"
#include "engine/motion/tween.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "view/characters/character_animation.h"

namespace PlayerView {
// The body of one character as a player sees it. It follows the character's own body, which the rules move;
// in a menu it stands alone. They are used again.
class CharacterView : public Component {
 public:
  static constexpr Late lateness = Late::Views;

  data::CharacterPrefab CharacterPrefab{};
  GameLogic::Fighter Character;  // none in a menu
  Ref<CharacterAnimation> Animation;
  bool IsMenuView = false, IsVisible = true;

  void postAwake(data::CharacterPrefab);  // once, when its object is complete
  void initialize(GameLogic::Fighter, bool isMenuView);
  void cleanUpForReuse();

  void setVisibility(bool);
  void scale(float target, float seconds);  // monsters and bosses; a pet is lifted to that height
  float size() const { return object().local().scale.x; }
  Vector3 top() const;  // just over its head
  void tint(Colour);    // until it is used again
  void flash();         // it was hit
  void fallAside();     // not on who struck it
  void shrinkAway(float seconds);

 private:
  void lateUpdate() override;

  Ref<Model> m_model;
  Ref<SceneObject> m_heroRoot;
  float m_height = 1;  // of the model at rest
  float m_currentScale = -1;
  float m_flash = -1;  // seconds that are left of it, below 0 since it ended
  Tween m_scaling;
};
}  // namespace PlayerView
