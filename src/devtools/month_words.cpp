// The command "lives" plays the game for days or months, as a player who opens it one to six times a day.
#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "core/root/binder.h"
#include "data/enums/resource_type.h"
#include "devtools/player_words.h"
#include "engine/loop/loop.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/hero_stats.h"

namespace DebugView {
using namespace GameLogic;
using data::ResourceType;

namespace {
struct Visits {
  std::vector<double> hours;  // when the player begins to play, in hours after midnight
  double minutes;             // how many minutes the player plays each time
};
const std::map<std::string, Visits> lives{{"steady", {{7.5, 10, 12.5, 16, 19, 22}, 10}},
                                          {"lazy", {{12.5, 21}, 10}},
                                          {"once", {{19}, 15}},
                                          {"thrice", {{7.5, 12.5, 20}, 10}},
                                          {"evenings", {{19}, 120}}};

// Finds out what was new for the player on a day, such as a district or a monster.
class Diary {
 public:
  std::string newsSinceLastCall() {
    const auto& player = GameLogic::player();
    int stars = 0, tricks = 0;
    for (auto& monster : player.collection.MonsterCollection) {
      if (monster.IsSummoned()) stars += monster.EvoTier() - 1;
      for (auto& skill : monster.SkillTreeProgress)
        for (auto& node : skill.Nodes) tricks += node.UnlockedLevelIndex;
    }
    // What the player already has at the first call does not count as new.
    const bool isFirst = m_most.empty();
    std::string news;
    for (auto& [what, count] : std::initializer_list<std::pair<const char*, int>>{
             {"a district", player.progress.CumulativeHeroStats->HighestFloor},
             {"a monster", MonsterUtils::GetSummonedMonsterCount(player)},
             {"a star", stars},
             {"a trick", tricks},
             {"a rank", player.progress.Rank},
             {"a present", int(player.shop.ClaimedOneTimeOfferRewardIDs.size())}}) {
      if (count > m_most[what] && !isFirst) news += (news.empty() ? "" : ", ") + std::string(what);
      m_most[what] = std::max(m_most[what], count);
    }
    return news;
  }

 private:
  std::map<std::string, int> m_most;
};

void traceDay(int day, int deaths, Diary& diary) {
  const auto& player = GameLogic::player();
  const auto& life = *player.progress.CumulativeHeroStats;
  std::vector<int> tiers;
  int level = 0;
  for (auto* monster : MonsterUtils::GetSquadMonsters(player)) {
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
                {"monsters", MonsterUtils::GetSummonedMonsterCount(player)},
                {"tiers", evolved},
                {"level", level},
                {"rank", player.progress.Rank},
                {"gems", std::floor(player.wallet.getResourceAmount(ResourceType::Diamond))},
                {"tokens", std::floor(player.wallet.getResourceAmount(ResourceType::PrestigeCurrency))},
                {"new", diary.newsSinceLastCall()}});
}

// The command "lives steady 30" plays 30 days. The word "steady" says when the player plays each day, and how
// long.
Routine<> playDays(Ref<Script> script, ScriptLine line) {
  const auto who = lives.find(line.word(1, "steady, lazy, once, thrice or evenings"));
  if (who == lives.end()) throw std::runtime_error("write steady, lazy, once, thrice or evenings");
  const int days = int(line.numberAt(2, "how many days"));
  const Clock& clock = script->clock();
  const double midnight = clock.utc - 7 * 3600;
  Diary diary;
  for (int day = 1; day <= days; ++day) {
    int deaths = 0;
    const auto falls = combatEvents().CharacterKilled.connect([&deaths](const Kill& kill) {
      deaths += kill.target->IsPlayerCharacter && kill.target->MonsterInstanceData;
    });
    for (const double hour : who->second.hours) {
      calendarOffset() += std::max(0., midnight + (day - 1) * 86400 + hour * 3600 - clock.utc);
      const auto isUp = next(App::Binder::EventBus.OnBootFlowComplete);
      App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
      co_await isUp;
      if (day == 1 && hour == who->second.hours.front()) diary.newsSinceLastCall();
      co_await playByTaps(script, "newcomer", who->second.minutes);
    }
    // Wait for the next run: while the game restarts for a hunt, there is none.
    co_await until([] { return bool(activeRun()); });
    traceDay(day, deaths, diary);
  }
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"lives", "steady|lazy|once|thrice|evenings DAYS",
                  "plays so many days; the first word says how often a day", playDays}});
}  // namespace
}  // namespace DebugView
