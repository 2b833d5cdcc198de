#include "screens/adventure/prestige_confirmation.h"

#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/scene/scene.h"
#include "flow/transition_system.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/prestige/prestige_utils.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PrestigeConfirmationPopupContent)
SPENDING_CALLS(PrestigeConfirmationPopupContent, _ExecutePrestige)

// Keeps the popup's amounts up to date: the fight behind the popup goes on, and can change them.
void PrestigeConfirmationPopupContent::enabled() {
  refreshAfter(GameLogic::gameplayEvents().RoomCompleted, GameLogic::playerEvents().ResourcesGained);
}

void PrestigeConfirmationPopupContent::onRefresh() {
  const GameLogic::PrestigeUtils::PrestigeReward reward =
      GameLogic::PrestigeUtils::getPrestigeReward(GameLogic::player());
  m_prestigeRewardText->text = BigNumberFormatter::NumberToString(reward.tokens, 2, false, true);
  m_potionRewardText->text = BigNumberFormatter::NumberToString(reward.frenzyPotions, 2, false, true);
  m_potions->setActive(reward.frenzyPotions > 0);
  m_energy->setActive(GameLogic::player().wallet.getResourceAmount(data::ResourceType::Perk) > 0);
  m_districtText->text = data::L("PRESTIGE_CONDITION_DISTRICT", 1);
}

std::string PrestigeConfirmationPopupContent::title() const { return data::L("PRESTIGE_TITLE_PRESTIGE"); }

void PrestigeConfirmationPopupContent::_ExecutePrestige() {
  const auto menus = Binder::System<MenuSystem>;
  if (menus->refusesMenuChanges()) return;
  _Close();
  menus->closeMenu(data::MenuType::Story, false);
  Binder::System<TransitionSystem>->prestige();
}
}  // namespace PlayerView
