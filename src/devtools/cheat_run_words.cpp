// Cheats for the game as a whole, such as its progress, its speed and its language.
#include <stdexcept>

#include "core/root/binder.h"
#include "core/root/load_step.h"
#include "data/balance/config_meta.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "devtools/commands.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/profile.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/loot/loot_system.h"
#include "fight/phases/time_system.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/rank_up.h"
#include "player/commands/save.h"
#include "player/commands/vendors.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_manager.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/popups.h"
#include "ui/openings/profile.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;

namespace {
const Ref<PlayerView::MenuSystem>& menus() { return PlayerView::Binder::System<PlayerView::MenuSystem>; }

void expectFreeStage() {
  if (menus()->InTransition() ||
      PlayerView::Binder::System<PlayerView::TransitionSystem>->InCriticalTransition())
    throw std::runtime_error("wait until the current menu or transition is done");
}

Routine<bool> nextDistrict(ScriptLine) {
  expectFreeStage();
  if (!isFighting()) co_return false;
  GameLogic::Binder::LootSystem->grantRetirementTriggerChestIfAllowed();
  co_await CmdCompleteRoom(RoomEndCondition::NORMAL_COMPLETION);
  co_return true;
}

// The command "afk 60" makes the goods of the vendor and of the pet vendor 60 minutes older.
Routine<bool> CmdCheatAfk(ScriptLine line) {
  const int64_t seconds = int64_t(line.numberAt(1, "minutes") * 60);
  if (!isFighting()) co_return false;
  for (Vendor* vendor : {&player().shop.Vendor, &player().shop.PetVendor})
    vendor->LastRefreshTimestamp -= seconds;
  co_return co_await CmdSavePlayerDataToOnlineStorage();
}
void refreshVendor(const ScriptLine&) { CmdRefreshVendorInventory(); }
void refreshPetVendor(const ScriptLine&) { CmdRefreshPetVendorInventory(); }
void togglePause(const ScriptLine&) { CmdPause(); }
// Sets the speed of the game. A paused game stays paused.
void speed(const ScriptLine& line) {
  const double wanted = line.numberAt(1, "a factor");
  if (wanted < 0.01 || wanted > 100) throw std::runtime_error("the speed must be between 0.01 and 100");
  GameLogic::Binder::TimeSystem->speedCheat(wanted);
}

// Completes the lessons of the old tutorial system. Also changes other parts of the profile, such as the
// coins.
Routine<bool> setStateAfterOldTutorials(ScriptLine) {
  expectFreeStage();
  CheatCompleteAllFtueTutorials();
  CheatCompleteAllContextTutorials();
  player().progress.LastCompletedDistrict = App::ConfigMeta::RETIREMENT_MIN_FLOOR;
  player().wallet.setResourceAmount(data::ResourceType::Coin, 100'000);
  GameLogic::Binder::LootSystem->grantRetirementTriggerChestIfAllowed();
  CmdRankUpPlayer();
  co_return co_await CmdSavePlayerDataToOnlineStorage();
}
Routine<bool> skipLessons(ScriptLine) {
  Tutorial::tutorials()->Skip();
  // Save before the game restarts: otherwise the skipped lessons would come again.
  if (!co_await CmdSavePlayerDataToOnlineStorage()) co_return false;
  App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
  co_return true;
}
bool previewPrestige(const ScriptLine&) {
  expectFreeStage();
  if (!isFighting()) return false;
  PlayerView::Binder::System<PlayerView::TransitionSystem>->previewPrestigeCutscene();
  return true;
}
void nextLanguage(const ScriptLine&) { data::localisation().LoadNextLanguage(); }
Routine<bool> save(ScriptLine) { return CmdSavePlayerDataToOnlineStorage(); }

Routine<bool> openRatingMenu(ScriptLine) {
  co_await menus()->closeAllMenusAndTransitionToNewMenu(PlayerView::menus::Rating{});
  co_return true;
}
// Asks the player to choose between his own account and an invented one. The choice changes nothing.
Routine<bool> showCloudConflict(ScriptLine) {
  const online::RemoteUserCloudData mine{player().UserID, player().progress.Rank,
                                         player().progress.getCurrentFloor(), 0},
      other{1, 40, 120, 0};
  co_await menus()->closeAllMenusAndTransitionToNewMenu(
      PlayerView::menus::CloudConflict{.server = other, .local = mine});
  co_return true;
}

// Called for cheats that do nothing any more. Throws an error with the help text of the cheat.
void refuseOldCheat(const ScriptLine& line) {
  throw std::runtime_error(commandNamed(line.words[0]).help.data());
}

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"nextfloor", "", "wins the district, and adds a chest with prestige tokens", nextDistrict},
     {"afk", "MINUTES", "makes the vendors' goods so many minutes older", CmdCheatAfk},
     {"vendor", "", "does nothing yet: the vendor has no new goods", refreshVendor},
     {"petvendor", "", "empties the shelf of the pets' vendor", refreshPetVendor},
     {"pause", "", "pauses the game, or lets it go on", togglePause},
     {"speed", "FACTOR", "sets the speed of the game: speed 0.25", speed},
     {"skiptutorials", "",
      "completes the old lessons, and sets the coins to 100,000 and the district after a restart to 2",
      setStateAfterOldTutorials},
     {"skiplessons", "", "completes all lessons, and restarts the game", skipLessons},
     {"prestigescene", "", "shows the scene of a prestige, and changes nothing", previewPrestige},
     {"nextlanguage", "", "changes to the next language", nextLanguage},
     {"save", "", "sends the profile to the server now", save},
     {"rate", "", "asks the player to rate the game", openRatingMenu},
     {"conflict", "", "asks the player to choose between his own account and an invented one",
      showCloudConflict},
     {"next", "", "does nothing: write nextfloor", refuseOldCheat},
     {"boss", "", "does nothing: write callboss", refuseOldCheat},
     {"bonus", "", "does nothing: write gamebonus", refuseOldCheat},
     {"startmissionset", "", "does nothing: write newmissions", refuseOldCheat},
     {"gainmonster", "", "does nothing: write parts dino Rare 20", refuseOldCheat},
     {"buymonsterlevel", "", "does nothing: write level dino", refuseOldCheat},
     {"gainmonsterevo", "", "does nothing: write evolve dino 1", refuseOldCheat},
     {"chest", "", "does nothing: write present PetBundleSmall", refuseOldCheat},
     {"timeskip", "", "does nothing: write away 3600", refuseOldCheat},
     {"tut", "", "does nothing: a lesson begins when its time has come", refuseOldCheat},
     {"ctut", "", "does nothing: a lesson begins when its time has come", refuseOldCheat}});
}  // namespace
}  // namespace DebugView
