#pragma once
#include "engine/screens/image.h"
#include "logic/characters/fighter.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// The health of one character: a small bar that floats over its head, or one that stands in its portrait.
class HpIndicator : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<SceneObject> PlayerBarRoot, EnemyBarRoot, BossBarRoot;  // one of them is shown
  Ref<Image> PlayerHpSlider, EnemyHpSlider, BossHpSlider;

  void initialize(GameLogic::Fighter, bool floats);
  void refresh(bool instant);  // falls fast, rises slowly. One that floats looks by itself
  void cleanUpForReuse();
  float GetNormalisedHP() const;

  FIELDS(PlayerBarRoot, EnemyBarRoot, BossBarRoot, PlayerHpSlider, EnemyHpSlider, BossHpSlider)
  COMPONENT(HpIndicator)

 private:
  void lateUpdate() override;

  GameLogic::Fighter m_characterAttached;
  Ref<CharacterView> m_targetCharacterView;  // that it floats over
  Ref<Image> m_activeProgressBar;
  float m_shown = 1;  // where the bar is, or goes to
  Tween m_moving;
};
}  // namespace PlayerView
