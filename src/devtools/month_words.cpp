// A player who stays for months.
#include <algorithm>

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "devtools/player_words.h"
#include "engine/loop/loop.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "flow/transition_system.h"
#include "logic/binder.h"
#include "logic/commands/claims.h"
#include "logic/commands/crafting.h"
#include "logic/commands/growth.h"
#include "logic/commands/missions.h"
#include "logic/commands/prestige_buffs.h"
#include "logic/commands/skill_trees.h"
#include "logic/commands/squad_strength.h"
#include "logic/commands/summons.h"
#include "logic/commands/switch_character.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/monsters.h"
#include "logic/player/prestige.h"
#include "logic/player/road_map.h"
#include "logic/player/summons.h"
#include "logic/squad/squad_perk_system.h"
#include "logic/tables/database.h"
#include "view/binder.h"

namespace DevTools {
using namespace GameLogic;
using data::EvoMaterialType, data::ResourceType;

namespace {
// Lessons open these in a new player's first hour, by the districts that he has reached.
constexpr int evolvesFrom = 5, summonsFrom = 8, levelsFrom = 12;
constexpr int gemsForWorkshop = 100;  // are kept when all others go into summons

double gems() { return player().wallet.getResourceAmount(ResourceType::Diamond); }
double strengthOf(const MonsterInstanceData& monster) {
  return monster.GetMonsterPermanentStat(data::BaseStat::AttackDamage) *
         monster.GetMonsterPermanentStat(data::BaseStat::MaxHealth);
}

// ---- what came in

Routine<> claimAll() {
  auto& progress = player().progress;
  if (progress.CurrentMissionSet && doUnlockMissions(progress)) {
    for (size_t i = 0; progress.CurrentMissionSet && i < progress.CurrentMissionSet->Instances.size(); ++i) {
      auto& mission = progress.CurrentMissionSet->Instances[i];
      if (IsReadyToClaim(progress, mission)) co_await CmdEndMission(mission);
    }
  }
  if (!progress.CurrentMissionSet || TimeLeft(*progress.CurrentMissionSet) < 0) co_await CmdStartMissionSet();
  if (const auto present = GetFirstUnclaimedOneOffPresent(player()); present.number > 0)
    co_await CmdClaimPresent(present.number);
}

Routine<> summonAll(int reached) {
  for (auto& monster : database<data::MonsterDatabase>()) {
    if (!IsMonsterSummoned(player(), monster.m_id) && CanSummonMonster(player(), monster.m_id))
      co_await CmdSummonMonster(monster.m_id);
  }
  if (reached < summonsFrom) co_return;
  if (CanClaimGacha(player())) co_await CmdBuyGacha(false, true);
  if (gems() >= GetGachaCost(true) + gemsForWorkshop) co_await CmdBuyGacha(true, false);
}

// ---- the squad: the three strongest, and all three alike

void chooseSquad() {
  const auto& squad = player().squad.Loadout;
  std::vector<const MonsterInstanceData*> owned;
  for (auto& monster : player().collection.MonsterCollection) {
    if (monster.IsSummoned()) owned.push_back(&monster);
  }
  std::ranges::sort(owned, std::greater(), [](auto* monster) { return strengthOf(*monster); });
  owned.resize(std::min(owned.size(), data::squadSize));
  for (auto* monster : owned) {
    if (squad.contains(monster->Id())) continue;
    const auto leaves = std::ranges::find_if(squad.MonsterIds, [&](auto& id) {
      return std::ranges::none_of(owned, [&](auto* stays) { return stays->Id() == id; });
    });
    const std::string out =
        squad.HasAllSlotsFilled() && leaves != squad.MonsterIds.end() ? *leaves : std::string();
    CmdSwapWithCollection(out, monster->Id());
    return;  // one each time: whoever comes needs a moment
  }
}

// Plainer materials become the rarer ones that the next step asks for.
Routine<> evolve(std::string id) {
  for (int steps = 0; steps < 20; ++steps) {
    const auto* monster = player().collection.GetOwnedMonsterById(id);
    if (!monster || monster->IsMaxEvo()) co_return;
    if (const int affordable = affordableEnhancements(player(), *monster).timesToEnhance; affordable > 0) {
      if (!co_await CmdBuyMonsterEvo(id, affordable)) co_return;
      continue;
    }
    const EvoMaterialType tier = costOfStep(monster->EvoEnhancement()).tier;
    const auto below = EvoMaterialType(int(tier) - 1);
    if (below == EvoMaterialType::None || gems() < gemsForWorkshop ||
        !co_await CmdCraftMonsterMaterial(id, below, true))
      co_return;
  }
}

void learn(const std::string& id) {
  const auto* monster = player().collection.GetOwnedMonsterById(id);
  for (size_t skill = 0; monster && skill < monster->SkillTreeProgress.size(); ++skill) {
    for (size_t node = 0; node < monster->SkillTreeProgress[skill].Nodes.size(); ++node)
      while (CmdUpgradeSkillNode(id, skill, node)) {
      }
  }
}

Routine<> growSquad(int reached) {
  const auto ids = player().squad.Loadout.MonsterIds;
  for (auto& id : ids) {
    if (reached >= evolvesFrom) co_await evolve(id);
  }
  const auto lowest = [] {
    return std::ranges::min(GetSquadMonsters(player()), {}, [](auto* monster) { return monster->Level; });
  };
  while (reached >= levelsFrom && CanLevelUp(player(), *lowest())) {
    if (!co_await CmdBuyMonsterLevel(lowest()->Id())) break;
  }
  for (auto& id : ids) learn(id);
}

void buyPerks() {
  const auto& perks = *Binder::SquadPerkSystem;
  for (auto& row : database<data::SquadStatUpgradeDatabase>()) {
    while (perks.CanUnlock(row.m_id, row.m_statType) || perks.CanUpgradePerk(row.m_id))
      if (!CmdBuySquadPerkUpgrade(row.m_id)) break;
  }
}

// ---- beginning anew

struct Run {
  int prestiges = 0, best = 0;
  double since = 0;  // when it last led farther
};
constexpr double patience = 300;  // seconds in which nothing moves on, until he begins anew

Routine<> buyBoosts() {
  for (bool bought = true; bought;) {
    auto offers = player().shop.PrestigeBuffOffers;
    if (offers.empty()) co_return;
    const auto cheapest = std::ranges::min(offers, {}, &PrestigeBuffOffer::Level);
    bought = player().wallet.getResourceAmount(ResourceType::PrestigeCurrency) >=
                 GetCostForPrestigeBuffLevel(cheapest.Level) &&
             co_await CmdBuyPrestigeBuff(cheapest.BuffId, cheapest.Level);
  }
}

void beginAnewIfStuck() {
  static Run run;
  auto& transitions = *PlayerView::Binder::System<PlayerView::TransitionSystem>;
  const double now = transitions.clock().unscaledTime;
  const auto& progress = player().progress;
  if (run.prestiges != progress.PrestigeLevel || progress.getCurrentFloor() > run.best)
    run = {progress.PrestigeLevel, progress.getCurrentFloor(), now};
  if (now - run.since < patience || !PlayerCanPrestige(player())) return;
  run.since = now;
  transitions.prestige();
}
}  // namespace

Routine<> tendCollection() {
  const int reached = player().progress.getHighestFloorReached();
  co_await claimAll();
  co_await summonAll(reached);
  chooseSquad();
  co_await growSquad(reached);
  buyPerks();
  co_await buyBoosts();
  beginAnewIfStuck();
}

namespace {
void tellDay(int day, int deaths) {
  const auto& player = GameLogic::player();
  const auto& life = player.progress.CumulativeHeroStats;
  std::vector<int> tiers;
  int level = 0;
  for (auto* monster : GetSquadMonsters(player)) {
    tiers.push_back(monster->EvoTier());
    level = std::max(level, monster->Level);
  }
  std::ranges::sort(tiers, std::greater());
  std::string evolved;
  for (const int tier : tiers) evolved += std::to_string(tier);
  trace("Day", {{"day", day},
                {"best", life.HighestFloor - 1},
                {"district", player.progress.getCurrentFloor()},
                {"bosses", life.BossesKilled},
                {"knockedOut", deaths},
                {"prestiges", player.progress.PrestigeLevel},
                {"monsters", GetSummonedMonsterCount(player)},
                {"tiers", evolved},
                {"level", level},
                {"rank", player.progress.Rank},
                {"gems", std::floor(gems())},
                {"tokens", std::floor(player.wallet.getResourceAmount(ResourceType::PrestigeCurrency))}});
}

// "lives steady 30": so many days of somebody who comes six times a day for ten minutes; a lazy one comes
// twice.
Routine<> lives(Ref<Script> script, ScriptLine line) {
  const std::string who = line.word(1, "steady or lazy");
  const std::vector<double> sessions =
      who == "lazy" ? std::vector<double>{12.5, 21} : std::vector<double>{7.5, 10, 12.5, 16, 19, 22};
  const int days = int(line.numberAt(2, "how many days"));
  const Clock& clock = script->clock();
  const double midnight = clock.utc - 7 * 3600;
  for (int day = 1; day <= days; ++day) {
    int deaths = 0;
    const auto falls = combatEvents().CharacterKilled.connect([&deaths](const Kill& kill) {
      deaths += kill.target->IsPlayerCharacter && kill.target->MonsterInstanceData;
    });
    for (const double hour : sessions) {
      calendarAhead() += std::max(0., midnight + (day - 1) * 86400 + hour * 3600 - clock.utc);
      const auto isUp = next(App::Binder::EventBus.OnBootFlowComplete);
      App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
      co_await isUp;
      co_await playByTaps(script, "newcomer", 10, tendCollection);
    }
    tellDay(day, deaths);
  }
}

[[maybe_unused]] const bool known = addCommands(
    {{"lives", "steady|lazy DAYS", "somebody who comes six times a day for ten minutes, or twice", lives}});
}  // namespace
}  // namespace DevTools
