#pragma once
#include <string>
#include <vector>

#include "player/characters/fighter.h"
#include "ui/hud/monster_hud_button.h"

namespace PlayerView {
// Returns the id of the button that switches to this monster; an empty text if it is not in the squad.
std::string idOfMonsterButton(GameLogic::Fighter);

// The column of buttons that switch between the monsters of the squad.
class MonsterButtons : public Component {
 public:
  FIELDS()
  // Creates the buttons again, one for each monster of the squad.
  void refresh();
  void switchTo(size_t index);  // switches to the monster of this button, if possible

 private:
  void enabled() override;
  void update() override;
  void onActiveCharacterSwitched(GameLogic::Fighter);
  // Puts the active monster's button nearest to the player's thumb. The others follow in the squad's order.
  void arrangeMonsterButtons();
  void slideOutAndIn();

  std::vector<Ref<MonsterHudButton>> m_monsterButtons;
  std::vector<Subscription> m_clicks;
  COMPONENT(MonsterButtons)
};
}  // namespace PlayerView
