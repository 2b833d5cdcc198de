#include "ui/ceremonies/unlocks.h"

#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "engine/motion/tween.h"
#include "logic/commands/resources.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/player/ranks.h"
#include "platform/storage/key_value_storage.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
DEFINE_COMPONENT(PlayerLevelUpCeremonyMenu)
DEFINE_COMPONENT(ItemUnlockCeremonyMenu)
DEFINE_COMPONENT(LocationEndCeremonyMenu)
DEFINE_COMPONENT(RewardedPopupContent)

using data::L;

namespace {
// Texts about what the player has done, which fill "$CoinsEarned$" and "$CoinsEarned_Value$".
struct Tip {
  const char *key, *name, *label;
  double (*value)(const GameLogic::HeroStats&);
};
constexpr Tip tips[] = {
    {"TIP_002", "HighestFloor", "HEROSTATS_HIGHEST_FLOOR",
     [](auto& done) { return double(done.HighestFloor); }},
    {"TIP_003", "FloorsCompleted", "HEROSTATS_FLOORS_COMPLETED",
     [](auto& done) { return double(done.FloorsCompleted); }},
    {"TIP_006", "DamageDealt", "HEROSTATS_DAMAGE_DEALT", [](auto& done) { return done.DamageDealt; }},
    {"TIP_007", "EnemiesKilled", "HEROSTATS_ENEMIES_KILLED", [](auto& done) { return done.MonstersKilled; }},
    {"TIP_008", "HighestMultikill", "HEROSTATS_HIGHEST_MULTIKILL",
     [](auto& done) { return double(done.HighestMultikill); }},
    {"TIP_009", "HighestCriticalHit", "HEROSTATS_HIGHEST_CRITICAL_HIT",
     [](auto& done) { return done.HighestCriticalHit; }},
    {"TIP_013", "CoinsEarned", "HEROSTATS_COINS_EARNED", [](auto& done) { return done.CoinsEarned; }},
    {"TIP_019", "TokensEarned", "HEROSTATS_TOKENS_EARNED", [](auto& done) { return done.TokensEarned; }}};

std::string textOf(const Tip& tip) {
  const std::string name = std::string("$") + tip.name;
  const double value = tip.value(GameLogic::player().progress.CumulativeHeroStats);
  std::string text = L(tip.key);
  data::replaceAll(text, name + "_Value$", data::NumberToString(value, 0, true));
  data::replaceAll(text, name + "$", L(tip.label));
  return text;
}
}  // namespace

std::string promiseOfRank() {
  return isUnlocked(data::FeatureType::Monster_Leveling) ? L("REWARD_PLAYER_LVL_UP_TIP") : "";
}

void PlayerLevelUpCeremonyMenu::onPreShow() {
  const int rank = GameLogic::player().progress.Rank;
  const GameLogic::LevelUpRules rules;
  const int energy = rules.getMaxEnergyForLevel(rank) - rules.getMaxEnergyForLevel(rank - 1);
  DescriptionText->text = promiseOfRank();
  Level->text = std::to_string(rank);
  DiamondRewardText->text = "+" + std::to_string(diamonds);
  EnergyRewardText->text = "+" + std::to_string(energy);
  EnergyRewardRoot->setActive(energy > 0);
}

void PlayerLevelUpCeremonyMenu::onCleanup() {
  GameLogic::CmdGainResources(data::ResourceType::Diamond, diamonds);
}

void ItemUnlockCeremonyMenu::onPreShow() {
  const auto& item = m_shown.item;
  ItemIcon->sprite = item.Item.Data->m_spriteId;
  ItemName->text = L(item.Item.Data->m_name);
  ItemLevel->text = L("PERKS_LV", item.Level);
  MenuHelpers::RefreshStarContainer(Stars->findAllBelow<Image>(true), item.Item.Rarity());
}

void LocationEndCeremonyMenu::onPreShow() {
  const bool isOrdinary = !m_shown.IsRetirement && m_shown.CustomText.empty();
  HighlightsRoot->setActive(isOrdinary);
  LoadingText->text = m_shown.IsRetirement ? L("ASCENSION_SCREEN_LOADING_TEXT")
                      : isOrdinary         ? L("LOCATION_END_LOADING_TEXT")
                                           : m_shown.CustomText;
  Fill->fill = 0;

  constexpr auto next = "tip_index";
  auto& store = platform::KeyValueStorage::Instance();
  const int tip = std::clamp(store.TryGetValue<int32_t>(next).value_or(0), 0, int(std::size(tips)) - 1);
  store.SetValue(next, int32_t((tip + 1) % int(std::size(tips))));
  DidYouKnowText->text = textOf(tips[tip]);
}

void LocationEndCeremonyMenu::onLoadProgress(float share) {
  const Ref<Image> bar = Fill;
  Sequence()
      .then(moveTo<float>(
          share, 0.4, [bar] { return bar ? bar->fill : 0; },
          [bar](float fill) {
            if (bar) bar->fill = fill;
          }))
      .start(object(), RunsOn::RealTime);
}

void RewardedPopupContent::InitRewardGrid(const std::vector<GameLogic::Reward>& rewards) {
  std::vector<Prize> prizes;
  for (auto& reward : rewards) std::ranges::copy(prizesOf(reward), std::back_inserter(prizes));
  showPrizes(*RewardsGrid, prizes);
}
std::string RewardedPopupContent::title() const { return L("REWARD_YOU_EARNED_2"); }
}  // namespace PlayerView
