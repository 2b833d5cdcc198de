#include "screens/adventure/story_panel.h"

#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/scene/scene.h"
#include "fight/commands/hunts.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "ui/news/badge_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingStoryPanel)
SPENDING_CALLS(SlidingStoryPanel, _ReturnToOnslaught)

using data::L, data::MenuContentType;

void SlidingStoryPanel::enabled() {
  ISlidingPanel::enabled();
  refreshAfter(GameLogic::playerEvents().ResourcesGained, GameLogic::playerEvents().PlayerPrestiged,
               GameLogic::shopEvents().PrestigeBuffPurchased, GameLogic::gameplayEvents().RoomCompleted,
               GameLogic::gameplayEvents().BerserkStart, GameLogic::gameplayEvents().BerserkEnd);
}

std::string SlidingStoryPanel::title() const {
  return L(m_isAboutHunts ? "EVENTS_CURRENT_TITLE" : "PRESTIGE_TITLE_PRESTIGE");
}

// Chooses the tab to open. A possible prestige comes first, then boosts for which the HUD shows a badge.
int SlidingStoryPanel::urgentTabOr(int wantedTab) const {
  if (GameLogic::PrestigeUtils::PlayerCanPrestige(GameLogic::player())) return MAIN_TAB_ADVENTURE_INDEX;
  const auto badges = Binder::System<BadgeSystem>;
  if (badges && !badges->GetBadgeState(BadgeIDs::HUD_PRESTIGE_BADGE_ID).IsNone())
    return MAIN_TAB_BOOST_STORE_INDEX;
  return wantedTab >= 0 ? wantedTab : m_activeTabIdx;
}

void SlidingStoryPanel::onPreShow() {
  ISlidingPanel::onPreShow();
  m_isAboutHunts = GameLogic::player().IsInBossHunt() || m_shown.content == MenuContentType::BossHuntContent;
  setActiveTabIndex(urgentTabOr(m_shown.tab));
  InitialiseBossHuntContent();
}

// If the panel is about hunts, replaces its tabs with a button to leave the hunt, or with a preview of the
// next hunt.
void SlidingStoryPanel::InitialiseBossHuntContent() {
  const bool hunts = GameLogic::player().IsInBossHunt();
  m_bossHuntLeavePanel->setActive(hunts);
  m_noCurrentEventPanel->setActive(m_isAboutHunts && !hunts);
  Tabs->setActive(!m_isAboutHunts);
  Tokens->setActive(!m_isAboutHunts);
  if (!m_isAboutHunts) return;
  m_activeTabIdx = -1;
  showActiveTab();
}

void SlidingStoryPanel::setActiveTabIndex(int index) {
  markTabOpen(std::clamp(index, MAIN_TAB_ADVENTURE_INDEX, MAIN_TAB_BOOST_OVERVIEW_INDEX),
              MenuContentType::CampaignContent);
  showActiveTab();
  onRefresh();
}

void SlidingStoryPanel::showActiveTab() {
  m_prestigeTab->object().setActive(m_activeTabIdx == MAIN_TAB_ADVENTURE_INDEX);
  m_boostStoreTab->object().setActive(m_activeTabIdx == MAIN_TAB_BOOST_STORE_INDEX);
  m_boostOverviewTab->object().setActive(m_activeTabIdx == MAIN_TAB_BOOST_OVERVIEW_INDEX);
}

void SlidingStoryPanel::onRefresh() {
  m_prestigeCurrencyText->text = BigNumberFormatter::NumberToString(
      GameLogic::player().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency), 0, true);
  if (m_activeTabIdx == MAIN_TAB_ADVENTURE_INDEX) m_prestigeTab->Refresh();
  if (m_activeTabIdx == MAIN_TAB_BOOST_STORE_INDEX) m_boostStoreTab->Refresh();
  if (m_activeTabIdx == MAIN_TAB_BOOST_OVERVIEW_INDEX) m_boostOverviewTab->Refresh();
}

void SlidingStoryPanel::_ReturnToOnslaught() {
  if (Binder::System<MenuSystem>->refusesMenuChanges() ||
      Binder::System<TransitionSystem>->InPrestigeTransition())
    return;
  GameLogic::execute(GameLogic::CmdSwitchToStory());
}
}  // namespace PlayerView
