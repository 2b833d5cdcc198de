#include "ui/news/badge_rules.h"

#include <algorithm>

#include "core/numbers/hash.h"
#include "data/characters/monsters.h"
#include "data/economy/costs.h"
#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/skills/skill_tables.h"
#include "engine/formats/text.h"
#include "logic/binder.h"
#include "logic/events/collection_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/player_events.h"
#include "logic/events/shop_events.h"
#include "logic/missions/missions.h"
#include "logic/player/feature_locker.h"
#include "logic/player/monsters.h"
#include "logic/player/player.h"
#include "logic/player/prestige.h"
#include "logic/player/summons.h"
#include "logic/tables/database.h"
#include "online/game/online_service_manager.h"
#include "platform/storage/key_value_storage.h"
#include "view/binder.h"

namespace PlayerView {
using namespace BadgeIDs;
using data::FeatureType, data::MenuContentType, data::MenuType, data::ResourceType;
using GameLogic::player;
using enum BadgeTypes;

namespace {
constexpr std::array squadTabs{SQUAD_BUFFS_TAB_ATTACK_BADGE_ID, SQUAD_BUFFS_TAB_SKILL_BADGE_ID,
                               SQUAD_BUFFS_TAB_HEALTH_BADGE_ID};
constexpr std::array squadFeatures{FeatureType::SquadStats_AttackTab, FeatureType::SquadStats_SkillTab,
                                   FeatureType::SquadStats_HealthTab};
constexpr std::array squadPerkStats{data::SquadUpgradeStatType::AttackDamage,
                                    data::SquadUpgradeStatType::SkillDamage,
                                    data::SquadUpgradeStatType::MaxHealth};

bool isOpen(FeatureType feature) {
  const auto& features = GameLogic::Binder::FeatureLocker;
  return !features || features->IsFeatureUnlocked(feature);
}

platform::KeyValueStorage& store() { return platform::KeyValueStorage::Instance(); }
void remember(const std::string& key, int64_t number) {
  store().SetValue(key, number);
  store().Flush();
}
int64_t recall(const std::string& key, int64_t fallback) {
  return store().TryGetValue<int64_t>(key).value_or(fallback);
}

// ---- what the player can pay. Gaining tells of what has just come within reach; spending can only take away
struct Change {
  double before = 0, now = 0;
  bool isStart = false;
  bool reaches(double cost) const { return (isStart || before < cost) && now >= cost; }
};

bool affordsSquadStat(size_t stat, const Change& coins) {
  const auto& stats = player().squad.Stats;
  const auto which = GameLogic::SquadStats::Stats[stat];
  return coins.reaches(stats.CostToLevelUp(which, stats.GetStatLevel(which) + 1));
}

// Any of those that the stat's level has opened.
bool affordsSquadPerk(size_t stat, const Change& energy) {
  const int level = player().squad.Stats.GetStatLevel(GameLogic::SquadStats::Stats[stat]);
  for (const auto* row :
       GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(squadPerkStats[stat])) {
    if (row->m_unlockLevelStory > level + 1) break;
    const auto owned = std::ranges::find(player().squad.Perks, row->m_id, &GameLogic::SquadPerk::Id);
    const std::string_view cost = row->costId(owned == player().squad.Perks.end() ? 0 : owned->Level);
    const auto* price = cost.empty() ? nullptr : GameLogic::tableRow<data::CostDatabase>(cost);
    if (price && energy.reaches(price->m_currencySquadPerks)) return true;
  }
  return false;
}

bool affordsPrestigeBuff() {
  const double tokens = player().wallet.getResourceAmount(ResourceType::PrestigeCurrency);
  return std::ranges::any_of(player().shop.PrestigeBuffOffers,
                             [&](const GameLogic::PrestigeBuffOffer& offer) {
                               return GameLogic::GetCostForPrestigeBuffLevel(offer.Level) <= tokens;
                             });
}
}  // namespace

BadgeState& BadgeRules::badge(std::string_view id) const {
  return Binder::System<BadgeSystem>->GetBadgeState(id);
}
void BadgeRules::set(std::string_view id, const BadgeChange& change) const {
  Binder::System<BadgeSystem>->SetBadgeState(badge(id), change);
}
void BadgeRules::clear(std::string_view id, bool keepsSeen) const {
  Binder::System<BadgeSystem>->ClearBadge(badge(id), keepsSeen);
}

// ---- what was saved

void BadgeRules::created() {
  m_eventID = recall("boss_hunt_event_id", 0);
  m_previousStoreFOMOTimestamp = recall("PreviousStoreFOMOTimestamp", -1);
  m_previousStoreIVITimestamp = recall("PreviousStoreIVITimestamp", -1);
  loadAll();
}

void BadgeRules::loadAll() {
  const auto load = [this](std::string_view id, bool keepsSeen) {
    const BadgeState saved = loadBadge(stableHash(id));
    set(id, {saved.BadgeType, saved.Text, 0, true, keepsSeen && saved.Seen});
  };
  for (auto& monster : GameLogic::database<data::MonsterDatabase>().Definitions()) {
    for (int skill = 0; skill < 3; ++skill) {
      load(formatText(MONSTER_SKILL_BADGE_ID_FORMAT, monster.m_id, skill), true);
      for (int tier = 0; tier < 5; ++tier)
        load(formatText(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monster.m_id, skill, tier), true);
    }
  }
  for (const auto id : {PORTAL_TAB_STORE_BADGE_ID, PORTAL_CACHE_BADGE_ID, HUD_STORE_BADGE_ID,
                        PORTAL_FREE_GIFT_BADGE_ID, PORTAL_FOMO_BADGE_ID, PORTAL_BOSSHUNT_BADGE_ID})
    load(id, false);
  for (const auto id : {HUD_MISSIONS_BADGE_ID, HUD_EVENT_NEW_ID, TAB_EVENT_NEW_ID}) load(id, true);
  const BadgeState& missions = badge(HUD_MISSIONS_BADGE_ID);
  m_missionsInspected = missions.BadgeType == New && missions.Seen;
}

// ---- when what is looked at again

void BadgeRules::enabled() {
  auto& collection = GameLogic::collectionEvents();
  auto& gains = GameLogic::playerEvents();
  on(GameLogic::gameplayEvents().GameStateInitialized, &BadgeRules::onGameStateInitialized);
  on(GameLogic::gameplayEvents().GameplayStarted, &BadgeRules::onGameplayStarted);
  on(gains.ResourcesGained, &BadgeRules::onResourcesGained);
  on(gains.PotionsGained, &BadgeRules::onPotionsGained);
  on(gains.FeatureUnlocked, &BadgeRules::onFeatureUnlocked);
  on(gains.MissionSetStarted, &BadgeRules::onMissionSetStarted);
  on(GameLogic::shopEvents().IVIStateUpdated, &BadgeRules::RefreshHUDStoreBadge);
  on(GameLogic::shopEvents().PrestigeBuffPurchased, &BadgeRules::onPrestigeBuffPurchased);
  on(collection.MonsterSummoned, &BadgeRules::RefreshHUDMonsterBadge);
  on(collection.MonsterGachaRewarded, &BadgeRules::onGachaRewarded);
  on(collection.EvoMaterialsGained, &BadgeRules::onMaterialsGained);
  on(collection.MonsterLevelUp, &BadgeRules::onMonsterLevelUp);
  on(collection.MonsterEvoUp, &BadgeRules::onMonsterEvoUp);
  on(collection.MonsterEvoTierUp, &BadgeRules::onMonsterEvoTierUp);
  on(collection.MonsterSkillUpgrade, &BadgeRules::onSkillUpgraded);
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager)
    on(servers->inbox.OnChanged, &BadgeRules::RefreshInboxBadge);
  on(viewEvents().MenuChanged, &BadgeRules::onMenuChanged);
  on(viewEvents().MenuContentTabOpened, &BadgeRules::onTabChanged);
}

void BadgeRules::onGameStateInitialized() {
  const auto& wallet = player().wallet;
  const Change coins{0, wallet.getResourceAmount(ResourceType::Coin), true},
      energy{0, wallet.getResourceAmount(ResourceType::Perk), true};
  for (size_t stat = 0; stat < m_squad.size(); ++stat)
    m_squad[stat] = {affordsSquadStat(stat, coins), affordsSquadPerk(stat, energy)};
  m_prestigeBoost = affordsPrestigeBuff();
  RefreshUpgradeBadges();
  RefreshMissionBadge();
  RefreshHUDStoreBadge();
  RefreshHUDMonsterBadge();
  RefreshPrestigeBadge();
  RefreshInboxBadge();
  RefreshBossHuntBadges();
}

void BadgeRules::onResourcesGained(const GameLogic::ResourceGain& gain) {
  RefreshMissionBadge();
  const double now = player().wallet.getResourceAmount(gain.type);
  const bool isSpent = gain.amount < 0;
  const Change change{now - gain.amount, now, isSpent};
  const auto renew = [isSpent](bool& flag, bool affords) {
    flag = isSpent ? flag && affords : flag || affords;
  };
  switch (gain.type) {
    case ResourceType::Coin:
      for (size_t stat = 0; stat < m_squad.size(); ++stat)
        renew(m_squad[stat].buff, affordsSquadStat(stat, change));
      return RefreshUpgradeBadges();
    case ResourceType::Perk:
      for (size_t stat = 0; stat < m_squad.size(); ++stat)
        renew(m_squad[stat].perk, affordsSquadPerk(stat, change));
      return RefreshUpgradeBadges();
    case ResourceType::Diamond: return RefreshHUDStoreBadge();
    case ResourceType::PrestigeCurrency: return refreshPrestige();
    default: return;
  }
}

void BadgeRules::onPotionsGained(data::PotionType type, int) {
  if (type == data::PotionType::Xp) RefreshHUDMonsterBadge();
}
void BadgeRules::onFeatureUnlocked(FeatureType feature) {
  if (feature == FeatureType::Missions) RefreshMissionBadge();
  if (feature == FeatureType::Monster_Collection) RefreshHUDMonsterBadge();
  if (feature == FeatureType::StoreIVI || feature == FeatureType::Gacha) RefreshHUDStoreBadge();
}
void BadgeRules::onMissionSetStarted() {
  if (isOpen(FeatureType::Missions)) set(HUD_MISSIONS_BADGE_ID, {New});
}
void BadgeRules::onMonsterLevelUp(MonsterData monster) {
  RefreshHUDMonsterBadge();
  RefreshSkillBadges(*monster, false, true);
}
void BadgeRules::onMonsterEvoUp(MonsterData monster, const Rewards&) {
  RefreshHUDMonsterBadge();
  RefreshSkillBadges(*monster, false, false);
}
void BadgeRules::onMonsterEvoTierUp(MonsterData monster, const Rewards&) {
  RefreshHUDMonsterBadge();
  RefreshSkillBadges(*monster, true, false);
}
void BadgeRules::onSkillUpgraded(MonsterData monster, const data::SkillTreeNodeData&) {
  RefreshSkillBadges(*monster, false, false);
}

// ---- the store

void BadgeRules::RefreshHUDStoreBadge() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (!GameLogic::CanClaimGacha(player())) {
    unsee(PORTAL_TAB_GACHA_BADGE_ID);
    clear(PORTAL_TAB_GACHA_BADGE_ID);
  } else if (!badge(PORTAL_TAB_GACHA_BADGE_ID).Seen) {
    set(PORTAL_TAB_GACHA_BADGE_ID, {Custom, "UI_BADGE_FREE_SUMMON"});
  }
  const bool video = isVideoAvailable();
  checkNewStoreSet();
  checkNewGift(video);
  if (!badge(HUD_STORE_BADGE_ID).Seen) showStoreButton(video);
  showStoreTabs(video);
  for (const auto id : {HUD_STORE_BADGE_ID, PORTAL_TAB_STORE_BADGE_ID, PORTAL_CACHE_BADGE_ID,
                        PORTAL_FREE_GIFT_BADGE_ID, PORTAL_FOMO_BADGE_ID, PORTAL_BOSSHUNT_BADGE_ID})
    badge(id).SaveState();
}

void BadgeRules::checkNewStoreSet() {
  const auto& goods = player().shop.FOMOState;
  if (goods.StoreItems.empty() || goods.NextRefreshTimeStamp == m_previousStoreFOMOTimestamp) return;
  set(PORTAL_TAB_STORE_BADGE_ID, {New});
  set(PORTAL_CACHE_BADGE_ID, {New});
  m_fomoBadge = true;
  remember("PreviousStoreFOMOTimestamp", m_previousStoreFOMOTimestamp = goods.NextRefreshTimeStamp);
}

void BadgeRules::checkNewGift(bool video) {
  const auto& gift = player().shop.IVIState;
  if (!video || gift.StoreNextRefreshTimeStamp <= 0 || gift.StoreRewardID.empty() ||
      gift.StoreNextRefreshTimeStamp == m_previousStoreIVITimestamp)
    return;
  set(PORTAL_TAB_STORE_BADGE_ID, {Custom, "UI_BADGE_FREE_GIFT", 1});
  m_giftBadge = true;
  remember("PreviousStoreIVITimestamp", m_previousStoreIVITimestamp = gift.StoreNextRefreshTimeStamp);
}

// The best of what waits behind it.
void BadgeRules::showStoreButton(bool video) {
  const BadgeState &summon = badge(PORTAL_TAB_GACHA_BADGE_ID), &goods = badge(PORTAL_TAB_STORE_BADGE_ID),
                   &cache = badge(PORTAL_CACHE_BADGE_ID), &hunt = badge(PORTAL_BOSSHUNT_BADGE_ID);
  if (!summon.IsNone() && isOpen(FeatureType::Gacha))
    set(HUD_STORE_BADGE_ID, {Custom, summon.Text, 2});
  else if (!goods.IsNone() && video && isOpen(FeatureType::StoreIVI))
    set(HUD_STORE_BADGE_ID, {goods.BadgeType, goods.Text, 1});
  else if (!cache.IsNone() && isOpen(FeatureType::Fomo))
    set(HUD_STORE_BADGE_ID, {cache.BadgeType, cache.Text});
  else if (!hunt.IsNone() && player().IsInBossHunt() && isOpen(FeatureType::Fomo))
    set(HUD_STORE_BADGE_ID, {New, "UI_BADGE_NEW"});
  else
    clear(HUD_STORE_BADGE_ID, true);
}

// What the player has seen on the store's own tabs is marked inside it.
void BadgeRules::showStoreTabs(bool video) {
  const auto renew = [this](bool& waits, std::string_view id, const BadgeChange& change) {
    if (waits && badge(id).Seen) {
      waits = false;
      return set(id, change), true;
    }
    return clear(id), false;
  };
  if (video && isOpen(FeatureType::StoreIVI)) {
    const BadgeState& goods = badge(PORTAL_TAB_STORE_BADGE_ID);
    if (renew(m_giftBadge, PORTAL_FREE_GIFT_BADGE_ID, {Exclaimation})) {
      set(HUD_STORE_BADGE_ID, {goods.BadgeType, goods.Text, 1});
      clear(PORTAL_CACHE_BADGE_ID);
    }
  }
  if (!isOpen(FeatureType::Fomo)) return;
  renew(m_bosshuntVendorBadge, PORTAL_BOSSHUNT_BADGE_ID, {NewUproar});
  renew(m_fomoBadge, PORTAL_FOMO_BADGE_ID, {New});
}

// ---- missions, monsters, the squad, prestige

void BadgeRules::RefreshMissionBadge() {
  if (!isOpen(FeatureType::Missions)) return clear(HUD_MISSIONS_BADGE_ID, true);
  const auto& progress = player().progress;
  BadgeState& missions = badge(HUD_MISSIONS_BADGE_ID);
  if (!progress.CurrentMissionSet || GameLogic::GetNumRewardableMissions(progress) == 0) {
    if (missions.BadgeType == Exclaimation) clear(HUD_MISSIONS_BADGE_ID);
    return;
  }
  if (!missions.IsNone()) return;
  if (GameLogic::IsFirstMissionSet(progress) && !m_missionsInspected)
    set(HUD_MISSIONS_BADGE_ID, {.type = New, .priority = 1, .overridePriority = true});
  set(HUD_MISSIONS_BADGE_ID, {Exclaimation});
  missions.SaveState();
}

void BadgeRules::RefreshHUDMonsterBadge() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (!isOpen(FeatureType::Monster_Collection)) return clear(HUD_MONSTERS_BADGE_ID);
  BadgeTypes type = None;
  for (auto& monster : player().collection.MonsterCollection) {
    if (GameLogic::CanSummonMonster(player(), monster.Id())) {
      type = Exclaimation;
      break;
    }
    if (GameLogic::CanAffordNextEnhancements(player(), monster, 1)) type = Tick;
  }
  set(HUD_MONSTERS_BADGE_ID, {type});
}

// A letter that the player has not seen, or a gift that waits in one.
void BadgeRules::RefreshInboxBadge() {
  const auto& servers = GameLogic::Binder::OnlineServiceManager;
  const bool waits = servers && servers->inbox.GetNumMessagesToInteractWith() > 0;
  set(HUD_INBOX_BADGE_ID, {waits ? Exclaimation : None});
}

void BadgeRules::RefreshUpgradeBadges() {
  bool any = false;
  for (size_t stat = 0; stat < m_squad.size(); ++stat) {
    BadgeState& tab = badge(squadTabs[stat]);
    if (!m_squad[stat].buff && !m_squad[stat].perk)
      clear(squadTabs[stat]);
    else if (!tab.Seen)
      set(squadTabs[stat], {Tick});
    any |= !tab.IsNone() && isOpen(squadFeatures[stat]);
  }
  set(HUD_SQUAD_BUFFS_BADGE_ID, {any ? Tick : None});
}

void BadgeRules::refreshPrestige() {
  m_prestigeBoost = affordsPrestigeBuff();
  RefreshPrestigeBadge();
}

// On the button first, and once the player has looked behind it on the tab.
void BadgeRules::RefreshPrestigeBadge() {
  if (!isOpen(FeatureType::Campaign)) return;
  if (player().IsInBossHunt()) return clear(HUD_PRESTIGE_BADGE_ID);
  const bool isLookedAt = badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen;
  if (isLookedAt) clear(HUD_PRESTIGE_BADGE_ID);
  const std::string_view where = isLookedAt ? PRESTIGE_BOOSTS_TAB_BADGE_ID : HUD_PRESTIGE_BADGE_ID;
  if (m_prestigeBoost)
    set(where, {Tick});
  else
    clear(where);
}

// ---- boss hunts

bool BadgeRules::CheckForNewBossHuntEvent() {
  const int64_t event = player().EventIdForProfileData;
  if (event == m_eventID) return false;
  if (!player().IsInBossHunt()) {
    clear(HUD_EVENT_NEW_ID);
    clear(TAB_EVENT_NEW_ID);
    return false;
  }
  m_eventID = event;
  for (const auto id : {HUD_EVENT_NEW_ID, TAB_EVENT_NEW_ID, PORTAL_TAB_STORE_BADGE_ID, HUD_STORE_BADGE_ID})
    unsee(id);
  m_bosshuntVendorBadge = true;
  RefreshBossHuntBadges();
  remember("boss_hunt_event_id", m_eventID);
  return true;
}

void BadgeRules::RefreshBossHuntBadges() {
  const bool hunts = player().IsInBossHunt();
  for (const auto id : {HUD_EVENT_NEW_ID, TAB_EVENT_NEW_ID}) {
    if (!hunts || badge(id).Seen)
      clear(id, hunts);
    else
      set(id, {New});
    if (hunts) badge(id).SaveState();
  }
}

// ---- skill trees

void BadgeRules::RefreshSkillBadges(const GameLogic::MonsterInstanceData& monster, bool evolved,
                                    bool levelUp) {
  if (!isOpen(FeatureType::Monster_Leveling)) return;
  for (size_t skill = 0; skill < std::min<size_t>(monster.SkillTreeProgress.size(), 3); ++skill)
    refreshSkill(monster, skill, evolved, levelUp);
}

void BadgeRules::refreshSkill(const GameLogic::MonsterInstanceData& monster, size_t skill, bool evolved,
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
  BadgeState& whole = badge(formatText(MONSTER_SKILL_BADGE_ID_FORMAT, monster.Id(), int(skill)));
  for (size_t tier = 0; tier < std::min(nodes.size(), tree.size()); ++tier) {
    BadgeState& one =
        badge(formatText(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monster.Id(), int(skill), int(tier)));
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

void BadgeRules::RefreshSkillHudBadgeVisibility(std::string_view monsterId) {
  for (int skill = 0; skill < 3; ++skill) {
    bool any = false;
    for (int tier = 0; tier < 5; ++tier)
      any |= !badge(formatText(MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monsterId, skill, tier)).IsNone();
    if (any) continue;
    const std::string id = formatText(MONSTER_SKILL_BADGE_ID_FORMAT, monsterId, skill);
    clear(id);
    badge(id).SaveState();
  }
}

// ---- what the player looks at

void BadgeRules::onMenuChanged(const MenuPlace& left, const MenuPlace& entered) {
  if (!GameLogic::Binder::GameState.Player) return;
  if (left.menu != MenuType::NONE) onMenuLeft(left);
  if (entered.menu != MenuType::NONE) return onMenuEntered(entered);
  RefreshHUDMonsterBadge();
  RefreshInboxBadge();
}

void BadgeRules::onMenuLeft(const MenuPlace& left) {
  if (left.menu == MenuType::BossHuntMenu) {
    for (const auto id : {HUD_EVENT_NEW_ID, TAB_EVENT_NEW_ID}) {
      if (badge(id).Seen) continue;
      clear(id);
      badge(id).Seen = true;
    }
    RefreshBossHuntBadges();
  }
  if (left.menu == MenuType::Story) clear(PRESTIGE_BOOSTS_TAB_BADGE_ID);
  switch (left.content) {
    case MenuContentType::VendorPopupContent:
      onTabChanged(left.content, -1, left.tab);
      for (const auto id : {HUD_STORE_BADGE_ID, PORTAL_TAB_GACHA_BADGE_ID, PORTAL_CACHE_BADGE_ID}) unsee(id);
      return RefreshHUDStoreBadge();
    case MenuContentType::MissionsPopupContent:
    case MenuContentType::MissionInspectionPopupContent:
      if (badge(HUD_MISSIONS_BADGE_ID).BadgeType == New && !std::exchange(m_missionsInspected, true)) {
        clear(HUD_MISSIONS_BADGE_ID);
        badge(HUD_MISSIONS_BADGE_ID).Seen = true;
        badge(HUD_MISSIONS_BADGE_ID).SaveState();
      }
      return RefreshMissionBadge();
    case MenuContentType::SquadBuffsContent: return onTabChanged(left.content, -1, left.tab);
    default: return;
  }
}

void BadgeRules::onMenuEntered(const MenuPlace& entered) {
  if (entered.menu == MenuType::BossHuntMenu) {
    badge(HUD_EVENT_NEW_ID).Seen = true;
    RefreshBossHuntBadges();
  } else if (entered.menu == MenuType::Story) {
    badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen = true;
    RefreshPrestigeBadge();
  }
  if (entered.content == MenuContentType::MissionsPopupContent) return clear(HUD_MISSIONS_BADGE_ID);
  const bool showsGoods = entered.tab != 0 || isOpen(FeatureType::StoreIVI) || isOpen(FeatureType::Fomo);
  if (entered.content == MenuContentType::VendorPopupContent && showsGoods &&
      !badge(HUD_STORE_BADGE_ID).IsNone())
    clear(HUD_STORE_BADGE_ID);
}

void BadgeRules::onTabChanged(MenuContentType content, int current, int previous) {
  const bool isSame = current == previous;
  switch (content) {
    case MenuContentType::VendorPopupContent:
      if (current == 0 && isOpen(FeatureType::StoreIVI)) {
        if (m_giftBadge) badge(PORTAL_FREE_GIFT_BADGE_ID).Seen = true;
        if (m_bosshuntVendorBadge) badge(PORTAL_BOSSHUNT_BADGE_ID).Seen = true;
        if (m_fomoBadge) badge(PORTAL_FOMO_BADGE_ID).Seen = true;
      }
      if (previous == 1) badge(PORTAL_TAB_GACHA_BADGE_ID).Seen = true;
      if (previous == 0 && isOpen(FeatureType::StoreIVI)) clear(PORTAL_TAB_STORE_BADGE_ID);
      if (previous == 0 && isOpen(FeatureType::Fomo)) clear(PORTAL_CACHE_BADGE_ID);
      if (!isSame || current == 0) RefreshHUDStoreBadge();
      return;
    case MenuContentType::OptionsContent: return RefreshInboxBadge();
    case MenuContentType::SquadBuffsContent:
      if (isSame || previous < 0 || previous > 2 || badge(squadTabs[size_t(previous)]).IsNone()) return;
      clear(squadTabs[size_t(previous)]);
      badge(squadTabs[size_t(previous)]).Seen = true;
      return RefreshUpgradeBadges();
    case MenuContentType::CampaignContent:
      if (isSame) return;
      badge(PRESTIGE_BOOSTS_TAB_BADGE_ID).Seen = true;
      return RefreshUpgradeBadges();
    case MenuContentType::BossHuntContent:
      if (isSame || previous == -1) return;
      badge(TAB_EVENT_NEW_ID).Seen = true;
      return RefreshBossHuntBadges();
    default: return;
  }
}
}  // namespace PlayerView
