#include "screens/squad/strength_cells.h"

#include <algorithm>
#include <cmath>

#include "data/config/tutorials.h"
#include "data/economy/squad.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_tables.h"
#include "data/skills/skill_texts.h"
#include "engine/content/call.h"
#include "engine/motion/animator.h"
#include "fight/squad/squad_perk_system.h"
#include "fight/squad/squad_strength.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/widgets/button_fx.h"
#include "ui/widgets/turbo_click.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(ItemCell)
DEFINE_COMPONENT(PerkItemCell)
SPENDING_CALLS(PerkItemCell, _OnUpgradeButtonClicked)

using data::BaseStat, data::FeatureType, data::L, data::ResourceType;

namespace {
constexpr Colour tooDear{1, 0.69f, 0.66f, 1}, affordable{1, 1, 1, 1};
constexpr Colour plainRow{1, 1, 1, 1}, stripedRow{0.94f, 0.89f, 0.84f, 1};

double ownedAmount(ResourceType type) { return GameLogic::player().wallet.getResourceAmount(type); }
std::string priced(const char* icon, double amount) {
  return IconLocaliser::FormatIcon(icon) + " " +
         BigNumberFormatter::NumberToString(std::ceil(amount), 0, true);
}

std::string percentage(double bonus) { return MenuHelpers::BigModifierToString(bonus, true, 0, true, false); }
}  // namespace

// ---- Cells for squad stats

void ItemCell::enabled() {
  on(CellButton->onClickRefused, &ItemCell::onClickRefused);
  // Until the player knows the game's main loop, each level takes a tap of its own.
  CellButton->object().findHere<TurboClick>()->setEnabled(
      GameLogic::player().progress.hasCompletedAllTutorialsInCategory(
          App::ConfigTutorials::CORE_LOOP_TUTORIALS));
}
void ItemCell::onClickRefused() { showMissingItem(*CellButton, "ITEM_SOFT_CURRENCY"); }

void ItemCell::initialize(BaseStat stat) {
  m_stat = stat;
  Icon->sprite = data::squadStatOf(stat)->icon;
  Title->text = L(data::squadStatOf(stat)->title);
  refresh();
}

void ItemCell::refresh() {
  const auto& stats = GameLogic::player().squad.Stats;
  const int level = stats.GetStatLevel(m_stat);
  const double cost = std::ceil(stats.CostToLevelUp(m_stat, level + 1));  // coins are paid as a whole number
  GameLogic::SquadStats next = stats;
  next.SetStatLevel(m_stat, level + 1);
  // Round first, so that the gain is the difference between the displayed bonuses.
  const double bonus = std::round(stats.GetBuffForStat(m_stat) * 100) / 100;
  PowerBonus->text = percentage(bonus);
  Gain->text = IconLocaliser::FormatIcon("up") + " " +
               percentage(std::round(next.GetBuffForStat(m_stat) * 100) / 100 - bonus);
  LevelText->text = L("PERKS_LV", level + 1);
  Price->text = priced("coin", cost);
  CellButton->interactable = ownedAmount(ResourceType::Coin) >= cost;
  ButtonPlate->sprite = CellButton->interactable ? "button-gold" : "button-grey";
  Price->colour = CellButton->interactable ? affordable : tooDear;
}

void ItemCell::onUpgradeButtonClicked() {
  if (!GameLogic::CmdRankUpSquadStats(m_stat)) return;
  if (const auto moves = object().findHere<Animator>()) moves->play("SquadStatsBump");
  // While the button is held, only the first purchase shows sparks: more would cover the price.
  if (CellButton->object().findHere<TurboClick>()->ClickCounter <= 1)
    playFXButton(FXType::Perks, CellButton->object(), object(), Colour::named("gold"));
  playSound(data::AudioSourceType::SfxUi_Upgrade1);
  refresh();
}

// ---- Cells that sell squad perks

void PerkItemCell::enabled() {
  on(m_cellButton->object().findHere<Button>()->onClickRefused, &PerkItemCell::onClickRefused);
}
void PerkItemCell::onClickRefused() {
  if (!GameLogic::Binder::SquadPerkSystem->IsMaxedOut(m_perk))
    showMissingItem(*m_cellButton->object().findHere<Button>(), "ITEM_PERK_CURRENCY");
}

void PerkItemCell::Initialise(const std::string& perkId, data::SquadUpgradeStatType type, bool striped) {
  object().findHere<Image>()->colour = striped ? stripedRow : plainRow;
  if (std::exchange(m_perk, perkId) != perkId) m_cellButton->object().findHere<Button>()->markActionChanged();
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
    const int now =
        GameLogic::player().squad.Stats.GetStatLevel(data::squadStats[size_t(m_statType)].stat) + 1;
    m_unlocksAtLvlText->text =
        data::LI("PERKS_LOCKED_LV_REQUIRED", data::squadStats[size_t(m_statType)].icon, needed);
    m_progressText->text = std::to_string(now) + "/" + std::to_string(needed);
    m_progress->fill = needed > 0 ? std::min(1.f, float(now) / float(needed)) : 1;
    return;
  }
  if (level == 0 && !std::exchange(m_hasOpened, true)) start(open());
  m_name->text = L(row->m_translateStringIdName);
  m_description->text = data::describePerk(*row, level, GameLogic::database<data::SkillEffectDatabase>());
  const int cost = perks.GetCostForPerk(m_perk);
  const bool isFull = perks.IsMaxedOut(m_perk), canPay = !isFull && ownedAmount(ResourceType::Perk) >= cost;
  m_icon->sprite = row->m_perkImageId;
  m_icon->object().setActive(level > 0);
  m_iconLocked->setActive(level == 0);
  m_levelGroup->setActive(level > 0);
  m_level->text = std::to_string(level);
  m_price->text = isFull ? L("UI_MESSAGE_MAX") : priced("energy", cost);
  m_price->colour = canPay || isFull ? affordable : tooDear;
  m_cellButton->sprite = isFull ? "button-paper" : canPay ? "button-green" : "button-grey";
  m_cellButton->object().findHere<Button>()->interactable = canPay;
}

Routine<> PerkItemCell::open() {
  // Wait for the next frame: if the cell was created in this one, its Animator is not ready yet.
  co_await nextFrame();
  object().findHere<Animator>()->play("SquadPerkUnlock");
}

void PerkItemCell::_OnUpgradeButtonClicked() {
  if (!GameLogic::CmdBuySquadPerkUpgrade(m_perk)) return;
  if (const auto moves = object().findHere<Animator>()) moves->play("SquadPerkUpgrade");
  playFXButton(FXType::Perks, m_cellButton->object(), object(), Colour::named("gold"));
  Refresh();
}
}  // namespace PlayerView
