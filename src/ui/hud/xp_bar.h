#pragma once
#include "engine/screens/text.h"
#include "engine/system/token.h"
#include "ui/widgets/progress_bar.h"

namespace PlayerView {
// The player's rank, and how far it is to the next one.
class PlayerXpBar : public Component {
 public:
  Ref<AnimatedProgressBar> Bar;
  Ref<Text> Level;
  FIELDS(Bar, Level)

  Switch keepsStill;                   // held while a ceremony counts the new experience
  void Set(int rank, float progress);  // 0 to 1
  void initialize();                   // as the player stands now
  void _OptionsAtPlayerInfo();         // and his road, unless a boss is here

 private:
  void update() override;
  int m_rank = 0;
  float m_progress = -1;
  CALLS(_OptionsAtPlayerInfo)
  COMPONENT(PlayerXpBar)
};
}  // namespace PlayerView
