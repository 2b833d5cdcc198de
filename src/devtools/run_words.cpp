// Commands that change the course of a run, for example by killing the squad or calling the boss.
#include <cmath>
#include <set>
#include <stdexcept>

#include "data/enums/reward_source_type.h"
#include "devtools/cheat_gift_words.h"
#include "devtools/duel_taps.h"
#include "devtools/expectation.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/death_system.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/events/flow_events.h"
#include "fight/squad/switch_character.h"
#include "flow/transition_system.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/characters/monster_instance_data.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;

namespace {
// Seconds in which each transition must end, and the player must be able to fight again.
constexpr double patience = 60;

bool playerCanTouch() { return PlayerView::Binder::System<PlayerView::InputSystem>->InputEnabled(); }
bool hasNoCriticalTransition() {
  return !PlayerView::Binder::System<PlayerView::TransitionSystem>->InCriticalTransition();
}

void check(Expectation& absence, double now) {
  if (online::serverErrorPause().on() || online::busyOverlay().on()) absence.since.reset();
  if (!absence.isMissingTooLong(now)) return;
  const auto run = activeRun();
  const auto state = run ? nameOf(run->CurrentGameplayState) : "no run";
  throw std::runtime_error(std::string(absence.what) + " for too long; the run is in " + std::string(state));
}

void killSquad() {
  if (!activeRoom()) return;
  for (auto& member : player().squad.CharacterInstances) {
    if (member && !member->IsDead) GameLogic::Binder::DeathSystem->killCharacter(*member);
  }
}

void toggleFrenzy() {
  if (player().squad.BerserkActive) return GameLogic::Binder::BerserkSystem->StopBerserk();
  execute(forceBerserk());
}

// Does random things that can happen at any moment: for example, the squad dies, or the network fails.
void doRandomThings() {
  auto& network = platform::networkState();
  using enum platform::NetworkState::Status;
  network.SetNetworkState(gameRandom().whole(0, 40) == 0 ? Offline : Online);
  const auto run = activeRun();
  if (!run || !run->ActiveRoom) return;
  auto& left = player().progress.MinionsKilledSinceLastRoomCompletion;
  left = std::max(left, run->GetNumberOfEnemiesKilledToProgress() - 3);
  switch (gameRandom().whole(0, 200)) {
    case 0:
    case 1: return killSquad();
    case 2: return toggleFrenzy();
    case 3: return CmdForfeitBoss();
    case 4: return PlayerView::Binder::System<PlayerView::TransitionSystem>->prestige();
    case 5: return PlayerView::Binder::System<PlayerView::TransitionSystem>->StartPetAuraCeremony();
    case 6:
    case 7:
    case 8: execute(CmdSwitchActiveCharacter(size_t(gameRandom().whole(0, 3)))); return;
    default: break;
  }
  if (canCallBoss()) execute(CmdStartBossFight(BossSummonMethod::Player));
  const auto monster = activeMonster();
  if (!monster || !isFighting()) return;
  for (auto& enemy : livingEnemiesOf(*monster)) {
    if (gameRandom().whole(0, 3) == 0)
      GameLogic::Binder::DeathSystem->killCharacter(*enemy, {.killer = monster});
  }
}

bool hasLost(const Room& room) {
  return room.EndCondition == RoomEndCondition::FAIL || room.EndCondition == RoomEndCondition::BOSS_FORFEIT;
}

Routine<> playDistricts(Ref<Script> script, ScriptLine line) {
  const int wanted = int(line.numberAt(1, "how many"));
  int won = 0, lost = 0;
  const auto heard = gameplayEvents().RoomCompleted.connect(
      [&won, &lost](Ref<Room> room) { ++(hasLost(*room) ? lost : won); });
  Expectation absences[] = {{"input is disabled", playerCanTouch, patience},
                            {"a transition runs", hasNoCriticalTransition, patience},
                            {"nobody can fight", isFighting, patience}};
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  while (won < wanted) {
    co_await unscaledSeconds(gameRandom().between(0.05f, 0.8f));
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
    if (menus->IsInMenu() && !menus->InTransition()) co_await menus->instantCloseAllMenus();
    for (auto& absence : absences) check(absence, script->clock().unscaledTime);
    doRandomThings();
  }
  platform::networkState().SetNetworkState(platform::NetworkState::Status::Online);
  trace("Played", {{"won", won},
                   {"lost", lost},
                   {"prestiges", player().progress.PrestigeLevel},
                   {"objects", SceneObject::countAll()},
                   {"routines", int(script->scene().routines.size())}});
}

// The command "kill" kills the monster that fights, "kill all" the whole squad.
Routine<> kill(Ref<Script>, ScriptLine line) {
  if (line.words.size() > 1) {
    killSquad();
    co_return;
  }
  const auto monster = isFighting() ? activeMonster() : nullptr;
  if (!monster || monster->IsDead) throw std::runtime_error("no monster fights now");
  GameLogic::Binder::DeathSystem->killCharacter(*monster);
}
Routine<> win(Ref<Script>, ScriptLine) {
  co_await until([] { return isFighting(); });
  if (!activeRoom()->CompletionTriggered)
    co_await execute(CmdCompleteRoom(RoomEndCondition::NORMAL_COMPLETION));
}
Routine<> prestige(Ref<Script>, ScriptLine) {
  PlayerView::Binder::System<PlayerView::TransitionSystem>->prestige();
  co_return;
}

// Waits until all transitions have ended and no menu is open. Closes each menu at once: a transition can open
// one and wait until it is closed.
Routine<> closeMenusUntilTransitionsEnd() {
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  for (; menus->IsInMenu() || !hasNoCriticalTransition(); co_await nextFrame())
    if (menus->IsInMenu()) co_await menus->instantCloseAllMenus();
}
// Adds monsters to the squad until it has three, as players have in later districts.
Routine<> grantFullSquad() {
  for (const char* id : {"gorilla", "moth"}) {
    if (!player().squad.Loadout.HasAllSlotsFilled()) co_await grantMonster(id);
  }
}

// Claims the chests for skipped bosses on the server, so that the game does not offer them to the player.
Routine<> claimSkippedBossChests() {
  std::set<std::string> won;
  for (auto& chest : player().shop.UnclaimedRewards) won.insert(chest.Hash);
  while (co_await CmdSavePlayerDataToOnlineStorage()) {
    online::requests::ClaimRewards found;
    for (auto& chest : player().shop.UnclaimedRewards)
      if (chest.RewardSource == data::RewardSourceType::Boss && !chest.Hash.empty() &&
          !won.contains(chest.Hash))
        found.Hashes.emplace_back(chest.Hash);
    if (found.Hashes.empty()) co_return;
    co_await sendInBackground(found);
    co_await sendInBackground(online::requests::GetUnclaimedRewards{});
  }
}

Routine<> moveSquadToDistrict(Ref<Script>, ScriptLine line) {
  co_await until([] { return GameLogic::Binder::GameState.Player && activeRoom(); });
  const int district = int(line.numberAt(1, "a district")) - 1;
  if (district < 0) throw std::runtime_error("the first district is 1");
  if (district >= 3) co_await grantFullSquad();
  for (const auto& [type, stat, feature, title, icon] : data::squadStats)
    player().squad.Stats.SetStatLevel(stat, int(line.numberAt(2, "a level")));
  for (auto& monster : player().collection.MonsterCollection) {
    if (!monster.IsSummoned()) continue;
    monster.SetEvoLevel(int(line.numberAt(3, "a tier")));
    collectionEvents().MonsterEvoUp(monster, {});
  }
  if (canForfeitBoss()) CmdForfeitBoss();
  // Reload until the run is in the wanted district: if the player has just won a district, the first reload
  // can lead to the next one instead.
  do {
    co_await closeMenusUntilTransitionsEnd();
    // Get the player again in each pass of the loop: if the game has restarted meanwhile, the old player
    // object is destroyed.
    auto& progress = player().progress;
    progress.LastCompletedDistrict = district - 1;
    progress.MinionsKilledSinceLastRoomCompletion = 0;
    PrestigeUtils::CalculateMilestoneLevels(player());
    // A reload goes to the player's district or to the run's, whichever is later. So change the run's
    // district, too.
    activeRun()->setDistrict(district);
    flowEvents().DungeonReloadRequested();
    co_await next(gameplayEvents().GameplayStarted);
  } while (activeRun()->Floor != district);
  execute(claimSkippedBossChests());
}
Routine<> waitForRunAndFillSquad(Ref<Script>, ScriptLine) {
  co_await until([] { return GameLogic::Binder::GameState.Player && activeRoom(); });
  co_await grantFullSquad();
}
Routine<> callBoss(Ref<Script>, ScriptLine) {
  co_await until([] { return isFighting() && hasNoCriticalTransition(); });
  if (activeRun()->BossId.empty()) throw std::runtime_error("this district has no boss");
  player().progress.MinionsKilledSinceLastRoomCompletion = activeRun()->GetNumberOfEnemiesKilledToProgress();
  execute(CmdStartBossFight(BossSummonMethod::Player));
}

Routine<> fightBoss(Ref<Script> script, ScriptLine line) {
  constexpr double longest = 180;
  co_await moveSquadToDistrict(script, line);
  std::string result = "stands still";
  double health = 0;  // what the squad has left, as a share of its full health
  DuelTaps taps(line.words.size() > 4 ? line.words[4] : "none");
  const auto ends = gameplayEvents().RoomCompleted.connect([&result, &health](Ref<Room> room) {
    result = hasLost(*room) ? "loses" : "wins";
    health = healthLeftToSquad();
  });
  co_await callBoss(script, line);
  co_await until([] { return bool(getFirstAliveBoss()); });
  const std::string against(getFirstAliveBoss()->Character->Id);
  const double began = script->clock().time;
  co_await until([&] {
    taps.update(script->clock().time);
    return result != "stands still" || script->clock().time > began + longest;
  });
  trace("Duel", {{"boss", against},
                 {"level", int(line.numberAt(2, "a level"))},
                 {"tier", int(line.numberAt(3, "a tier"))},
                 {"result", result},
                 {"health", health},
                 {"seconds", std::floor(script->clock().time - began)}});
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"districts", "COUNT",
      "plays until so many districts are won, and disturbs the run in all possible ways", playDistricts},
     {"arrive", "DISTRICT LEVEL TIER",
      "brings the squad to this district, at this level and tier; from district 4 on with three monsters",
      moveSquadToDistrict},
     {"squad", "", "fills the squad with three monsters", waitForRunAndFillSquad},
     {"callboss", "", "calls the boss of the district at once", callBoss},
     {"duel", "DISTRICT LEVEL TIER [none|early|late|exact|changes]",
      "does 'arrive', calls the boss, and writes to the trace who wins within three minutes. The last word "
      "says when skills are tapped: not at all, at once, too late for an interruption, or in time. With "
      "'changes', also changes monsters",
      fightBoss},
     {"kill", "[all]", "kills the monster that fights, or the whole squad", kill},
     {"win", "", "wins the district at once", win},
     {"prestige", "", "starts a prestige", prestige}});
}  // namespace
}  // namespace DebugView
