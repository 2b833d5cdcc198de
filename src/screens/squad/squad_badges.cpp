// Shows badges on the squad's button and tabs when the player can pay for the next level or for a perk.
#include <algorithm>

#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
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

bool isSquadStatNewlyAffordable(size_t stat, const Change& coins) {
  const auto& stats = player().squad.Stats;
  const auto which = data::squadStats[stat].stat;
  return coins.makesAffordable(stats.CostToLevelUp(which, stats.GetStatLevel(which) + 1));
}

// Whether this change of the player's energy lets him pay for an unlocked perk of this stat.
bool isSquadPerkNewlyAffordable(size_t stat, const Change& energy) {
  if (!isUnlocked(FeatureType::SquadStats_Perks)) return false;
  const auto& perks = *GameLogic::Binder::SquadPerkSystem;
  const auto type = data::squadStats[stat].type;
  return std::ranges::any_of(
      GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(type), [&](const auto* row) {
        return perks.HasEnoughLevelToUnlock(row->m_id, type) && !perks.IsMaxedOut(row->m_id) &&
               energy.makesAffordable(perks.GetCostForPerk(row->m_id));
      });
}

class SquadBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    on(GameLogic::playerEvents().ResourcesGained, &SquadBadges::onResourcesGained);
    // After a purchase, the next price is higher.
    on(GameLogic::collectionEvents().SquadStatUpped, &SquadBadges::onSquadStatUpped);
    on(GameLogic::collectionEvents().PerkUpgraded, &SquadBadges::onPerkUpgraded);
  }
  void refresh() override;
  void onSquadStatUpped(data::BaseStat, int, bool) { dropUnaffordable(); }
  void onPerkUpgraded(const std::string&, bool) { dropUnaffordable(); }
  void dropUnaffordable();
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onLeft(const MenuPlace& left) override {
    if (left.content == menus::Squad::content) OnMenuContentTabChanged(left.content, -1, left.tab);
  }
  void OnMenuContentTabChanged(data::MenuContentType, int current, int previous) override;
  void RefreshUpgradeBadges();

  // Whether the player can pay for the next level of a squad stat, and for one of the stat's perks.
  struct Affordable {
    bool nextLevel = false, perk = false;
  };
  static Affordable affordable(size_t stat);
  std::array<Affordable, 3> m_squad;
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<SquadBadges>();

// Returns what the player can pay for now.
SquadBadges::Affordable SquadBadges::affordable(size_t stat) {
  const auto& wallet = player().wallet;
  return {isSquadStatNewlyAffordable(stat, {0, wallet.getResourceAmount(ResourceType::Coin)}),
          isSquadPerkNewlyAffordable(stat, {0, wallet.getResourceAmount(ResourceType::Perk)})};
}

void SquadBadges::refresh() {
  for (size_t stat = 0; stat < m_squad.size(); ++stat) m_squad[stat] = affordable(stat);
  RefreshUpgradeBadges();
}

// Removes the badges for levels and perks that the player can no longer pay for.
void SquadBadges::dropUnaffordable() {
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    const Affordable now = affordable(stat);
    m_squad[stat].nextLevel &= now.nextLevel;
    m_squad[stat].perk &= now.perk;
  }
  RefreshUpgradeBadges();
}

void SquadBadges::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (gain.type != ResourceType::Coin && gain.type != ResourceType::Perk) return;
  if (gain.amount < 0) return dropUnaffordable();
  const double now = player().wallet.getResourceAmount(gain.type);
  const Change change{now - gain.amount, now};
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    const bool isCoin = gain.type == ResourceType::Coin;
    bool& flag = isCoin ? m_squad[stat].nextLevel : m_squad[stat].perk;
    flag |= isCoin ? isSquadStatNewlyAffordable(stat, change) : isSquadPerkNewlyAffordable(stat, change);
  }
  RefreshUpgradeBadges();
}

void SquadBadges::RefreshUpgradeBadges() {
  bool any = false;
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    BadgeState& tab = badge(SQUAD_STAT_BADGE_IDS[stat]);
    if (!m_squad[stat].nextLevel && !m_squad[stat].perk)
      clear(SQUAD_STAT_BADGE_IDS[stat]);
    else if (!tab.Seen)
      set(SQUAD_STAT_BADGE_IDS[stat], {Tick});
    any |= !tab.IsNone() && isUnlocked(data::squadStats[stat].feature);
  }
  set(HUD_SQUAD_BUFFS_BADGE_ID, {any ? Tick : None});
}

void SquadBadges::OnMenuContentTabChanged(data::MenuContentType content, int current, int previous) {
  if (content != menus::Squad::content || current == previous || previous < 0 || previous > 2) return;
  BadgeState& tab = badge(SQUAD_STAT_BADGE_IDS[size_t(previous)]);
  if (tab.IsNone()) return;
  clear(SQUAD_STAT_BADGE_IDS[size_t(previous)]);
  tab.Seen = true;
  RefreshUpgradeBadges();
}
}  // namespace
}  // namespace PlayerView
