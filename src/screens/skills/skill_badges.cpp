#include "screens/skills/skill_badges.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/skills/skill_tables.h"
#include "engine/formats/text.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/events/collection_events.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/skills.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType;

namespace {
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<SkillBadges>();
}

void showSkillBadge(IBadge& mark, const std::string& id) {
  const auto& badges = Binder::System<BadgeSystem>;
  if (!isUnlocked(FeatureType::Monster_Leveling) || !badges) return;
  BadgeState& state = badges->GetBadgeState(id);
  if (state.Seen && !state.IsNone()) {
    state.BadgeType = None;
    state.SaveState();
  }
  mark.SetBadge(badges->isBadgingEnabled() ? state.BadgeType : None);
}

void SkillBadges::created() {
  for (auto& monster : GameLogic::database<data::MonsterDatabase>().Definitions()) {
    for (int skill = 0; skill < 3; ++skill) {
      restoreBadge(StringUtils::Format(MONSTER_SKILL_BADGE_ID_FORMAT, monster.m_id, skill), true);
      for (int tier = 0; tier < 5; ++tier)
        restoreBadge(StringUtils::Format(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monster.m_id, skill, tier),
                     true);
    }
  }
}

void SkillBadges::enabled() {
  BadgeRules::enabled();
  auto& collection = GameLogic::collectionEvents();
  on(collection.MonsterLevelUp, &SkillBadges::onMonsterLevelUp);
  on(collection.MonsterEvoUp, &SkillBadges::onMonsterEvoUp);
  on(collection.MonsterEvoTierUp, &SkillBadges::onMonsterEvoTierUp);
  on(collection.MonsterSkillUpgrade, &SkillBadges::onSkillUpgraded);
}

void SkillBadges::onSkillUpgraded(MonsterData monster, const data::SkillTreeNodeData&) {
  RefreshSkillBadges(*monster, false, false);
  RefreshSkillHudBadgeVisibility(monster->Id());
}

void SkillBadges::onLeft(const MenuPlace& left) {
  if (left.menu == menus::SkillTree::menu)
    RefreshSkillHudBadgeVisibility(Binder::System<MenuSystem>->InspectedMonster);
}

void SkillBadges::RefreshSkillBadges(const GameLogic::MonsterInstanceData& monster, bool evolved,
                                     bool levelUp) {
  if (!isUnlocked(FeatureType::Monster_Leveling)) return;
  for (size_t skill = 0; skill < std::min<size_t>(monster.SkillTreeProgress.size(), 3); ++skill)
    refreshSkill(monster, skill, evolved, levelUp);
}

void SkillBadges::refreshSkill(const GameLogic::MonsterInstanceData& monster, size_t skill, bool evolved,
                               bool levelUp) {
  const auto& nodes = monster.SkillTreeProgress[skill].Nodes;
  const auto& tree = monster.MonsterSkills.m_skills[skill].m_skillTree;
  const auto isMaxed = [&](size_t tier) {
    return size_t(nodes[tier].UnlockedLevelIndex) >= tree[tier].m_levels.size();
  };
  const auto change = [](BadgeState& state, BadgeTypes type, int priority = 0) {
    state.BadgeType = type;
    state.Priority = priority;
    state.Seen = false;
  };
  const bool hasPoints = monster.SkillPoints > 0;
  BadgeState& whole = badge(StringUtils::Format(MONSTER_SKILL_BADGE_ID_FORMAT, monster.Id(), int(skill)));
  for (size_t tier = 0; tier < std::min(nodes.size(), tree.size()); ++tier) {
    BadgeState& one =
        badge(StringUtils::Format(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monster.Id(), int(skill), int(tier)));
    if (int(tier) >= monster.EvoTier() || isMaxed(tier)) {
      change(one, None);
      continue;
    }
    if (hasPoints && levelUp && one.BadgeType != New) {
      if (tier > 0 && !isMaxed(tier - 1)) {
        change(one, None);
        continue;
      }
      for (BadgeState* state : {&whole, &one}) {
        change(*state, nodes[tier].Unlocked ? Tick : Exclaimation, nodes[tier].Unlocked ? 1 : 2);
        state->SaveState();
      }
    } else if (!nodes[tier].Unlocked && int(tier) == monster.EvoTier() - 1 && tier >= 1 && evolved) {
      change(one, New);
      one.SaveState();
    }
    if (!hasPoints && !evolved && !levelUp) {
      change(one, None);
      one.SaveState();
    }
  }
}

void SkillBadges::RefreshSkillHudBadgeVisibility(std::string_view monsterId) {
  for (int skill = 0; skill < 3; ++skill) {
    bool any = false;
    for (int tier = 0; tier < 5; ++tier)
      any |= !badge(StringUtils::Format(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monsterId, skill, tier)).IsNone();
    if (any) continue;
    const std::string id = StringUtils::Format(MONSTER_SKILL_BADGE_ID_FORMAT, monsterId, skill);
    clear(id);
    badge(id).SaveState();
  }
}
}  // namespace PlayerView
