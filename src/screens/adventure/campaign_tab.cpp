#include "screens/adventure/campaign_tab.h"

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "flow/transition_system.h"
#include "player/game_state.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "ui/openings/story.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MilestoneRow)
DEFINE_COMPONENT(CampaignMenuTab)

using namespace GameLogic;
using data::L;

namespace {
std::string tokensText(int amount) {
  return IconLocaliser::FormatIcon("token") + " " + BigNumberFormatter::NumberToString(amount, 0, true);
}

std::string FormatMissionMultiplier(float value) {
  return "x" + BigNumberFormatter::NumberToString(value, 2);
}

MilestoneRow::Progress districtMilestoneRow(const Player& player) {
  const auto way = PrestigeUtils::getNextDistrictMilestone(player);
  return {.now = tokensText(PrestigeUtils::GetDistrictMilestoneReward(player, false)),
          .next = tokensText(PrestigeUtils::GetDistrictMilestoneReward(player, true)),
          .toGo = L("PRESTIGE_DISTRICTS_TO_GO", way.required - way.complete),
          .done = way.complete,
          .required = way.required};
}
MilestoneRow::Progress missionMilestoneRow(const Player& player) {
  const auto way = PrestigeUtils::getNextMissionMilestone(player);
  return {.now = FormatMissionMultiplier(PrestigeUtils::getMissionMilestoneMultiplier(player, false)),
          .next = FormatMissionMultiplier(PrestigeUtils::getMissionMilestoneMultiplier(player, true)),
          .toGo = L("PRESTIGE_MISSIONS_TO_GO", way.required - way.complete),
          .done = way.complete,
          .required = way.required};
}

// Returns why the player cannot start a prestige now; empty if he can.
std::string reasonAgainstPrestige(const Player& player) {
  if (player.squad.BerserkActive) return IconLocaliser::FormatIcon("rage") + " " + L("FRENZY");
  if (PrestigeUtils::PlayerCanPrestige(player)) return {};
  return IconLocaliser::FormatIcon("lock") + " " +
         L("PRESTIGE_CONDITION_DISTRICT", PrestigeUtils::getNextDistrictMilestone(player).required + 1);
}
}  // namespace

void MilestoneRow::show(const Progress& milestone) {
  Now->text = milestone.now;
  Next->text = milestone.next;
  ToGo->text = milestone.toGo;
  Fill->fill = std::clamp(float(milestone.done) / float(std::max(milestone.required, 1)), 0.f, 1.f);
}

void CampaignMenuTab::Refresh() {
  const Player& player = GameLogic::player();
  const PrestigeUtils::PrestigeReward reward = PrestigeUtils::getPrestigeReward(player);
  m_prestigeLevelText->text = L("PRESTIGE_CURRENT_LVL", player.progress.PrestigeLevel);
  m_prestigeCurrencyRewardText->text = BigNumberFormatter::NumberToString(reward.tokens, 0, true);
  m_berserkCandyRewardText->text = std::to_string(reward.frenzyPotions);
  m_potions->setActive(reward.frenzyPotions > 0);

  const bool moreDistricts = !PrestigeUtils::IsMaxDistrictMilestone(player),
             moreMissions = !PrestigeUtils::IsMaxMissionMilestone(player);
  m_districtMilestoneNormalToggle->object().setActive(moreDistricts);
  m_missionMilestoneNormalToggle->object().setActive(moreMissions);
  m_maxedMilestonesToggle->setActive(!moreDistricts && !moreMissions);
  if (moreDistricts) m_districtMilestoneNormalToggle->show(districtMilestoneRow(player));
  if (moreMissions) m_missionMilestoneNormalToggle->show(missionMilestoneRow(player));

  const std::string condition = reasonAgainstPrestige(player);
  m_conditionText->text = condition;
  m_canText->setActive(condition.empty());
  m_notYet->setActive(!condition.empty());
  m_prestigeButton->interactable = condition.empty();
  m_prestigePlate->sprite = m_prestigeButton->interactable ? "button-gold" : "button-grey";
}

void CampaignMenuTab::ShowPrestigePrompt() {
  if (Binder::System<TransitionSystem>->InPrestigeTransition()) return;
  openAbove(menus::Prestige{});
}
}  // namespace PlayerView
