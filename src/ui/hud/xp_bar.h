#pragma once
#include "engine/screens/text.h"
#include "engine/system/token.h"
#include "ui/widgets/progress_bar.h"

namespace PlayerView {
// Shows the player's rank, and his progress to the next one.
class PlayerXpBar : public Component {
 public:
  Ref<AnimatedProgressBar> Bar;
  Ref<Text> Level;
  FIELDS(Bar, Level)

  // While this is on, the bar does not show new experience: the player has to see his reward first.
  Switch keepsStill;
  void Set(int rank, float progress);  // `progress` is from 0 to 1
  void initialize();                   // shows the player's present rank and progress
  // Outside boss fights, opens the settings or, while they are locked, a tooltip about the player's rank.
  void _OptionsAtPlayerInfo();

 private:
  void update() override;
  int m_rank = 0;
  float m_progress = -1;
  CALLS(_OptionsAtPlayerInfo)
  COMPONENT(PlayerXpBar)
};
}  // namespace PlayerView
