#pragma once
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"
#include "ui/widgets/progress_bar.h"

namespace PlayerView {
// Shows the player's rank, his progress to the next one, and the number of his account.
class PlayerXpBar : public Component {
 public:
  Ref<AnimatedProgressBar> Bar;
  Ref<SmartText> Level, TrivaneId;
  FIELDS(Bar, Level, TrivaneId)

  // While this is on, the bar does not show new experience: the player has to see his reward first.
  Switch keepsStill;
  void Set(int rank, float progress);  // `progress` is from 0 to 1
  void initialize();                   // shows the player's present rank and progress
  // Outside boss fights, opens the settings or, while they are locked, a tooltip about the player's rank.
  void _OptionsAtPlayerInfo();

 private:
  void update() override;
  void showAccount();
  int m_rank = 0;
  int64_t m_account = -1;  // the number that is shown
  float m_progress = -1;
  CALLS(_OptionsAtPlayerInfo)
  COMPONENT(PlayerXpBar)
};
}  // namespace PlayerView
