#include "screens/hunts/hunt_panel.h"

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "fight/events/combat_events.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingBossHuntPanel)

using GameLogic::player;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

void SlidingBossHuntPanel::enabled() {
  ISlidingPanel::enabled();
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager)
    refreshAfter(servers->events.OnChanged, GameLogic::collectionEvents().EvoMaterialsGained,
                 GameLogic::collectionEvents().MonsterSummoned,
                 // Refresh when another monster fights: that can change how many coins a milestone brings.
                 GameLogic::combatEvents().PlayerActiveCharacterSwitched);
}

// Returns the title of the player's hunt, or a general title if he is in none.
std::string SlidingBossHuntPanel::title() const {
  const auto hunt = BossHuntEventUtils::huntOf(player());
  return data::L(hunt ? std::string(hunt->Data.StringId) : "EVENTS_CURRENT_TITLE");
}

void SlidingBossHuntPanel::onPreShow() {
  ISlidingPanel::onPreShow();
  setActiveTabIndex(m_shown.tab >= 0 ? m_shown.tab : std::max(m_activeTabIdx, MAIN_TAB_RULES_INDEX));
}

void SlidingBossHuntPanel::setActiveTabIndex(int index) {
  markTabOpen(std::clamp(index, MAIN_TAB_RULES_INDEX, MAIN_TAB_LEADER_BOARD_INDEX),
              data::MenuContentType::BossHuntContent);
  m_rulesTab->object().setActive(m_activeTabIdx == MAIN_TAB_RULES_INDEX);
  m_milestonesTab->object().setActive(m_activeTabIdx == MAIN_TAB_MILESTONES_INDEX);
  m_buffsTab->object().setActive(m_activeTabIdx == MAIN_TAB_BUFFS_INDEX);
  m_leaderBoardTab->object().setActive(m_activeTabIdx == MAIN_TAB_LEADER_BOARD_INDEX);
  refreshOpenTab();
  if (m_activeTabIdx == MAIN_TAB_MILESTONES_INDEX) m_milestonesTab->scrollToNextMilestone();
}

// Leaves the ranking as it was when the player opened its tab.
void SlidingBossHuntPanel::onRefresh() {
  if (m_activeTabIdx != MAIN_TAB_LEADER_BOARD_INDEX) refreshOpenTab();
}

void SlidingBossHuntPanel::refreshOpenTab() {
  const auto hunt = BossHuntEventUtils::huntOf(player());
  if (!hunt) return;
  Points->text = BigNumberFormatter::NumberToString(hunt->LeaderboardState.UserEntry.Score, 0);
  switch (m_activeTabIdx) {
    case MAIN_TAB_RULES_INDEX: return m_rulesTab->Refresh(*hunt);
    case MAIN_TAB_MILESTONES_INDEX: return m_milestonesTab->Refresh(*hunt);
    case MAIN_TAB_BUFFS_INDEX: return m_buffsTab->Refresh(*hunt);
    default: return m_leaderBoardTab->Refresh(*hunt);
  }
}
}  // namespace PlayerView
