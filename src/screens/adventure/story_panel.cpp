#include "screens/adventure/story_panel.h"

#include "core/root/binder.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "flow/transition_system.h"
#include "logic/commands/execute.h"
#include "logic/commands/prestige_buffs.h"
#include "logic/events/shop_events.h"
#include "logic/player/player.h"
#include "logic/player/prestige.h"
#include "logic/tables/database.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/openings.h"
#include "ui/news/badge_system.h"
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

std::string multiplier(float factor) { return "x" + data::NumberToString(factor, 2); }
}  // namespace

void MilestoneRow::show(const std::string& now, const std::string& next, const std::string& toGo,
                        float share) {
  Now->text = now;
  Next->text = next;
  ToGo->text = toGo;
  Fill->fill = std::clamp(share, 0.f, 1.f);
}

void PrestigeBoostCell::show(const std::string& buffId, float value) {
  if (const auto* art = Binder::ArtResources->RewardItems.GetResourceForBuff(buffId))
    m_icon->sprite = art->SmallSprite;
  m_name->text = L(data::buffName(buffId));
  m_value->text = "+" + data::NumberToString(value * 100, 0) + "%";
}

void PrestigeBoostCell::Initialise(const std::string& buffId, int level) {
  m_buff = buffId;
  m_level = level;
  const double cost = GameLogic::GetCostForPrestigeBuffLevel(level);
  const bool canPay = GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency) >= cost;
  show(buffId, GameLogic::database<data::PrestigeBuffValuesDatabase>().value(buffId, level));
  m_price->text = tokens(cost);
  m_cellButton->object().setActive(true);
  m_cellButton->sprite = canPay ? "button-gold" : "button-grey";
}

void PrestigeBoostCell::showOwned(const std::string& buffId) {
  show(buffId, GameLogic::GetBuffValue(GameLogic::player(), buffId));
  m_cellButton->object().setActive(false);
}

void PrestigeBoostCell::OnBuy() {
  if (GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency) <
      GameLogic::GetCostForPrestigeBuffLevel(m_level))
    return;
  GameLogic::execute(GameLogic::CmdBuyPrestigeBuff(m_buff, m_level));
}

// ---- the panel

void SlidingStoryPanel::enabled() {
  SlidingPanel::enabled();
  on(GameLogic::playerEvents().ResourcesGained, &SlidingStoryPanel::onGained);
  on(GameLogic::shopEvents().PrestigeBuffPurchased, &SlidingStoryPanel::onBought);
}

std::string SlidingStoryPanel::title() const { return L("PRESTIGE_TITLE_PRESTIGE"); }

// Whoever can begin anew is shown that first, then what he can buy.
void SlidingStoryPanel::onPreShow(const std::any& parameter) {
  SlidingPanel::onPreShow(parameter);
  const int* tab = std::any_cast<int>(&parameter);
  const auto badges = Binder::System<BadgeSystem>;
  const bool canBuy = badges && !badges->GetBadgeState(BadgeIDs::HUD_PRESTIGE_BADGE_ID).IsNone();
  setActiveTabIndex(GameLogic::PlayerCanPrestige(GameLogic::player()) ? MAIN_TAB_ADVENTURE_INDEX
                    : canBuy                                          ? MAIN_TAB_BOOST_STORE_INDEX
                    : tab && *tab >= 0                                ? *tab
                                                                      : m_activeTabIdx);
}

void SlidingStoryPanel::_ReturnToOnslaught() {
  if (Binder::System<MenuSystem>->InTransition() || Binder::System<TransitionSystem>->InPrestigeTransition())
    return;
  App::Binder::EventBus.HardReset(App::GameLoadType::SwitchToStory);
}

void SlidingStoryPanel::setActiveTabIndex(int index) {
  const bool hunts = GameLogic::player().IsInBossHunt();
  openTab(std::clamp(index, MAIN_TAB_ADVENTURE_INDEX, MAIN_TAB_BOOST_OVERVIEW_INDEX),
          data::MenuContentType::CampaignContent);
  m_bossHuntLeavePanel->setActive(hunts);
  m_prestigeTab->setActive(!hunts && m_activeTabIdx == MAIN_TAB_ADVENTURE_INDEX);
  m_boostStoreTab->setActive(!hunts && m_activeTabIdx != MAIN_TAB_ADVENTURE_INDEX);
  refresh();
  layOutNow(object());
  m_scrollRect->setPosition({0, 1});
}

void SlidingStoryPanel::refresh() {
  m_tokens->text = data::NumberToString(
      GameLogic::player().wallet.getResourceAmount(ResourceType::PrestigeCurrency), 0, true);
  m_noBoosts->object().setActive(m_activeTabIdx == MAIN_TAB_BOOST_OVERVIEW_INDEX &&
                                 GameLogic::BoostsEmpty(GameLogic::player()));
  if (m_activeTabIdx == MAIN_TAB_ADVENTURE_INDEX)
    RefreshPrestigePanel();
  else if (m_activeTabIdx == MAIN_TAB_BOOST_STORE_INDEX)
    refreshBoosts();
  else
    showOwnedBoosts();
}

void SlidingStoryPanel::RefreshPrestigePanel() {
  using namespace GameLogic;
  const Player& player = GameLogic::player();
  const double reward = GetTotalPrestigeCurrencyAwardedAtPrestige(player);
  const auto* row = GetRewardsForPrestigeLevel(player.progress.getCurrentFloor());
  m_prestigeCurrencyRewardText->text = "+" + data::NumberToString(reward, 0, true);
  m_berserkCandyRewardText->text = "+" + std::to_string(row ? row->m_potionFrenzy : 0);

  const auto way = GetNextDistrictMilestone(player), missions = GetPrestigeMissionProgress(player);
  m_districtMilestoneNormalToggle->object().setActive(!IsMaxDistrictMilestone(player));
  m_districtMilestoneNormalToggle->show(tokens(GetDistrictMilestoneReward(player, false)),
                                        tokens(GetDistrictMilestoneReward(player, true)),
                                        L("PRESTIGE_DISTRICTS_TO_GO", way.required - way.complete),
                                        float(way.complete) / float(std::max(way.required, 1)));
  m_missionMilestoneNormalToggle->object().setActive(!IsMaxMissionMilestone(player) && missions.required > 0);
  m_missionMilestoneNormalToggle->show(multiplier(GetMissionMilestoneMultiplier(player, false)),
                                       multiplier(GetMissionMilestoneMultiplier(player, true)),
                                       L("PRESTIGE_MISSIONS_TO_GO", missions.required - missions.complete),
                                       float(missions.complete) / float(std::max(missions.required, 1)));
  m_prestigeButton->interactable = PlayerCanPrestige(player) && !player.squad.BerserkActive;
  m_prestigePlate->sprite = m_prestigeButton->interactable ? "button-gold" : "button-grey";
}

void SlidingStoryPanel::refreshBoosts() {
  const auto& offers = GameLogic::player().shop.PrestigeBuffOffers;
  for (auto& cell : m_cells) cell->object().setActive(false);
  for (size_t i = 0; i < offers.size(); ++i) cell(i).Initialise(offers[i].BuffId, offers[i].Level);
}

void SlidingStoryPanel::showOwnedBoosts() {
  for (auto& cell : m_cells) cell->object().setActive(false);
  size_t shown = 0;
  for (auto& [id, levels] : GameLogic::player().collection.PrestigeBuffs) {
    if (!levels.empty()) cell(shown++).showOwned(id);
  }
}

PrestigeBoostCell& SlidingStoryPanel::cell(size_t index) {
  while (m_cells.size() <= index) {
    m_cells.push_back(resources()
                          .instantiate("Prefabs/UI/Story/PrestigeBoostCell", *VerticalGroup)
                          ->find<PrestigeBoostCell>());
  }
  m_cells[index]->object().setActive(true);
  return *m_cells[index];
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
