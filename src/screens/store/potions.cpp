#include "screens/store/potions.h"

#include "data/balance/config_meta.h"
#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/formats/utf8.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/potions.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/resources.h"
#include "player/commands/store.h"
#include "player/profile/player.h"
#include "ui/hud/hud_art.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/mini_popup.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PotionCell)
DEFINE_COMPONENT(FomoMiniPopupContent)
SPENDING_CALLS(PotionCell, onClick)

using data::AudioSourceType, data::L, data::PotionType;
using GameLogic::player;

namespace {
struct Words {
  PotionType potion;
  const char *title, *description, *button;
};
constexpr Words potionWords[] = {
    {PotionType::Revive, "MINIPOPUP_REVIVE_TITLE", "MINIPOPUP_REVIVE_DESCRIPTION", "UI_PROMPT_DRINK"},
    {PotionType::Frenzy, "MINIPOPUP_FRENZY_TITLE", "MINIPOPUP_FRENZY_DESCRIPTION", "UI_PROMPT_DRINK"},
    {PotionType::Boss, "MINIPOPUP_BOSS_POTION_TITLE", "MINIPOPUP_BOSS_POTION_DESCRIPTION", "UI_PROMPT_USE"}};

int potions(PotionType type) { return player().wallet.getPotionAmount(type); }

// Shows the player the potion that he buys. He pays and gets it when he closes the ceremony.
Routine<> showThenBuy(PotionType type, GameLogic::Price price) {
  GameLogic::Reward potion;
  potion.addPotionDrop(type, 1);
  const auto words = std::ranges::find(potionWords, type, &Words::potion);
  co_await showAboveUntilClosed(
      menus::Rewards{.rewards = {potion},
                     .granted = true,  // the ceremony only shows the potion
                     .title = upperCase(L("CEREMONY_TITLE_SUCCESS")),
                     .header = L("CEREMONY_CONSUMABLE_PURCHASE_RESULT") + " " + L(words->title)});
  GameLogic::CmdBuyPotion(type, price);
}
}  // namespace

// ---- A potion in a list

void PotionCell::initialize(PotionType type, bool stripedRow) {
  m_type = type;
  const auto& pictures = App::ConfigUi::pictures().POTION_TYPE_SPRITES;
  if (const auto picture = pictures.find(type); picture != pictures.end()) Icon->sprite = picture->second;
  Bg->alpha = stripedRow ? 0.8f : 1.f;
  const auto said = std::ranges::find(potionWords, type, &Words::potion);
  if (said == std::end(potionWords)) return;
  Title->text = upperCase(L(said->title));
  Description->text = L(said->description);
  m_use = upperCase(L(said->button));
  CellButton->setCellButtonStyle(CellButtonType::DrinkDisabled, m_use);
}

void PotionCell::refresh(int owned, Status status, const GameLogic::Price& price) {
  Remaining->text = "x" + CostLocaliser::FormatCurrency(owned);
  if (status == Status::PURCHASE)
    CellButton->setCellButtonStyle(CellButtonType::Get, amountsAsText(price));
  else
    CellButton->setCellButtonStyle(
        status == Status::USE ? CellButtonType::Drink : CellButtonType::DrinkDisabled, m_use);
}

// Uses or buys a potion, depending on its type and on how many the player has.
void PotionCell::onClick() {
  // Do nothing for XP potions: they are used in a monster's profile.
  if (CellButton->ActiveType == CellButtonType::DrinkDisabled || m_type == PotionType::Xp) return;
  // Buy a revive potion even if the player has some: revive potions can be used only after a defeat.
  if (m_type == PotionType::Revive || potions(m_type) < 1) {
    buy();
  } else if (m_type == PotionType::Frenzy) {
    playSound(AudioSourceType::SfxUi_UsePotion);
    GameLogic::Binder::BerserkSystem->StartBerserk();  // StartBerserk() also removes the potion
  } else {
    playSound(AudioSourceType::SfxUi_ButtonGeneric);
    GameLogic::CmdGainPotions(m_type, -1);
    GameLogic::CmdStartBossTrain(App::ConfigMeta::BOSS_POTION_NUM_BOSSES);
  }
  refresh(potions(m_type), Status::DISABLED);
}

void PotionCell::buy() {
  const GameLogic::Price price = GameLogic::priceOfPotion(m_type);
  if (isFree(price)) return;  // this potion cannot be bought now
  if (canPay(price))
    GameLogic::execute(showThenBuy(m_type, price));
  else
    replaceTopMenu(menus::TooDear{price});
}

// ---- The popup that offers to revive the squad

void FomoMiniPopupContent::onPreShow() {
  const int salts = potions(PotionType::Revive);
  if (const auto monster = player().squad.ActiveCharacter(); monster && monster->MonsterInstanceData)
    m_portrait->sprite =
        std::string(MonsterVisualUtils::GetMonsterProfilePortraitSprite(monster->MonsterInstanceData->Id()));
  m_remaining->text = "x" + CostLocaliser::FormatCurrency(salts);
  showBoss();
  const auto frame = dynamic_cast<MiniPopupMenu*>(m_contentMenu.get());
  if (!frame) return;
  const std::string price = amountsAsText(GameLogic::priceOfPotion(PotionType::Revive));
  frame->populateLayout(
      {.TitleText = L("HUD_KNOCKED_DOWN_TITLE"), .ButtonText = "UI_PROMPT_USE", .HideCloseButton = true},
      true, {}, {.OverrideButtonText = salts > 0 ? "" : price});
}

// Shows how much health the boss has left.
void FomoMiniPopupContent::showBoss() {
  m_boss->setActive(GameLogic::isBossFight());
  if (!m_boss->active()) return;
  const std::string& boss = GameLogic::activeRun()->BossId;
  m_bossFace->sprite = portraitOfBoss(boss);
  m_bossName->text = nameOfBoss(boss);
  m_bossLife->fill = float(GameLogic::healthLeftToBosses());
}

// Accepts the offer to revive the squad if the player has a revive potion or enough gems. Otherwise, shows
// how many gems are missing.
bool FomoMiniPopupContent::onMainButtonClicked() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return true;
  const GameLogic::Price price = GameLogic::priceOfPotion(PotionType::Revive);
  if (potions(PotionType::Revive) < 1 && !canPay(price)) {
    openAbove(menus::TooDear{price});  // this popup stays open behind the new one
    return true;
  }
  const auto revive = m_shown.UsageCallback;
  if (revive) revive(true, false);
  _Close();
  return true;
}
}  // namespace PlayerView
