#pragma once
#include "engine/screens/image.h"
#include "player/characters/fighter.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Shows a character's health as a bar, which follows the character or is a part of its portrait.
class HpIndicator : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  // Only one of these health bars is active: the one that suits the character.
  Ref<SceneObject> PlayerBarRoot, EnemyBarRoot, BossBarRoot;
  Ref<Image> PlayerHpSlider, EnemyHpSlider, BossHpSlider;

  void initialize(GameLogic::Fighter, bool followsCharacter);
  // Moves the bar to the present health, with an animation unless `instant` is true. A bar over a head calls
  // this by itself.
  void refresh(bool instant);
  void cleanUpForReuse();
  float GetNormalisedHP() const;

  FIELDS(PlayerBarRoot, EnemyBarRoot, BossBarRoot, PlayerHpSlider, EnemyHpSlider, BossHpSlider)
  COMPONENT(HpIndicator)

 private:
  void lateUpdate() override;

  GameLogic::Fighter m_characterAttached;
  // The character that the bar follows; none for the bar in a monster's portrait.
  Ref<CharacterView> m_targetCharacterView;
  Ref<Image> m_activeProgressBar;
  float m_shown = 1;  // length of the bar, from 0 to 1; while the bar moves, the length that it will have
  Tween m_moving;
};
}  // namespace PlayerView
