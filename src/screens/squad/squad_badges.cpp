// Shows badges on the squad's button and tabs when a visit is worth it: the player can pay for many levels of
// a squad stat, or for a perk.
#include <algorithm>

#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "fight/dungeon/room.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/districts.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/news/badge_rules.h"
#include "ui/openings/monsters.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType, data::ResourceType;
using GameLogic::player;

namespace {
// The amount of a currency before and after a change.
struct Change {
  double before = 0, now = 0;
  // Whether the player can pay `cost` now and could not before.
  bool makesAffordable(double cost) const { return before < cost && now >= cost; }
};

// Returns for how many levels of a squad stat the player must be able to pay before he sees a badge. A badge
// for each single level would call him to the squad all the time.
int levelsWorthAVisit() {
  const auto& progress = player().progress;
  if (progress.LastBossEncounterFailed) return 1;
  if (!GameLogic::wasWonBefore(player(), progress.getCurrentFloor())) return 20;
  // On the way back after a prestige, a few visits are enough, however long the way is.
  return std::max(40, progress.getHighestFloorReached() / 3);
}

// Whether this change of the player's coins lets him pay for many levels of this stat.
bool isSquadStatNewlyAffordable(size_t stat, const Change& coins) {
  const auto& stats = player().squad.Stats;
  const auto which = data::squadStats[stat].stat;
  return coins.makesAffordable(stats.CostToLevelUp(which, stats.GetStatLevel(which) + levelsWorthAVisit()));
}

// Whether the player can pay for an unlocked perk of this stat.
bool isSquadPerkAffordable(size_t stat) {
  if (!isUnlocked(FeatureType::SquadStats_Perks)) return false;
  const auto& perks = *GameLogic::Binder::SquadPerkSystem;
  const auto type = data::squadStats[stat].type;
  const double energy = player().wallet.getResourceAmount(ResourceType::Perk);
  return std::ranges::any_of(
      GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(type), [&](const auto* row) {
        return perks.HasEnoughLevelToUnlock(row->m_id, type) && !perks.IsMaxedOut(row->m_id) &&
               perks.GetCostForPerk(row->m_id) <= energy;
      });
}

class SquadBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    // Refresh the badges after each purchase: the player may be unable to pay the next price, which is
    // higher.
    auto& bought = GameLogic::collectionEvents();
    refreshAfter(bought.SquadStatUpped, bought.PerkUpgraded);
    on(GameLogic::playerEvents().ResourcesGained, &SquadBadges::onResourcesGained);
    on(GameLogic::gameplayEvents().RoomCompleted, &SquadBadges::onRoomCompleted);
  }
  void refresh() override;
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onLeft(const MenuPlace& left) override {
    if (left.content == menus::Squad::content) onTabSwitched(left.content, -1, left.tab);
  }
  void onTabSwitched(data::MenuContentType, int current, int previous) override;
  void RefreshUpgradeBadges();

  // Whether the player can pay for enough levels of a squad stat, and for one of the stat's perks.
  struct Affordable {
    bool levels = false, perk = false;
  };
  std::array<Affordable, 3> m_squad;
  bool m_isDistrictKnown = false;  // whether the player had won the district before that began last
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<SquadBadges>();

void SquadBadges::refresh() {
  const auto& wallet = player().wallet;
  const Change coins{0, wallet.getResourceAmount(ResourceType::Coin)};
  for (size_t stat = 0; stat < m_squad.size(); ++stat)
    m_squad[stat] = {isSquadStatNewlyAffordable(stat, coins), isSquadPerkAffordable(stat)};
  RefreshUpgradeBadges();
}

void SquadBadges::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (gain.type != ResourceType::Coin && gain.type != ResourceType::Perk) return;
  const double now = player().wallet.getResourceAmount(gain.type);
  const bool isSpent = gain.amount < 0;
  const Change change{isSpent ? 0 : now - gain.amount, now};
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    const bool isCoin = gain.type == ResourceType::Coin;
    const bool affords = isCoin ? isSquadStatNewlyAffordable(stat, change) : isSquadPerkAffordable(stat);
    bool& flag = isCoin ? m_squad[stat].levels : m_squad[stat].perk;
    flag = isSpent ? flag && affords : flag || affords;
    // The player can now pay for more levels than before, or has got energy for a perk: show the badge again,
    // even if he has already seen it.
    if (!isSpent && affords) markBadgeUnseen(SQUAD_STAT_BADGE_IDS[stat]);
  }
  RefreshUpgradeBadges();
}

// After a defeat, and when the way back after a prestige ends, shows all badges again, even if the player has
// already seen them: the squad has to become stronger first.
void SquadBadges::onRoomCompleted(Ref<GameLogic::Room> room) {
  const bool isKnown = GameLogic::wasWonBefore(player(), player().progress.getCurrentFloor());
  const bool isBack = std::exchange(m_isDistrictKnown, isKnown) && !isKnown;
  if (!isBack && room->EndCondition != GameLogic::RoomEndCondition::FAIL) return;
  for (const auto& id : SQUAD_STAT_BADGE_IDS) markBadgeUnseen(id);
  refresh();
}

// On the way back after a prestige, the button that opens the squad's panel has a badge only if the player
// can raise at least two stats there. After a defeat by a boss, one stat or perk is enough, as in new
// districts.
void SquadBadges::RefreshUpgradeBadges() {
  const auto& progress = player().progress;
  const bool isInHurry =
      !progress.LastBossEncounterFailed && GameLogic::isOnWayBack(player(), progress.getCurrentFloor());
  bool any = false;
  int raisable = 0;
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    BadgeState& tab = badge(SQUAD_STAT_BADGE_IDS[stat]);
    if (!m_squad[stat].levels && !m_squad[stat].perk)
      clear(SQUAD_STAT_BADGE_IDS[stat]);
    else if (!tab.Seen)
      set(SQUAD_STAT_BADGE_IDS[stat], {Tick});
    any |= !tab.IsNone() && isUnlocked(data::squadStats[stat].feature);
    raisable += m_squad[stat].levels;
  }
  set(HUD_SQUAD_BUFFS_BADGE_ID, {any && (raisable > 1 || !isInHurry) ? Tick : None});
}

void SquadBadges::onTabSwitched(data::MenuContentType content, int current, int previous) {
  if (content != menus::Squad::content || current == previous || previous < 0 || previous > 2) return;
  BadgeState& tab = badge(SQUAD_STAT_BADGE_IDS[size_t(previous)]);
  if (tab.IsNone()) return;
  clear(SQUAD_STAT_BADGE_IDS[size_t(previous)]);
  tab.Seen = true;
  RefreshUpgradeBadges();
}
}  // namespace
}  // namespace PlayerView
