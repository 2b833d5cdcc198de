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

  Switch keepsStill;                   // while this is on, the bar does not show new experience
  void Set(int rank, float progress);  // `progress` is from 0 to 1
  void initialize();                   // shows the player's present rank and progress
  // Opens the settings about the player, or a tooltip about his rank.
  void _OptionsAtPlayerInfo();

 private:
  void update() override;
  int m_rank = 0;
  float m_progress = -1;
  CALLS(_OptionsAtPlayerInfo)
  COMPONENT(PlayerXpBar)
};
}  // namespace PlayerView
