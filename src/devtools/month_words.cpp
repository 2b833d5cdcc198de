// A player who stays for months.
#include <algorithm>

#include "core/root/binder.h"
#include "data/enums/resource_type.h"
#include "devtools/player_words.h"
#include "engine/loop/loop.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/events/combat_events.h"
#include "logic/player/monsters.h"

namespace DevTools {
using namespace GameLogic;
using data::ResourceType;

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
                {"gems", std::floor(player.wallet.getResourceAmount(ResourceType::Diamond))},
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
      co_await playByTaps(script, "newcomer", 10);
    }
    tellDay(day, deaths);
  }
}

[[maybe_unused]] const bool known = addCommands(
    {{"lives", "steady|lazy DAYS", "somebody who comes six times a day for ten minutes, or twice", lives}});
}  // namespace
}  // namespace DevTools
