#include "ui/ceremonies/unlocks.h"

#include <algorithm>

#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/motion/tween.h"
#include "fight/events/flow_events.h"
#include "platform/storage/key_value_storage.h"
#include "player/commands/resources.h"
#include "player/game_state.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
DEFINE_COMPONENT(LevelUpAnimator)
DEFINE_COMPONENT(PlayerLevelUpCeremonyMenu)
DEFINE_COMPONENT(ItemUnlockCeremonyMenu)
DEFINE_COMPONENT(LocationEndCeremonyMenu)
DEFINE_COMPONENT(RewardedPopupContent)

using data::L;

namespace {
std::vector<std::string> tips() {
  std::vector<std::string> tips;
  for (int number = 1; number <= 33; ++number) {
    const std::string tip = MenuHelpers::GetFormattedTip(StringUtils::Format("TIP_{0:000}", number),
                                                         *GameLogic::player().progress.CumulativeHeroStats);
    if (!tip.empty()) tips.push_back(tip);
  }
  return tips;
}
}  // namespace

void LevelUpAnimator::Initialise(double secondsPerRank, int gainedRanks) {
  m_duration = secondsPerRank;
  const int rank = GameLogic::player().progress.Rank;
  m_levelUpCount = std::min(gainedRanks, rank - 1);
  m_currentRank = rank - m_levelUpCount;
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
  m_maxLevelToggle->setActive(GameLogic::isAtMaxRank(GameLogic::player()));
}

void PlayerLevelUpCeremonyMenu::onPreShow() {
  const int rank = GameLogic::player().progress.Rank;
  const GameLogic::LevelUpRules rules;
  const int energy = rules.getMaxEnergyForLevel(rank) - rules.getMaxEnergyForLevel(rank - 1);
  DescriptionText->text = "CONGRATULATIONS,\nYOU ARE NOW LEVEL " + std::to_string(rank) + "!";
  Level->Initialise(1, m_shown.ranks);
  DiamondRewardText->text = std::to_string(diamonds);
  EnergyRewardText->text = "MAX\n+" + std::to_string(energy);
  EnergyRewardRoot->setActive(energy > 0);
}

Routine<> PlayerLevelUpCeremonyMenu::onShow() {
  Level->Animate();
  co_return;
}

void PlayerLevelUpCeremonyMenu::onCleanup() {
  GameLogic::CmdGainResources(data::ResourceType::Diamond, diamonds);
}

void PlayerLevelUpCeremonyMenu::_CloseAndReloadDistrict() {
  GameLogic::flowEvents().DungeonReloadRequested();
  _Close();
}

void ItemUnlockCeremonyMenu::onPreShow() {
  const auto& item = m_shown.item;
  if (!item.Item.Data) throw std::runtime_error("ItemUnlockCeremonyMenu was opened without an item");
  ItemIcon->sprite = item.Item.Data->m_spriteId;
  ItemName->text = L(item.Item.Data->m_name);
  ItemLevel->text = L("PERKS_LV", item.Level);
  MenuHelpers::RefreshStarContainer(Stars->findAllWithin<Image>(true), item.Item.Rarity());
}

void LocationEndCeremonyMenu::onPreShow() {
  const bool isOrdinary = !m_shown.IsRetirement && m_shown.CustomText.empty();
  HighlightsRoot->setActive(isOrdinary);
  LoadingText->text = m_shown.IsRetirement ? L("ASCENSION_SCREEN_LOADING_TEXT")
                      : isOrdinary         ? L("LOCATION_END_LOADING_TEXT")
                                           : m_shown.CustomText;
  Fill->fill = 0;

  constexpr auto next = "tip_index";
  auto& store = platform::storage();
  const auto all = tips();
  DidYouKnowText->text = "";
  if (all.empty()) return;
  const int tip = std::clamp(store.TryGetValue<int32_t>(next).value_or(0), 0, int(all.size()) - 1);
  store.SetValue(next, int32_t((tip + 1) % int(all.size())));
  DidYouKnowText->text = all[size_t(tip)];
}

void LocationEndCeremonyMenu::onLoadProgress(float share) {
  Sequence().then(tweenPropertyTo(*Fill, &Image::fill, share, 0.4)).start(object());
}

void RewardedPopupContent::InitRewardGrid(const std::vector<GameLogic::Reward>& rewards) {
  std::vector<RewardVisualInformation> prizes;
  for (auto& reward : rewards)
    std::ranges::copy(CreateVisualInformationList(reward), std::back_inserter(prizes));
  showPrizes(*RewardsGrid, prizes);
}
std::string RewardedPopupContent::title() const { return L("REWARD_YOU_EARNED_2"); }
}  // namespace PlayerView
