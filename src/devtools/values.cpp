#include "devtools/values.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/characters/monsters.h"
#include "data/economy/materials.h"
#include "data/economy/squad.h"
#include "data/economy/squad_stats.h"
#include "data/enums/growing.h"
#include "data/enums/resource_type.h"
#include "data/looks/art_resource_system.h"
#include "devtools/commands.h"
#include "engine/content/did_you_mean.h"
#include "engine/fields/numbers.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/damage.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/tables/database.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;

namespace {
constexpr double manyCoins = 1e8, manyThings = 1e6;
std::string s_chosen = "dino";

// Limits the number: a value too large for an `int` could become negative.
int clampToInt(double number) { return int(std::clamp(number, -1e9, 1e9)); }

const data::MonsterDatabase& monsterTable() { return database<data::MonsterDatabase>(); }

template <class Resource>
std::string smallSpriteOf(const Resource* looks) {
  return looks ? std::string(looks->SmallSprite) : "";
}
const data::RewardItemResources& looks() { return PlayerView::Binder::ArtResources->RewardItems; }

void addPurse(std::vector<Value>& values) {
  for (const auto& [name, number] : namesOf(data::ResourceType{})) {
    const auto type = data::ResourceType(number);
    const auto get = [type] { return player().wallet.getResourceAmount(type); };
    const auto set = [type, get](double amount) { CmdGainResources(type, amount - get()); };
    values.push_back({CheatTab::CURRENCIES,
                      std::string(name),
                      smallSpriteOf(looks().GetResourceForCurrency(type)),
                      {{get, set, get() + manyCoins}}});
  }
  for (const auto& [name, number] : namesOf(data::PotionType{})) {
    const auto type = data::PotionType(number);
    const auto get = [type] { return double(player().wallet.getPotionAmount(type)); };
    const auto set = [type, get](double amount) { CmdGainPotions(type, clampToInt(amount - get())); };
    values.push_back({CheatTab::CURRENCIES,
                      std::string(name) + "Potions",
                      smallSpriteOf(looks().GetResourceForPotion(type)),
                      {{get, set, get() + manyThings}}});
  }
}

void addMaterials(std::vector<Value>& values) {
  for (const auto tier : data::EvoMaterials::tiers) {
    const auto get = [tier] { return double(player().wallet.GetMonsterEvoMaterials(s_chosen, tier)); };
    const auto set = [tier, get](double amount) {
      CmdGainEvoMaterials(s_chosen, tier, clampToInt(amount - get()));
    };
    values.push_back({CheatTab::CURRENCIES,
                      std::string(nameOf(tier)) + "Parts",
                      smallSpriteOf(looks().GetResourceForEvoMaterial(tier)),
                      {{get, set, get() + manyThings}}});
  }
}

void addSquadStats(std::vector<Value>& values) {
  // Names of the squad's stats, in the order of data::squadStats.
  constexpr const char* names[] = {"Attack", "Skill", "Health"};
  size_t i = 0;
  for (const auto& strength : data::squadStats) {
    const auto stat = strength.stat;
    // GetStatLevel() counts from 0, but players see levels that count from 1.
    const auto get = [stat] { return double(player().squad.Stats.GetStatLevel(stat) + 1); };
    const auto set = [stat](double level) {
      player().squad.Stats.SetStatLevel(stat, clampToInt(level) - 1);
      collectionEvents().SquadStatUpped(stat, 0, true);
    };
    values.push_back({CheatTab::PROGRESS, names[i++], strength.icon, {{get, set, 1000}}, 1});
  }
}

void addPlayerRank(std::vector<Value>& values) {
  const double most = database<data::PlayerLevelDatabase>().Levels();
  const auto set = [most](double rank) { player().progress.Rank = int(std::min(rank, most)); };
  values.push_back(
      {CheatTab::PROGRESS, "Rank", "", {{[] { return double(player().progress.Rank); }, set, most}}, 1});
}

// A value that each monster has, such as its level.
struct Growth {
  const char* name;
  double (*get)(const MonsterInstanceData&);
  void (*set)(MonsterInstanceData&, double);
  double (*most)(const MonsterInstanceData&);
  double least;
};
double lastEvolutionStep() { return double(database<data::MonsterEvoDatabase>().Count()); }
double maxMonsterLevel() { return double(database<data::MonsterLevelDatabase>().Levels() - 1); }
constexpr Growth growths[] = {
    {"Level", [](const MonsterInstanceData& monster) { return double(monster.Level); },
     [](MonsterInstanceData& monster, double level) {
       monster.Level = int(std::min(level, maxMonsterLevel()));
     },
     [](const MonsterInstanceData&) { return maxMonsterLevel(); }, 0},
    {"Step", [](const MonsterInstanceData& monster) { return double(monster.EvoEnhancement()); },
     [](MonsterInstanceData& monster, double step) { monster.SetEvoEnhancementLevel(clampToInt(step)); },
     [](const MonsterInstanceData&) { return lastEvolutionStep(); }, 1},
    {"Tier", [](const MonsterInstanceData& monster) { return double(monster.EvoTier()); },
     [](MonsterInstanceData& monster, double tier) { monster.SetEvoLevel(clampToInt(tier)); },
     [](const MonsterInstanceData&) {
       const auto& steps = database<data::MonsterEvoDatabase>();
       return double(steps.step(int(lastEvolutionStep())).EvoTier());
     },
     1},
    {"SkillPoints", [](const MonsterInstanceData& monster) { return double(monster.SkillPoints); },
     [](MonsterInstanceData& monster, double points) { monster.SkillPoints = clampToInt(points); },
     [](const MonsterInstanceData&) { return 99.; }, 0},
};

Value::Place accessGrowth(const Growth& growth, MonsterInstanceData& monster) {
  const Ref<MonsterInstanceData> grown = monster;
  const auto set = [&growth, grown](double value) {
    growth.set(*grown, value);
    // Raise the event, so that the monster in the fight changes its size.
    collectionEvents().MonsterEvoUp(grown, {});
  };
  return {[&growth, grown] { return growth.get(*grown); }, set, growth.most(monster)};
}

void addMonsterValues(std::vector<Value>& values) {
  const auto fights = activeMonster();
  if (!fights || !fights->MonsterInstanceData) return;
  for (const Growth& growth : growths)
    values.push_back({CheatTab::MONSTER,
                      growth.name,
                      "",
                      {accessGrowth(growth, *fights->MonsterInstanceData)},
                      growth.least});
  for (const Growth& growth : growths) {
    Value all{CheatTab::MONSTER, growth.name, "", {}, growth.least, "all"};
    for (auto& monster : player().collection.MonsterCollection) {
      if (monster.IsSummoned()) all.places.push_back(accessGrowth(growth, monster));
    }
    values.push_back(std::move(all));
  }
  const auto get = [fights] { return fights ? std::ceil(fights->CurrentHp) : 0; };
  const auto set = [fights](double life) {
    if (fights && !fights->IsDead) CmdGainHp(*fights, life - fights->CurrentHp, true);
  };
  values.push_back({CheatTab::MONSTER, "Life", "", {{get, set, fights->MaxLife()}}, 1});
}

// Returns the new value. `amount` can be "500", "+100", "-1" or "max".
double parseNewValue(const std::string& amount, const Value::Place& place) {
  if (amount == "max") return place.most;
  double number = 0;
  const bool isSigned = !amount.empty() && (amount[0] == '+' || amount[0] == '-');
  if (!parseNumber(amount.substr(!amount.empty() && amount[0] == '+'), number))
    throw std::runtime_error("'" + amount + "' is no number; write 500, +100, -1 or max");
  return isSigned ? place.get() + number : number;
}

void set(const ScriptLine& line) {
  const std::string& name = line.word(1, "a value");
  const std::string of = line.words.size() > 3 ? line.words[3] : "";
  const auto values = changeableValues();
  const auto value =
      std::ranges::find_if(values, [&](const Value& one) { return one.name == name && one.of == of; });
  if (value == values.end()) {
    throw std::runtime_error("there is no value '" + name + "' now" +
                             didYouMean(name, std::views::transform(values, &Value::name)));
  }
  for (auto& place : value->places)
    place.set(std::max(value->least, parseNewValue(line.word(2, "an amount"), place)));
  saveSoon();
}

// The command "choose gorilla" lets commands such as "adopt" act on the gorilla.
bool chooseMonster(const ScriptLine& line) {
  const std::string& name = line.word(1, "a monster");
  const int count = int(monsterTable().Count());
  int place = 0;
  const int step = name == "+1" ? 1 : name == "-1" ? count - 1 : 0;
  const std::string& from = step ? s_chosen : name;
  while (place < count && monsterTable().GetDefinitionByIndex(place)->m_id != from) ++place;
  if (place == count) return false;
  s_chosen = monsterTable().GetDefinitionByIndex((place + step) % count)->m_id;
  return true;
}

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"set", "VALUE AMOUNT|+N|-N|max [all]", "changes a number of the player: set Coin 500", set},
     {"choose", "MONSTER|+1|-1", "chooses the monster that 'set RareParts 20', 'adopt' and 'enlist' change",
      chooseMonster}});
}  // namespace

std::string Value::shownText() const {
  if (places.empty()) return "";
  const double first = places.front().get();
  const bool isSame = std::ranges::all_of(places, [&](auto& place) { return place.get() == first; });
  return isSame ? numberText(std::floor(first)) : "";
}

std::vector<Value> changeableValues() {
  std::vector<Value> values;
  addPurse(values);
  addMaterials(values);
  addPlayerRank(values);
  addSquadStats(values);
  addMonsterValues(values);
  return values;
}

const std::string& chosenMonster() { return s_chosen; }
}  // namespace DebugView
