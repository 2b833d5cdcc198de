#include "devtools/menu_bot.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "data/characters/monsters.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/skills/skill_tables.h"
#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/touch_input.h"
#include "player/binder.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/roadmap_utils.h"
#include "player/tables/database.h"
#include "screens/map/road_view.h"
#include "screens/monsters/collection_families.h"
#include "screens/monsters/profile_panels.h"
#include "screens/monsters/workbench.h"
#include "screens/skills/skill_information.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/feature_lock.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;
using data::FeatureType, data::MenuType, data::ResourceType;
using PlayerView::isUnlocked;

std::optional<Vector2> findFirstVisible(std::initializer_list<std::string> names) {
  for (const auto& name : names) {
    const auto place = positionOfVisibleObject(name);
    if (place && place->x > 0 && place->y > 0 && place->x < float(screen().width) &&
        place->y < float(screen().height))
      return place;
  }
  return {};
}

namespace {
// Gems that the bot does not spend on summons of ten, nor on materials for monsters outside the squad.
constexpr double keptForWorkshop = 100;
constexpr int singleSummons = 4;  // after this many summons, the bot saves gems for a summon of ten

double gems() { return player().wallet.getResourceAmount(ResourceType::Diamond); }
std::string letterForIndex(size_t index) { return {char('A' + index)}; }

// ---- Queries about one monster

struct SkillNode {
  size_t skill, number;
};
// Returns a node of the skill trees that the monster can learn now. The bot finds the skill trees only after
// the lesson "Skill Trees".
std::optional<SkillNode> learnable(const MonsterInstanceData& monster) {
  if (!isUnlocked(FeatureType::Monster_SkillTree) || monster.SkillPoints < 1 ||
      !player().progress.hasCompletedTutorial("Skill Trees"))
    return {};
  for (size_t skill = 0; skill < monster.SkillTreeProgress.size(); ++skill) {
    const auto& learned = monster.SkillTreeProgress[skill].Nodes;
    const auto& tree = monster.MonsterSkills.m_skills[skill].m_skillTree;
    for (size_t node = 0; node < std::min({learned.size(), tree.size(), size_t(monster.EvoTier())}); ++node)
      if (learned[node].UnlockedLevelIndex < std::ssize(tree[node].m_levels)) return SkillNode{skill, node};
  }
  return {};
}
bool canLevel(const MonsterInstanceData& monster) {
  return isUnlocked(FeatureType::Monster_Leveling) && MonsterUtils::CanLevelUp(player(), monster);
}
// Whether crafting can give the monster enough materials for its next step of evolution.
bool canCraftNextStep(const PlayerView::Workbench& bench) {
  double sum = 0;
  for (const auto rarity : data::EvoMaterials::tiers) {
    sum += bench.held(rarity);
    if (!bench.needsRarerThan(rarity)) break;
    const auto rate = bench.GetCraftingCost(rarity);
    sum = rate.taken > 0 ? std::floor(sum / rate.taken) * rate.made : 0;
  }
  return sum >= bench.neededCount() || bench.needed() < bench.suggestedRarityToCraftFrom(false);
}
// Whether the bot should craft materials for the monster. For monsters outside the squad, it keeps 100 gems.
bool shouldCraftMaterialsFor(const MonsterInstanceData& monster) {
  if (!isUnlocked(FeatureType::Monster_Crafting) || monster.IsMaxEvo()) return false;
  const PlayerView::Workbench bench(player(), monster);
  const auto from = bench.suggestedRarityToCraftFrom(false);
  const double budget = player().squad.Loadout.contains(monster.Id()) ? gems() : gems() - keptForWorkshop;
  return from != data::EvoMaterialType::None && bench.canCraft(from) && canCraftNextStep(bench) &&
         bench.GetCraftingCost(from).gems <= budget;
}
bool canEvolve(const MonsterInstanceData& monster) {
  return isUnlocked(FeatureType::Monster_Evo) &&
         (MonsterUtils::CanAffordNextEnhancement(player(), monster) || shouldCraftMaterialsFor(monster));
}
bool canGrow(const MonsterInstanceData* monster) {
  return canEvolve(*monster) || canLevel(*monster) || learnable(*monster);
}

// Whether the bot opens the collection for this monster. One more level or skill point is worth that only for
// a young monster: a monster of level 90 waits for four.
bool isWorthAVisit(const MonsterInstanceData* monster) {
  const int several = 1 + monster->Level / 25;
  return canEvolve(*monster) || (learnable(*monster) && monster->SkillPoints >= several) ||
         (canLevel(*monster) &&
          !MonsterUtils::IsLevelCapped(monster->Level + several - 1, player().progress.Rank));
}

const MonsterInstanceData* inspectedMonster() {
  return player().collection.GetOwnedMonsterById(
      PlayerView::Binder::System<PlayerView::MenuSystem>->InspectedMonster);
}

// ---- Choosing a monster to swap, summon or improve

// Returns how far the monster has grown. Its strength would be no measure, because that depends on the squad.
int growthOf(const MonsterInstanceData& monster) { return monster.EvoEnhancement() + monster.Level; }

struct Swap {
  std::string comes;
  size_t place;
};
std::optional<Swap> worthwhileSwap() {
  const auto squad = MonsterUtils::GetSquadMonsters(player());
  if (squad.size() < data::squadSize) return {};
  const auto weakest = std::ranges::min_element(squad, {}, [](auto* one) { return growthOf(*one); });
  for (auto& monster : player().collection.MonsterCollection)
    if (monster.IsSummoned() && !player().squad.Loadout.contains(monster.Id()) &&
        growthOf(monster) > growthOf(**weakest))
      return Swap{monster.Id(), size_t(weakest - squad.begin())};
  return {};
}

std::string findSummonableMonster() {
  for (auto& monster : database<data::MonsterDatabase>())
    if (MonsterUtils::CanSummonMonster(player(), monster.m_id)) return monster.m_id;
  return {};
}

// Returns a monster outside the squad that can now be levelled, evolved or taught a skill; null if there is
// none.
const MonsterInstanceData* findGrowableMonsterOutsideSquad() {
  for (auto& monster : player().collection.MonsterCollection)
    if (monster.IsSummoned() && !player().squad.Loadout.contains(monster.Id()) && canGrow(&monster))
      return &monster;
  return nullptr;
}

bool wantsMonsterCollection() {
  return isUnlocked(FeatureType::Monster_Collection) &&
         (std::ranges::any_of(MonsterUtils::GetSquadMonsters(player()), isWorthAVisit) ||
          !findSummonableMonster().empty() || worthwhileSwap());
}

// ---- Reasons for the bot to open a menu

bool isSavingForTenSummons() {
  return isUnlocked(FeatureType::Gacha10) ||
         player().progress.CumulativeHeroStats->GatchasOpened >= singleSummons;
}
bool wantsTenSummons() {
  return isUnlocked(FeatureType::Gacha10) &&
         canPay(ZQTGachaUtils::GetGachaCost(true) + priceInGems(keptForWorkshop, {}));
}
bool wantsSingleSummon() {
  return ZQTGachaUtils::CanClaimGacha(player()) ||
         (!isSavingForTenSummons() && canPay(ZQTGachaUtils::GetGachaCost(false)));
}
bool wantsSummon() {
  return isUnlocked(FeatureType::Gacha) && (ZQTGachaUtils::CanClaimGacha(player()) || wantsTenSummons());
}

bool wantsMissions() {
  const auto& progress = player().progress;
  return isUnlocked(FeatureType::Missions) && progress.CurrentMissionSet &&
         std::ranges::any_of(progress.CurrentMissionSet->Instances,
                             [&](auto& mission) { return IsReadyToClaim(progress, mission); });
}
// Whether the bot joins a hunt. Until its first prestige, the bot plays only the story.
bool wantsToJoinHunt() {
  const auto hunt = BossHuntEventUtils::GetActiveBossHuntEvent();
  return isUnlocked(FeatureType::BossHunt) && hunt && !player().IsInBossHunt() &&
         !player().squad.BerserkActive && player().progress.PrestigeLevel > 0 &&
         hunt->UserState.State == online::EventParticipationState::Unentered;
}
bool hasUnclaimedPresent() { return RoadmapUtils::GetFirstUnclaimedOneOffPresent(player()).number > 0; }
// Whether the bot claims a present that is waiting. It finds the presents only after the lesson "Road",
// and not in a frenzy, which hides the road.
bool wantsPresent() {
  return player().progress.hasCompletedTutorial("Road") && hasUnclaimedPresent() &&
         !player().squad.BerserkActive;
}

struct Errand {
  bool (*isWanted)();
  const char* row;  // name of the button to tap; null: the shop's button
};
constexpr Errand errands[] = {{wantsMonsterCollection, "m_monsterButton"},
                              {wantsSummon, nullptr},
                              {wantsMissions, "m_missionsButton"},
                              {wantsPresent, "Options"},
                              {wantsToJoinHunt, "m_bossHuntButton"}};

// ---- Taps on each screen

std::string squadSlotPath(size_t place, const std::string& what) {
  return "m_squadUI/" + letterForIndex(place) + "/" + what;
}

// Returns where to tap for this monster. Turns to the page of the collection on which its card is.
std::optional<Vector2> findCard(const std::string& monster) {
  if (const auto place = findFirstVisible({monster})) return place;
  const auto menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenu();
  const auto pages = menu->object().findWithin<PlayerView::MonsterCollectionCategoryGroupContainer>();
  SceneObject* card = pages ? pages->object().findDescendant(monster) : nullptr;
  if (!card) return {};
  const auto family = card->findHereOrAbove<PlayerView::MonsterCollectionCategoryGroup>();
  pages->m_monsterCollectionScrollSnap->turnTo(int(family->object().siblingIndex()), true);
  layOutCanvasNow(*card);
  return findFirstVisible({monster});
}

std::optional<Vector2> nextTapInCollection() {
  if (const auto swap = worthwhileSwap()) {
    if (const auto place = findFirstVisible({squadSlotPath(swap->place, "Swap")})) return place;
    const auto joins = findFirstVisible({"m_swapButtonToggle"});
    return joins ? joins : findCard(swap->comes);
  }
  if (const auto who = findSummonableMonster(); !who.empty()) return findCard(who);
  const auto squad = MonsterUtils::GetSquadMonsters(player());
  const auto grows = std::ranges::find_if(squad, canGrow);
  if (grows != squad.end())
    return findFirstVisible({squadSlotPath(size_t(grows - squad.begin()), "m_evoLvlStats")});
  const auto* other = findGrowableMonsterOutsideSquad();
  if (!other) return findFirstVisible({"Back"});
  const auto views = findFirstVisible({"m_panel/m_viewButton"});
  return views ? views : findCard(other->Id());
}

std::optional<Vector2> nextTapInProfile() {
  const auto* monster = inspectedMonster();
  if (monster && canEvolve(*monster)) return findFirstVisible({"m_evoPanel/m_button"});
  if (monster && canLevel(*monster)) return findFirstVisible({"m_levelUpButton"});
  if (monster && learnable(*monster)) return findFirstVisible({"m_skillsPanel/Skills/A"});
  const bool canOtherGrow = std::ranges::any_of(player().collection.MonsterCollection,
                                                [](auto& one) { return one.IsSummoned() && canGrow(&one); });
  return findFirstVisible({canOtherGrow ? "m_arrowsContainer/Right" : "m_overviewPanel/Back"});
}

std::optional<Vector2> nextTapInWorkshop() {
  const auto* monster = inspectedMonster();
  const bool canPay = monster && canEvolve(*monster);
  return canPay ? findFirstVisible({"m_enhanceButton", "m_craftButton", "CloseButton"})
                : findFirstVisible({"CloseButton"});
}

std::optional<Vector2> nextTapInSkillTree() {
  const auto* monster = inspectedMonster();
  const auto node = monster ? learnable(*monster) : std::nullopt;
  if (!node) return findFirstVisible({"Back"});
  const auto menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenu();
  const auto chosen = menu->object().findWithin<PlayerView::SkillVisualInformationDisplay>();
  const auto learns = findFirstVisible({"m_visualInformationDisplay/m_button"});
  if (learns && chosen && chosen->m_button->interactable) return learns;
  return findFirstVisible({"m_skillTreeContainers/" + letterForIndex(node->skill) + "/m_nodeParents/" +
                           letterForIndex(node->number)});
}

// Returns where to tap: on a present or, if there is none, on the button that opens or closes the screen with
// the presents.
std::optional<Vector2> nextTapToClaimPresents() {
  const auto menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenu();
  for (auto& node : menu->object().findAllWithin<PlayerView::RoadNode>()) {
    const auto& button = *node->m_claimGiftButton;
    if (!button.interactable || !button.object().active()) continue;
    const Vector2 place = pixelsOf(button.object()).centre();
    const float share = place.x / float(screen().width);
    if (share > 0.12f && share < 0.88f) return place;
  }
  return findFirstVisible({findFirstVisible({"m_levelProgressBar"}) ? "m_closeButton" : "m_tabList/Player"});
}

// Popups are recognised by the objects in them, because several popups have the same menu type.
std::optional<Vector2> nextTapInPopup() {
  // Only the popup that asks the player to confirm a summon has this image.
  if (findFirstVisible({"m_gachaImage"})) return findFirstVisible({"m_button"});
  if (findFirstVisible({"Stage/Salts"})) return findFirstVisible({"MainButton"});
  // Look only at the topmost menu: a popup can lie above the shop or the settings.
  const auto& top = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenu()->object();
  if (top.findDescendant("ContentTabButtons") && findFirstVisible({"ContentTabButtons/Summon"})) {
    if (isUnlocked(FeatureType::Gacha) && wantsTenSummons())
      return findFirstVisible({"m_multiGachaButton", "ContentTabButtons/Summon"});
    if (isUnlocked(FeatureType::Gacha) && wantsSingleSummon())
      return findFirstVisible({"m_singleGachaButton", "ContentTabButtons/Summon"});
  }
  if (top.findDescendant("m_tabList") && findFirstVisible({"m_tabList/Player"}) && hasUnclaimedPresent())
    return nextTapToClaimPresents();
  return findFirstVisible({"CollectCTAButton", "m_collectButton"});
}
}  // namespace

std::optional<Vector2> MenuBot::nextTapTowardsMenu(double now) {
  if (now < m_next) return {};
  const auto errand = std::ranges::find_if(errands, [](auto& one) { return one.isWanted(); });
  if (errand == std::end(errands)) return {};
  const auto door = errand->row ? findFirstVisible({errand->row}) : findFirstVisible({"m_storeButton"});
  if (door) m_next = now + m_between;
  return door ? door : findFirstVisible({"m_menuButton"});
}

std::optional<Vector2> MenuBot::nextTapIn(MenuType menu) const {
  switch (menu) {
    case MenuType::MonsterCollection: return nextTapInCollection();
    case MenuType::MonsterProfile: return nextTapInProfile();
    case MenuType::MonsterCraft: return nextTapInWorkshop();
    case MenuType::SkillTree: return nextTapInSkillTree();
    case MenuType::GachaCeremony: return findFirstVisible({"Tap"});
    case MenuType::JoinBossHuntMenu:
      return findFirstVisible({wantsToJoinHunt() ? "m_progressButtonText" : "Close"});
    default: return nextTapInPopup();
  }
}
}  // namespace DebugView
