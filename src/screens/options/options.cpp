#include "screens/options/options.h"

#include <algorithm>

#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/monster_visuals.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(PlayerDetails)
DEFINE_COMPONENT(OptionsContent)

using data::L;
using GameLogic::player;

// ---- The player's rank, district, hunt and frenzy

void PlayerDetails::created() {
  if (SmartText::showsSamples) setEnabled(false);
}

void PlayerDetails::enabled() {
  const auto& progress = player().progress;
  m_levelProgressBar->setNormalizedValue(GameLogic::getNormalizedProgressTowardsNextLevel(player()));
  m_renownLevelValueText->text =
      GameLogic::isAtMaxRank(player())
          ? upperCase(L("UI_MESSAGE_MAX"))
          : BigNumberFormatter::NumberToString(player().wallet.getResourceAmount(data::ResourceType::Xp), 0,
                                               true) +
                "/" + BigNumberFormatter::NumberToString(GameLogic::xpCostOfNextRank(player()), 0, true);
  m_renownLevelLabel->text = std::to_string(progress.Rank);
  m_currentDistrictText->text = L("ROAD_CAMPAIGN_DISTRICT", progress.getCurrentFloor() + 1);
  m_bestDistrictText->text = L("ROAD_BEST_DISTRICT", progress.CumulativeHeroStats->HighestFloor);
  showRoadHuntOrFrenzy();
}

void PlayerDetails::showRoadHuntOrFrenzy() {
  const auto hunt = player().IsInBossHunt() ? GameLogic::BossHuntEventUtils::huntOf(player()) : nullptr;
  const bool rages = !hunt && player().squad.BerserkActive;
  m_bestDistrictText->object().setActive(!hunt);  // hidden in a hunt: the text is about the story
  m_roadView->setActive(!hunt && !rages);
  m_eventView->setActive(hunt || rages);
  m_berserkActiveContainer->setActive(rages);
  m_noEventText->object().setActive(bool(hunt));
  if (hunt) {
    const std::string& guest = hunt->Data.MonsterId;
    m_eventIcon->sprite = MonsterVisualUtils::GetMonsterFullSprite(guest);
    m_noEventText->text = L("ROAD_EVENT_TITLE", MonsterVisualUtils::GetMonsterNameFromID(guest));
  }
  if (!rages) return;
  if (const auto fighter = player().squad.ActiveCharacter())
    m_eventIcon->sprite = MonsterVisualUtils::GetMonsterFullSprite(fighter->MonsterInstanceData->Id());
  const auto rage = GameLogic::Binder::BerserkSystem;
  m_berserkActiveText->text = IconLocaliser::FormatIcon("timer_icon") + " " +
                              MenuHelpers::frenzyTimeToString(rage->BerserkSecondsRemaining());
  m_berserkActiveSlider->fill = rage->shareLeft();
}

// ---- Tabs and title of the options

void OptionsContent::enabled() {
  on(m_tabList->chosen, &OptionsContent::_SetActiveTabIndex);
  on(translation().changed, &OptionsContent::showTitle);
}

std::string OptionsContent::title() const {
  constexpr const char* titles[] = {"SETTINGS_TITLE", "PLAYER_INFO_TITLE", "SETTINGS_TITLE_QUILLFEN",
                                    "INBOX_TITLE"};
  return m_activeTabIndex < 0 ? "" : L(titles[m_activeTabIndex]);
}

void OptionsContent::showTitle() {
  if (m_contentMenu) m_contentMenu->refreshTitle(title());
}

void OptionsContent::onPreShow() {
  growOnSlimPhones(1500);
  _SetActiveTabIndex(m_shown.tab);
}
void OptionsContent::onRefresh() { m_sectionSettingsPanel->refresh(); }

void OptionsContent::_SetActiveTabIndex(int index) {
  const int before = std::exchange(m_activeTabIndex, index);
  m_tabList->open(index);
  showTitle();
  viewEvents().MenuContentTabOpened(menus::Options::content, index, before);
}
}  // namespace PlayerView
