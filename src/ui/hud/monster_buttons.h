#pragma once
#include <string>
#include <vector>

#include "player/characters/fighter.h"
#include "ui/hud/monster_hud_button.h"
#include "ui/widgets/progress_bar.h"

namespace PlayerView {
// Returns the id of the button that switches to this monster; an empty text if it is not in the squad.
std::string idOfMonsterButton(GameLogic::Fighter);

// The column of buttons that switch between the monsters of the squad. In a boss fight, a large bar beside
// them shows the health of the monster that fights.
class MonsterButtons : public Component {
 public:
  Ref<AnimatedProgressBar> LeaderLife;
  FIELDS(LeaderLife)
  // Creates the buttons again, one for each monster of the squad.
  void refresh();
  // Switches to the monster of this button, now or a little later: see early_tap.h.
  void switchTo(size_t index);

 private:
  void enabled() override;
  void update() override;
  void switchIfPossible(size_t index);
  void onActiveCharacterSwitched(GameLogic::Fighter);
  // Puts the active monster's button nearest to the player's thumb, and slides all monster buttons in.
  void arrangeMonsterButtons();
  void showLeaderLife();

  std::vector<Ref<MonsterHudButton>> m_monsterButtons;
  std::vector<Subscription> m_clicks;
  GameLogic::Fighter m_leader;  // whose health the large bar shows
  float m_lifeShown = 0;        // the share of its health to which the large bar has last moved
  COMPONENT(MonsterButtons)
};
}  // namespace PlayerView
