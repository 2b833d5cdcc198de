#include "screens/squad/squad_panel.h"

#include <cmath>

#include "data/economy/squad.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/skills/skill_tables.h"
#include "data/skills/skill_texts.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/combat/berserk_system.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/squad_strength.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/queries.h"
#include "logic/events/collection_events.h"
#include "logic/events/player_events.h"
#include "logic/player/player.h"
#include "logic/squad/squad_perk_system.h"
#include "logic/tables/database.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/button_fx.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(SquadStatCell)
DEFINE_COMPONENT(PerkItemCell)
DEFINE_COMPONENT(SlidingInventoryMenu)

using data::BaseStat, data::FeatureType, data::L, data::ResourceType, data::SquadUpgradeStatType;

namespace {
struct Strength {
  SquadUpgradeStatType upgrade;
  BaseStat stat;
  const char *title, *icon;
  FeatureType feature;
};
constexpr std::array<Strength, 3> strengths = {{
    {SquadUpgradeStatType::AttackDamage, BaseStat::AttackDamage, "STAT_NAME_ATTACK_DAMAGE", "attack",
     FeatureType::SquadStats_AttackTab},
    {SquadUpgradeStatType::SkillDamage, BaseStat::SkillDamage, "STAT_NAME_SKILL_DAMAGE", "skill-damage",
     FeatureType::SquadStats_SkillTab},
    {SquadUpgradeStatType::MaxHealth, BaseStat::MaxHealth, "STAT_NAME_MAX_HEALTH", "health",
     FeatureType::SquadStats_HealthTab},
}};
constexpr double drinkSeconds = 1.2;  // as long as its animation
constexpr Colour tooDear{1, 0.69f, 0.66f, 1}, affordable{1, 1, 1, 1};

const Strength& strengthOf(BaseStat stat) { return *std::ranges::find(strengths, stat, &Strength::stat); }
double held(ResourceType type) { return GameLogic::player().wallet.getResourceAmount(type); }
std::string priced(const char* icon, double amount) {
  return data::FormatIcon(icon) + " " + data::NumberToString(std::ceil(amount), 0, true);
}
}  // namespace

// ---- a strength

void SquadStatCell::enabled() { on(CellButton->OnClick, &SquadStatCell::OnBuy); }  // while it is held

void SquadStatCell::Initialise(BaseStat stat) {
  m_stat = stat;
  Icon->sprite = strengthOf(stat).icon;
  Title->text = L(strengthOf(stat).title);
  Refresh();
}

void SquadStatCell::Refresh() {
  const auto& stats = GameLogic::player().squad.Stats;
  const int level = stats.GetStatLevel(m_stat);
  const double now = stats.GetBuffForStat(m_stat), cost = stats.CostToLevelUp(m_stat, level + 1);
  GameLogic::SquadStats next = stats;
  next.SetStatLevel(m_stat, level + 1);
  PowerBonus->text = "+" + data::NumberToString((now - 1) * 100, 0, true) + "%";
  Gain->text = data::FormatIcon("up") + " +" +
               data::NumberToString((next.GetBuffForStat(m_stat) - now) * 100, 0, true) + "%";
  LevelText->text = L("PERKS_LV", level + 1);
  Price->text = priced("coin", cost);
  CellButton->interactable = held(ResourceType::Coin) >= cost;
  ButtonPlate->sprite = CellButton->interactable ? "button-gold" : "button-grey";
  Price->colour = CellButton->interactable ? affordable : tooDear;
}

void SquadStatCell::OnBuy() {
  const auto& stats = GameLogic::player().squad.Stats;
  if (held(ResourceType::Coin) < stats.CostToLevelUp(m_stat, stats.GetStatLevel(m_stat) + 1)) return;
  GameLogic::CmdRankUpSquadStats(m_stat);
  if (const auto moves = object().find<Animator>()) moves->play("SquadStatsBump");
  sound(data::AudioSourceType::SfxUi_Upgrade1);
  Refresh();
}

// ---- a perk

void PerkItemCell::Initialise(const std::string& perkId, SquadUpgradeStatType type) {
  m_perk = perkId;
  m_statType = type;
  Refresh();
}

void PerkItemCell::Refresh() {
  const auto& perks = *GameLogic::Binder::SquadPerkSystem;
  const auto* row = GameLogic::tableRow<data::PerkSkillDatabase>(m_perk);
  if (!row) return object().setActive(false);
  const int level = perks.GetPerkLevel(m_perk), needed = perks.GetUnlockLevel(m_perk);
  const bool isOpen = level > 0 || perks.HasEnoughLevelToUnlock(m_perk, m_statType);
  m_perkDetailsToggle->setActive(isOpen);
  m_unlocksAtLvlToggle->setActive(!isOpen);
  if (!isOpen) {
    const int now = GameLogic::player().squad.Stats.GetStatLevel(strengths[size_t(m_statType)].stat);
    m_unlocksAtLvlText->text =
        data::LI("PERKS_LOCKED_LV_REQUIRED", strengths[size_t(m_statType)].icon, needed);
    m_progressText->text = std::to_string(now) + "/" + std::to_string(needed);
    m_progress->fill = needed > 0 ? std::min(1.f, float(now) / float(needed)) : 1;
    return;
  }
  m_name->text = L(row->m_translateStringIdName);
  m_description->text = data::describePerk(*row, level, GameLogic::database<data::SkillEffectDatabase>());
  m_icon->sprite = row->m_perkImageId;
  m_icon->object().setActive(level > 0);
  m_iconLocked->setActive(level == 0);
  m_levelGroup->setActive(level > 0);
  m_level->text = std::to_string(level);
  const int cost = perks.GetCostForPerk(m_perk);
  const bool isFull = perks.IsMaxedOut(m_perk), canPay = !isFull && held(ResourceType::Perk) >= cost;
  m_price->text = isFull ? L("UI_MESSAGE_MAX") : data::FormatIcon("energy") + " " + std::to_string(cost);
  m_price->colour = canPay || isFull ? affordable : tooDear;
  m_cellButton->sprite = isFull ? "button-paper" : canPay ? "button-green" : "button-grey";
}

void PerkItemCell::OnBuy() {
  const bool isNew = !GameLogic::Binder::SquadPerkSystem->HasUnlockedPerk(m_perk);
  if (!GameLogic::CmdBuySquadPerkUpgrade(m_perk)) return;
  if (const auto moves = object().find<Animator>())
    moves->play(isNew ? "SquadPerkUnlock" : "SquadPerkUpgrade");
  playFXButton(FXType::Perks, m_cellButton->object(), object(), Colour::named("gold"));
  Refresh();
}

// ---- the panel

void SlidingInventoryMenu::enabled() {
  SlidingPanel::enabled();
  on(GameLogic::collectionEvents().SquadStatUpped, &SlidingInventoryMenu::onUpped);
  on(GameLogic::playerEvents().ResourcesGained, &SlidingInventoryMenu::onGained);
}

void SlidingInventoryMenu::onPreShow(const std::any& parameter) {
  SlidingPanel::onPreShow(parameter);
  const int* tab = std::any_cast<int>(&parameter);
  setActiveTabIndex(tab && *tab >= 0 ? *tab : m_activeTabIdx);
}

std::string SlidingInventoryMenu::title() const { return L("PERKS_TITLE"); }

void SlidingInventoryMenu::setActiveTabIndex(int index) {
  openTab(std::clamp(index, 0, ITEMS_TAB_INDEX), data::MenuContentType::SquadBuffsContent);
  reconstructContent();
}

void SlidingInventoryMenu::reconstructContent() {
  const bool drinks = m_activeTabIdx == ITEMS_TAB_INDEX;
  m_upgradesSectionToggle->setActive(!drinks);
  m_consumablesSectionToggle->setActive(drinks);
  if (drinks) return showPotion();
  MainCell->Initialise(strengths[size_t(m_activeTabIdx)].stat);
  ReconstructPerkCells();
  m_scrollRect->setPosition({0, 1});
}

// All that can be bought, and the next one that cannot.
void SlidingInventoryMenu::ReconstructPerkCells() {
  const auto type = strengths[size_t(m_activeTabIdx)].upgrade;
  std::vector<std::string> shown;
  if (isUnlocked(FeatureType::SquadStats_Perks)) {
    for (auto* row : GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(type)) {
      shown.push_back(row->m_id);
      if (!GameLogic::Binder::SquadPerkSystem->HasEnoughLevelToUnlock(row->m_id, type)) break;
    }
  }
  while (m_perkItemCellList.size() < shown.size()) {
    SceneObject* cell = resources().instantiate("Prefabs/UI/Squad/PerkItemCell", *VerticalGroup);
    m_perkItemCellList.push_back(cell->find<PerkItemCell>());
  }
  for (size_t i = 0; i < m_perkItemCellList.size(); ++i) {
    m_perkItemCellList[i]->object().setActive(i < shown.size());
    if (i < shown.size()) m_perkItemCellList[i]->Initialise(shown[i], type);
  }
  PerkCountText->text = data::NumberToString(held(ResourceType::Perk), 0, true);
}

void SlidingInventoryMenu::update() {
  for (size_t tab = 0; tab < strengths.size(); ++tab) {
    const bool isOpen = isUnlocked(strengths[tab].feature);
    TabRow->children()[tab]->find<Button>()->interactable = isOpen;
  }
  if (m_activeTabIdx == ITEMS_TAB_INDEX) return showPotion();
  if (!std::exchange(m_queuedRefresh, false)) return;
  MainCell->Refresh();
  ReconstructPerkCells();
}

void SlidingInventoryMenu::showPotion() {
  const auto rage = GameLogic::Binder::BerserkSystem;
  const int potions = GameLogic::player().wallet.getPotionAmount(data::PotionType::Frenzy);
  const bool rages = GameLogic::player().squad.BerserkActive;
  m_amountText->text = "x" + std::to_string(potions);
  const bool isOpen = isUnlocked(FeatureType::FrenzyPotions);
  m_drinkText->text = !isOpen ? whenUnlocked(FeatureType::FrenzyPotions)
                      : rages ? data::TimeToString(rage->BerserkSecondsRemaining())
                              : L("UI_PROMPT_DRINK");
  m_drinkPlate->sprite = isOpen && potions > 0 && !rages ? "button-gold" : "button-grey";
}

void SlidingInventoryMenu::OnUseConsumable() {
  const auto run = GameLogic::activeRun();
  if (!run || run->IsDead() || GameLogic::player().squad.BerserkActive || m_drinking.running() ||
      !isUnlocked(FeatureType::FrenzyPotions) ||
      GameLogic::player().wallet.getPotionAmount(data::PotionType::Frenzy) < 1)
    return;
  start(m_drinking, drink());
}

// The fight waits for it, and goes on whatever becomes of the panel.
Routine<> SlidingInventoryMenu::drink() {
  using GameLogic::GameplayState;
  {
    const Token input = Binder::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition);
    const bool fights = GameLogic::isFighting();
    if (fights) GameLogic::CmdChangeGameplayState(GameplayState::WAITING);
    const Token goesOn([fights] {
      const auto run = GameLogic::activeRun();
      if (fights && run && run->CurrentGameplayState == GameplayState::WAITING)
        GameLogic::CmdChangeGameplayState(GameplayState::ACTION);
    });
    sound(data::AudioSourceType::SfxBerserk_Activation);
    sound(data::AudioSourceType::SfxBerserk_String_Cres);
    Potion->find<Animator>()->play("Drink");
    co_await unscaledSeconds(drinkSeconds);
    sound(data::AudioSourceType::SfxBerserk_Activation_Frame_Out);
  }
  GameLogic::Binder::BerserkSystem->StartBerserk();
  _Close();
}
}  // namespace PlayerView
