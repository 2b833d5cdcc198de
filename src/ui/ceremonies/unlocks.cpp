#include "ui/ceremonies/unlocks.h"

#include <algorithm>

#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "engine/motion/tween.h"
#include "fight/commands/run.h"
#include "fight/dungeon/active_dungeon.h"
#include "platform/storage/key_value_storage.h"
#include "player/commands/execute.h"
#include "player/commands/resources.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/prizes.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(LevelUpAnimator)
DEFINE_COMPONENT(PlayerLevelUpCeremonyMenu)
DEFINE_COMPONENT(ItemUnlockCeremonyMenu)
DEFINE_COMPONENT(LocationEndCeremonyMenu)
DEFINE_COMPONENT(IAPPopupRewardCell)
DEFINE_COMPONENT(RewardedPopupContent)

using data::L;

void LevelUpAnimator::Initialise(double secondsPerRank, int gainedRanks) {
  m_duration = secondsPerRank;
  m_levelUpCount = gainedRanks;
  m_currentRank = GameLogic::player().progress.Rank - gainedRanks;
  m_LevelText->text = std::to_string(m_currentRank);
  m_maxLevelToggle->setActive(false);
  m_progressBar->setNormalizedValue(0);
}

Routine<> LevelUpAnimator::count() {
  const auto fill = [this](float to, double seconds) {
    m_LevelText->text = std::to_string(m_currentRank);
    m_progressBar->animateToNormalizedValue(to, {.duration = seconds, .from = 0.f});
    return unscaledSeconds(seconds);
  };
  for (; m_levelUpCount > 0; --m_levelUpCount, ++m_currentRank) co_await fill(1, m_duration);
  co_await fill(GameLogic::getNormalizedProgressTowardsNextLevel(GameLogic::player()), 0.5);
  m_maxLevelToggle->setActive(GameLogic::MonsterUtils::IsLevelCapped(m_currentRank, 0, true));
}

// ---- A new rank

std::vector<Ref<SceneObject>> PlayerLevelUpCeremonyMenu::parts() const {
  auto parts = CeremonyReveal::parts();
  parts.insert(parts.end(), {DescriptionText->object(), DiamondRewardRoot, EnergyRewardRoot, Button});
  return parts;
}

void PlayerLevelUpCeremonyMenu::onPreShow() {
  CeremonyReveal::onPreShow();
  const int rank = GameLogic::player().progress.Rank;
  const GameLogic::LevelUpRules rules;
  m_deltaMaxEnergy = rules.getMaxEnergyForLevel(rank) - rules.getMaxEnergyForLevel(rank - 1);
  DescriptionText->text = "CONGRATULATIONS,\nYOU ARE NOW LEVEL " + std::to_string(rank) + "!";
  Level->Initialise(1, m_shown.ranks);
  DiamondRewardText->text = std::to_string(diamonds);
  EnergyRewardText->text = "MAX\n+" + std::to_string(m_deltaMaxEnergy);
}

Routine<> PlayerLevelUpCeremonyMenu::onShow() {
  const bool givesEnergy = m_deltaMaxEnergy > 0;
  dim();
  co_await seconds(0.6);
  co_await showBanner();
  co_await seconds(0.6);
  co_await showText(DescriptionText->object());
  co_await showText(TitleText);
  Level->Animate();
  co_await seconds(0.6);
  DiamondRewardRoot->rect->aside.x = givesEnergy ? -130 : 0;
  co_await drop(DiamondRewardRoot);
  EnergyRewardRoot->rect->aside.x = 130;
  if (givesEnergy) co_await drop(EnergyRewardRoot);
  co_await showRays();
  co_await seconds(1.35);
  co_await showButton(Button);
}

void PlayerLevelUpCeremonyMenu::onButtonClicked() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  GameLogic::CmdGainResources(data::ResourceType::Diamond, diamonds);
  GameLogic::execute(GameLogic::CmdEndGameplay(GameLogic::activeRun(), false));
  _Close();
}

// ---- A new item

std::vector<Ref<SceneObject>> ItemUnlockCeremonyMenu::parts() const {
  auto parts = CeremonyReveal::parts();
  parts.insert(parts.end(), {ItemRoot, Button});
  return parts;
}

void ItemUnlockCeremonyMenu::onPreShow() {
  CeremonyReveal::onPreShow();
  const auto& item = m_shown.item;
  if (!item.Item.Data) throw std::runtime_error("ItemUnlockCeremonyMenu was opened without an item");
  ItemIcon->sprite = item.Item.Data->m_spriteId;
  ItemName->text = upperCase(L(item.Item.Data->m_name));
  ItemLevel->text = L("PERKS_LV", item.Level);
  MenuHelpers::RefreshStarContainer(Stars->findAllWithin<Image>(true), item.Item.Rarity());
}

Routine<> ItemUnlockCeremonyMenu::onShow() {
  dim();
  co_await seconds(0.6);
  co_await showBanner();
  co_await seconds(0.6);
  co_await showText(TitleText);
  co_await seconds(0.6);
  co_await drop(ItemRoot);
  co_await showRays();
  co_await seconds(0.3);
  co_await showButton(Button);
}

// ---- The way to another city

void LocationEndCeremonyMenu::onPreShow() {
  const bool isOrdinary = !m_shown.IsRetirement && m_shown.CustomText.empty();
  HighlightsRoot->setActive(isOrdinary);
  LoadingText->text = m_shown.IsRetirement ? upperCase(L("ASCENSION_SCREEN_LOADING_TEXT"))
                      : isOrdinary         ? upperCase(L("LOCATION_END_LOADING_TEXT"))
                                           : m_shown.CustomText;
  showNextTip();
  Fill->fill = 0;
}

void LocationEndCeremonyMenu::showNextTip() {
  constexpr int tips = 33;
  constexpr auto TipIndex = "tip_index";
  auto& store = platform::storage();
  const int tip = std::clamp(store.TryGetValue<int32_t>(TipIndex).value_or(0), 0, tips - 1);
  store.SetValue(TipIndex, int32_t((tip + 1) % tips));
  DidYouKnowText->text = MenuHelpers::GetFormattedTip(StringUtils::Format("TIP_{0:000}", tip + 1),
                                                      *GameLogic::player().progress.CumulativeHeroStats);
}

void LocationEndCeremonyMenu::onLoadProgress(float share) {
  Sequence().then(tweenPropertyTo(*Fill, &Image::fill, share, 0.4)).start(object());
}

// ---- Several rewards

void IAPPopupRewardCell::InitForReward(const GameLogic::Reward& reward) {
  const auto prizes = CreateVisualInformationList(reward);
  Icon->sprite = prizes.empty() ? Sprite() : prizes.front().art->LargeSprite;
}

void RewardedPopupContent::InitRewardGrid(const std::vector<GameLogic::Reward>& rewards) {
  size_t next = 0;
  for (const auto& slot : RewardsGrid->children()) {
    slot->setActive(next < rewards.size());
    const auto cell = slot->findHere<IAPPopupRewardCell>();
    if (cell && next < rewards.size()) cell->InitForReward(rewards[next++]);
  }
}
std::string RewardedPopupContent::title() const { return L("REWARD_YOU_EARNED_2"); }
}  // namespace PlayerView
