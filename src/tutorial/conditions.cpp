#include "tutorial/conditions.h"

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "fight/dungeon/active_dungeon.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_manager.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace Tutorial {
using data::MenuContentType, data::MenuType;
using GameLogic::activeRun, GameLogic::player;
using PlayerView::MenuSystem, PlayerView::TransitionSystem;

namespace {
const GameLogic::HeroStats& lifetimeStats() { return *player().progress.CumulativeHeroStats; }
const std::deque<GameLogic::MonsterInstanceData>& monsters() { return player().collection.MonsterCollection; }

const GameLogic::MonsterInstanceData* owned(const std::string& id) {
  return player().collection.GetOwnedMonsterById(id);
}
}  // namespace

// ---- Conditions for the player's progress

bool DistrictStartedCondition::IsMet(int district) {
  const auto flow = PlayerView::Binder::System<TransitionSystem>;
  const auto run = activeRun();
  return !(flow && flow->InPrestigeTransition()) && run && run->Floor >= district;
}
bool DistrictStartedCondition::IsCompletedOnNextDistrict() const {
  const auto run = activeRun();
  return run && run->Floor + 1 >= District();
}

bool BossesKilledCondition::IsConditionMet() const { return lifetimeStats().BossesKilled >= what; }
bool MonsterBossesKilledCondition::IsConditionMet() const { return lifetimeStats().CityBossesKilled >= what; }
bool PlayerLevelCondition::IsConditionMet() const { return player().progress.Rank >= what; }
bool PrestigeLevelCondition::IsConditionMet() const { return player().progress.PrestigeLevel >= what; }
bool PrestigeAvailableCondition::IsConditionMet() const {
  return GameLogic::PrestigeUtils::PlayerCanPrestige(player());
}

bool KnockedOutCondition::IsConditionMet() const {
  const auto run = activeRun();
  m_isConditionMet |= run && run->CurrentGameplayState == GameLogic::GameplayState::REVIVAL;
  return m_isConditionMet;
}

bool TutorialCompletedCondition::IsConditionMet() const { return tutorials()->IsTutorialFinished(what); }

// ---- Conditions for the player's possessions, actions and settings

bool CurrencyAmountCondition::IsConditionMet() const { return fits(player().wallet.getResourceAmount(what)); }
bool PotionAmountCondition::IsConditionMet() const { return fits(player().wallet.getPotionAmount(what)); }

bool CraftingMaterialAmountCondition::IsConditionMet() const {
  const auto& all = player().wallet.MonsterEvoMaterials;
  return what != data::EvoMaterialType::None && all.contains(monster) &&
         fits(player().wallet.GetMonsterEvoMaterials(monster, what));
}
bool CraftingCondition::IsConditionMet() const { return (lifetimeStats().MaterialsCrafted > 0) == what; }
bool GachaCountCondition::IsMetHigherAndEqual(int gachaCount) {
  return lifetimeStats().GatchasOpened >= gachaCount;
}

bool MonsterCount::IsConditionMet() const {
  return std::ranges::count_if(monsters(), [](auto& monster) { return monster.IsSummoned(); }) >= what;
}
bool MonsterEvoTierCondition::IsConditionMet() const {
  const auto* monster = owned(what);
  return monster && ((checkEnhancement ? monster->EvoEnhancement() : monster->EvoTier() + 1) >= value) ==
                        checkForHigherValue;
}
bool MonstersEnhancedCondition::IsMet() {
  return std::ranges::any_of(monsters(), [](auto& monster) { return monster.EvoEnhancement() > 1; });
}
bool MonstersLeveledCondition::IsMet() {
  return std::ranges::any_of(monsters(), [](auto& monster) { return monster.Level > 0; });
}
bool NoPendingBossRewardsCondition::IsConditionMet() const {
  return GameLogic::GetUnclaimedBossRewardCount(player()) == 0;
}

// Adds up the levels of the first node in each of the monster's skill trees. Met if the sum is at least
// `what`.
bool SkillNodesPurchasedCondition::IsConditionMet() const {
  const auto* learner = owned(monster);
  if (!learner) return false;
  int levels = 0;
  return std::ranges::any_of(learner->SkillTreeProgress, [&](auto& tree) {
    if (!tree.Nodes.empty()) levels += tree.Nodes.front().UnlockedLevelIndex;
    return levels >= what;
  });
}

// Adds up the levels of the squad's perks. Met if the sum is at least `what`, but never without perks.
bool SquadPerksPurchasedCondition::IsConditionMet() const {
  int levels = 0;
  return std::ranges::any_of(player().squad.Perks,
                             [&](auto& perk) { return (levels += perk.Level) >= what; });
}

// ---- Conditions for open screens

bool MenuOpenedCondition::IsConditionMet() const {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  const auto flow = PlayerView::Binder::System<TransitionSystem>;
  if (menus->InTransition() || flow->InCriticalTransition()) return false;
  const auto menu = menus->topmostActiveMenu();
  if (what == TutorialMenuType::Crafting) return menu && menu->MenuType == MenuType::MonsterCraft;
  return menu && menu->activeContentType() == MenuContentType::MissionsPopupContent;
}
bool NoMenuOpenCondition::IsConditionMet() const {
  const MenuType menu = PlayerView::Binder::System<MenuSystem>->topmostActiveMenuType();
  return menu == MenuType::NONE || (PlayerView::isSlidingPanel(menu) && menu != MenuType::BossHuntMenu);
}
bool MonsterOnScreenCondition::IsConditionMet() const {
  const std::string& shown = PlayerView::Binder::System<MenuSystem>->InspectedMonster;
  return !shown.empty() && (shown == what) != excludeMonster;
}

// ---- Checking several conditions

bool TutorialListUtils::AllConditionsMet(const TutorialConditions& conditions, ComparisionMethod comparison) {
  // With Or, the first condition that is met decides; with And, the first one that is not met.
  const bool wanted = comparison == ComparisionMethod::Or;
  for (auto& condition : conditions) {
    if (!condition.as<CommentCondition>() && condition.IsConditionMet() == wanted) return wanted;
  }
  return !wanted;
}
}  // namespace Tutorial
