#include "screens/skills/skill_respec.h"

#include "data/economy/prices.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/skill_trees.h"
#include "player/rewards/price.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/popups.h"
#include "ui/widgets/monster_visuals.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillPanelReSpecPopupContent)
SPENDING_CALLS(SkillPanelReSpecPopupContent, _OnRespec)

using data::L;

std::string SkillPanelReSpecPopupContent::title() const { return L("SKILL_TREE_RESPEC_TITLE"); }

void SkillPanelReSpecPopupContent::onPreShow() {
  const std::string name = MonsterVisualUtils::GetMonsterNameFromID(m_shown.MonsterId);
  m_msgText->text = L("SKILL_TREE_RESPEC_CONFIRMATION", name);
  Portrait->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(m_shown.MonsterId);
  Free->setActive(m_shown.IsFreeRespec);
  m_respecButton->SetState(SuperButton::ButtonState::CTA);
  // The button shows the usual price even if this reset is free. The text above it says so then.
  const auto price = GameLogic::priceWithoutMaterials(data::respecPrice, "").resources;
  const auto gems = price.find(data::ResourceType::Diamond);
  m_respecButton->setLabel(gems == price.end() ? L("UI_PROMPT_RESPEC")
                                               : L("UI_PROMPT_RESPEC_COST", gems->second));
}

void SkillPanelReSpecPopupContent::_OnRespec() {
  if (m_asking.running() || Binder::System<MenuSystem>->refusesMenuChanges()) return;
  const GameLogic::Price price =
      GameLogic::MonsterUtils::getRespecCost(GameLogic::player(), m_shown.MonsterId);
  if (canPay(price))
    start(m_asking, resetMonsterSkillsAndClose());
  else
    replaceTopMenu(gemsNeeded(price));
}

// Sends the reset to the server and closes the popup, also after a refusal: the skill tree behind it shows
// the result.
Routine<> SkillPanelReSpecPopupContent::resetMonsterSkillsAndClose() {
  const auto asked = co_await GameLogic::execute(GameLogic::CmdRespecMonsterSkillTrees(m_shown.MonsterId));
  co_await closeIfOnTop();
}
}  // namespace PlayerView
