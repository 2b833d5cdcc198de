#include "screens/adventure/story_panel.h"

#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "flow/transition_system.h"
#include "logic/commands/execute.h"
#include "logic/commands/prestige_buffs.h"
#include "logic/events/shop_events.h"
#include "logic/player/player.h"
#include "logic/player/prestige.h"
#include "logic/tables/database.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/openings.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MilestoneRow)
DEFINE_COMPONENT(PrestigeBoostCell)
DEFINE_COMPONENT(SlidingStoryPanel)

using data::L, data::ResourceType;

namespace {
std::string tokens(double amount) {
  return data::FormatIcon("token") + " " + data::NumberToString(amount, 0, true);
}
}  // namespace

void MilestoneRow::show(const std::string& now, const std::string& next, const std::string& toGo,
                        float share) {
  Now->text = now;
  Next->text = next;
  ToGo->text = toGo;
  Fill->fill = std::clamp(share, 0.f, 1.f);
}

void PrestigeBoostCell::Initialise(const std::string& buffId, int level) {
  m_buff = buffId;
  m_level = level;
  const double cost = GameLogic::GetCostForPrestigeBuffLevel(level);
  const bool canPay = GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency) >= cost;
  const float value = GameLogic::database<data::PrestigeBuffValuesDatabase>().value(buffId, level);
  if (const auto* art = Binder::ArtResources->RewardItems.GetResourceForBuff(buffId))
    m_icon->sprite = art->SmallSprite;
  m_name->text = L(data::buffName(buffId));
  m_value->text = "+" + data::NumberToString(value * 100, 0) + "%";
  m_price->text = tokens(cost);
  m_cellButton->sprite = canPay ? "button-gold" : "button-grey";
}

void PrestigeBoostCell::OnBuy() {
  if (GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency) <
      GameLogic::GetCostForPrestigeBuffLevel(m_level))
    return;
  GameLogic::execute(GameLogic::CmdBuyPrestigeBuff(m_buff, m_level));
}

// ---- the panel

void SlidingStoryPanel::enabled() {
  on(GameLogic::playerEvents().ResourcesGained, &SlidingStoryPanel::onGained);
  on(GameLogic::shopEvents().PrestigeBuffPurchased, &SlidingStoryPanel::onBought);
}

std::string SlidingStoryPanel::title() const { return L("PRESTIGE_TITLE_PRESTIGE"); }

// Whoever can begin anew is shown that first.
void SlidingStoryPanel::onPreShow(const std::any& parameter) {
  const int* tab = std::any_cast<int>(&parameter);
  setActiveTabIndex(GameLogic::PlayerCanPrestige(GameLogic::player()) ? 0
                    : tab && *tab >= 0                                ? *tab
                                                                      : m_activeTabIdx);
}

void SlidingStoryPanel::setActiveTabIndex(int index) {
  const int before = std::exchange(m_activeTabIdx, std::clamp(index, 0, 1));
  for (int tab = 0; tab < 2; ++tab)
    TabRow->children()[size_t(tab)]->child("Paper")->setActive(tab == m_activeTabIdx);
  m_prestigeTab->setActive(m_activeTabIdx == 0);
  m_boostStoreTab->setActive(m_activeTabIdx == 1);
  refresh();
  m_scrollRect->setPosition({0, 1});
  viewEvents().MenuContentTabOpened(data::MenuContentType::CampaignContent, m_activeTabIdx, before);
}

void SlidingStoryPanel::refresh() {
  m_tokens->text = data::NumberToString(
      GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency), 0, true);
  if (m_activeTabIdx == 0)
    RefreshPrestigePanel();
  else
    refreshBoosts();
}

void SlidingStoryPanel::RefreshPrestigePanel() {
  using namespace GameLogic;
  const Player& player = GameLogic::player();
  const double reward = GetTotalPrestigeCurrencyAwardedAtPrestige(player);
  const auto* row = GetRewardsForPrestigeLevel(player.progress.getCurrentFloor());
  m_prestigeCurrencyRewardText->text = "+" + data::NumberToString(reward, 0, true);
  m_berserkCandyRewardText->text = "+" + std::to_string(row ? row->m_potionFrenzy : 0);

  const auto way = GetPrestigeDistrictProgress(player), missions = GetPrestigeMissionProgress(player);
  m_districtMilestoneNormalToggle->object().setActive(!IsMaxDistrictMilestone(player));
  m_districtMilestoneNormalToggle->show(tokens(GetDistrictMilestoneReward(player, false)),
                                        tokens(GetDistrictMilestoneReward(player, true)),
                                        L("PRESTIGE_DISTRICTS_TO_GO", way.required - way.complete),
                                        float(way.complete) / float(std::max(way.required, 1)));
  m_missionMilestoneNormalToggle->object().setActive(!IsMaxMissionMilestone(player) && missions.required > 0);
  m_missionMilestoneNormalToggle->show("", "",
                                       L("PRESTIGE_MISSIONS_TO_GO", missions.required - missions.complete),
                                       float(missions.complete) / float(std::max(missions.required, 1)));
  m_prestigeButton->interactable = PlayerCanPrestige(player) && !player.squad.BerserkActive;
  m_prestigePlate->sprite = m_prestigeButton->interactable ? "button-gold" : "button-grey";
}

void SlidingStoryPanel::refreshBoosts() {
  const auto& offers = GameLogic::player().shop.PrestigeBuffOffers;
  while (m_cells.size() < offers.size()) {
    m_cells.push_back(resources()
                          .instantiate("Prefabs/UI/Story/PrestigeBoostCell", *VerticalGroup)
                          ->find<PrestigeBoostCell>());
  }
  for (size_t i = 0; i < m_cells.size(); ++i) {
    m_cells[i]->object().setActive(i < offers.size());
    if (i < offers.size()) m_cells[i]->Initialise(offers[i].BuffId, offers[i].Level);
  }
}

void SlidingStoryPanel::ShowPrestigePrompt() {
  if (!m_asking.running()) start(m_asking, askForPrestige());
}

Routine<> SlidingStoryPanel::askForPrestige() {
  const bool agreed = co_await question({.title = L("PRESTIGE_TITLE_PRESTIGE"),
                                         .text = L("PRESTIGE_DESC"),
                                         .yes = L("UI_PROMPT_PRESTIGE"),
                                         .no = L("UI_PROMPT_CANCEL")});
  if (!agreed) co_return;
  Binder::System<TransitionSystem>->prestige();
  Binder::System<MenuSystem>->waitAndCloseAllMenus();
}
}  // namespace PlayerView
