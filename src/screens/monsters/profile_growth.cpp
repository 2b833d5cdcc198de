#include "screens/monsters/profile_growth.h"

#include "core/root/binder.h"
#include "data/enums/feature_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/monsters/growth.h"
#include "player/monsters/monster_utils.h"
#include "screens/monsters/profile.h"
#include "ui/openings/popups.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/turbo_click.h"
#include "ui/widgets/words.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(MonsterProfileLvlInformation)
DEFINE_COMPONENT(MonsterProfileEvoInformation)

using GameLogic::player;
using enum SuperButton::ButtonState;

// ---- Buying levels

LevelUpLook levelUpLook(const GameLogic::MonsterInstanceData& monster) {
  using enum LevelUpLook::State;
  const int rank = player().progress.Rank;
  if (!isUnlocked(data::FeatureType::Monster_Leveling)) return {Locked};
  if (MonsterUtils::IsLevelCapped(monster.Level, rank, true)) return {Last};
  if (MonsterUtils::IsLevelCapped(monster.Level, rank)) return {Capped};
  return {MonsterUtils::CanLevelUp(player(), monster) ? Ready : TooDear,
          MonsterUtils::GetXpRequiredForMonsterLevel(monster.Level + 1)};
}

void MonsterProfileLvlInformation::enabled() {
  on(m_levelUpButton->onClickRefused, &MonsterProfileLvlInformation::onClickRefused);
}
// Explains why the player cannot buy the next level, unless the profile already shows the reason.
void MonsterProfileLvlInformation::onClickRefused() {
  using enum LevelUpLook::State;
  const auto state = m_data ? levelUpLook(*m_data).state : Last;
  if (state == TooDear) showMissingItem(*m_levelUpButton, "ITEM_XP_POTION");
  if (state == Locked)
    openRequiredDistrictTooltip(m_levelUpButton->object(), "UI_PROMPT_LVL_UP",
                                data::FeatureType::Monster_Leveling);
}

void MonsterProfileLvlInformation::Initialise(Ref<GameLogic::MonsterInstanceData> monster) {
  // Switch the button off for a moment. It then shows the price for the new monster at once, without a
  // transition.
  if (m_data != monster) {
    m_levelUpButton->object().setActive(false);
    // A finger may still hold the button for the monster before. Lifting it must buy nothing for this one.
    if (App::Binder::Touch) App::Binder::Touch->skipClickOn(m_levelUpButton->object());
  }
  m_data = monster;
  CheckIfCanLevelUp();
}

void MonsterProfileLvlInformation::CheckIfCanLevelUp() {
  using enum LevelUpLook::State;
  constexpr Vector2 aboveButton{0, 40}, inItsPlace{0, -90};
  const auto [state, snacks] = levelUpLook(*m_data);
  SuperButton& button = *m_levelUpButton;
  say(*m_monsterLevelText, state == Last ? "MONSTER_MAX_LVL" : "MONSTER_LVL", m_data->Level + 1);
  setAnchoredPosition(*m_monsterLevelGroup, state == Last ? inItsPlace : aboveButton);
  m_monsterCappedText->setActive(state == Capped);
  button.object().setActive(state != Last);
  button.interactable = state == Ready;
  button.SetState(state == Ready ? CTA : Standard);
  say(button, state == Capped ? "UI_PROMPT_LIMIT_REACHED" : "UI_PROMPT_LVL_UP", player().progress.Rank + 1);
  if (state == Ready || state == TooDear)
    button.SetCost({.potions = {{data::PotionType::Xp, snacks}}});
  else
    button.hideCost();
  button.setExtraContent({});
  if (state == Locked) NUFUtils::UpdateInteractabilityState(button, data::FeatureType::Monster_Leveling);
}

void MonsterProfileLvlInformation::refreshIfLevelIsLast() {
  if (levelUpLook(*m_data).state == LevelUpLook::State::Last) CheckIfCanLevelUp();
}

void MonsterProfileLvlInformation::_OnClick() {
  if (!m_buying.running() && levelUpLook(*m_data).state == LevelUpLook::State::Ready)
    start(m_buying, buyLevel());
}

Routine<> MonsterProfileLvlInformation::buyLevel() {
  const auto bought = co_await GameLogic::execute(GameLogic::CmdBuyMonsterLevel(m_data->Id()));
  if (!bought.Data()) m_levelUpButton->object().findHere<TurboClick>()->stopRepeating();
}

// ---- Buying steps of evolution

std::function<std::string()> enhanceLabel(const GameLogic::MonsterInstanceData& monster) {
  const auto [steps, materials, evolves] = MonsterUtils::affordableEnhancements(player(), monster);
  const auto icon =
      MonsterVisualUtils::GetMaterialImageId(MonsterUtils::costOfNextStep(monster.EvoEnhancement()).tier);
  return [icon, steps, materials, evolves] {
    if (evolves) return data::LI("UI_PROMPT_EVOLVE", icon, materials);
    if (steps > 1) return data::LI("UI_PROMPT_MULTI_ENHANCE", icon, steps, materials);
    return data::LI("UI_PROMPT_ENHANCE", icon, materials);
  };
}

void MonsterProfileEvoInformation::Initialise(Ref<GameLogic::MonsterInstanceData> monster) {
  if (m_data != monster) m_button->object().setActive(false);
  m_data = monster;
  CheckIfCanEnhance();
  m_evoTierContainer->SetLevel(monster->EvoEnhancement());
}

void MonsterProfileEvoInformation::CheckIfCanEnhance() {
  const bool isLast = m_data->IsMaxEvo();
  m_evolutionDescriptionText->object().parent()->setActive(isLast);
  m_button->object().setActive(!isLast);
  if (isLast)
    return m_evolutionDescriptionText->setTranslatedText([id = m_data->Id()] {
      return data::L("REWARD_EVOLUTION_DESC", MonsterVisualUtils::GetMonsterNameFromID(id));
    });
  const bool canEnhance = MonsterUtils::CanAffordNextEnhancement(player(), *m_data);
  m_button->interactable = true;
  m_button->setExtraContent({});
  m_button->SetState(canEnhance ? CTA : Standard);
  if (canEnhance) return m_button->setTranslatedText(enhanceLabel(*m_data));
  say(*m_button, "UI_PROMPT_CRAFT");
  NUFUtils::UpdateInteractabilityState(*m_button, data::FeatureType::Store);
}

void MonsterProfileEvoInformation::enabled() {
  on(m_button->onClickRefused, &MonsterProfileEvoInformation::onClickRefused);
}
void MonsterProfileEvoInformation::onClickRefused() {
  openRequiredDistrictTooltip(m_button->object(), "UI_PROMPT_CRAFT", data::FeatureType::Store);
}

void MonsterProfileEvoInformation::_OnClick() {
  if (m_buying.running()) return;
  if (m_button->State() == Standard) Craft();
  if (m_button->State() == CTA) start(m_buying, Enhance());
}

void MonsterProfileEvoInformation::Craft() {
  object().findHereOrAbove<MonsterProfilePanel>()->m_monsterProfileAnimator->SetDefault();
  openAbove(menus::MonsterCraft{.monster = m_data});
}

// Buys all enhancements that the player can pay for, up to the monster's next tier.
Routine<> MonsterProfileEvoInformation::Enhance() {
  const auto steps = MonsterUtils::affordableEnhancements(player(), *m_data);
  const auto ceremonies = object().findHereOrAbove<MonsterProfilePanel>()->m_monsterProfileAnimator;
  // Load the scene of the evolution now: later, loading would interrupt the animation.
  if (steps.canEvolve) ceremonies->setUpEvoScene();
  const auto grown =
      co_await GameLogic::execute(GameLogic::CmdBuyMonsterEvo(m_data->Id(), steps.timesToEnhance));
  if (!grown.Data()) ceremonies->takeDownEvoScene();
}
}  // namespace PlayerView
