// Commands for scripts that claim rewards, start boosts, and buy or change something for the squad and the
// player.
#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/reward_source_type.h"
#include "devtools/commands.h"
#include "fight/buffs/boosts.h"
#include "fight/commands/profile.h"
#include "fight/squad/squad_strength.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/missions.h"
#include "player/commands/rank_up.h"
#include "player/commands/rename.h"
#include "player/commands/store.h"
#include "player/game_state.h"
#include "player/prestige/prestige_buffs.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;

namespace {
Routine<bool> claimBossChests(ScriptLine) {
  const auto shown = co_await CmdClaimRewards(data::RewardSourceType::Boss,
                                              {.words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY});
  co_return !shown.empty();
}
Routine<bool> claimMission(ScriptLine line) {
  auto& set = player().progress.CurrentMissionSet;
  const auto place = static_cast<size_t>(line.numberAt(1, "a mission"));
  if (!set || place >= set->Instances.size()) co_return false;
  co_return !(co_await CmdEndMission(set->Instances[place])).empty();
}
// Letters from the support staff have numbers that a script cannot know, so the beginning of an id is enough.
Routine<bool> claimLetter(ScriptLine line) {
  std::string id(line.word(1, "a letter"));
  const auto& letters = GameLogic::Binder::OnlineServiceManager->inbox.UserInbox();
  const auto found = std::ranges::find_if(letters, [&](auto& letter) { return letter.GUID.starts_with(id); });
  if (found != letters.end()) id = found->GUID;
  co_return !(co_await CmdClaimLetter(std::move(id))).empty();
}
bool claimAchievement(const ScriptLine&) {
  return CmdClaimAchievement(getFirstCompletableAchievement(player().progress)) > 0;
}
Routine<bool> startBoostOrBuyOne(ScriptLine line) {
  if (line.words.size() > 1) {
    CmdActivateBoost(enumValueAt<data::BoostType>(line, 1, "a boost"), "");
    co_return true;
  }
  const auto& offers = player().shop.PrestigeBuffOffers;
  if (offers.empty()) co_return false;
  const PrestigeBuffOffer offer = offers.front();
  co_return co_await CmdBuyPrestigeBuff(offer.BuffId, offer.Level);
}
Routine<bool> buy(ScriptLine line) {
  const std::string window = player().shop.FOMOState.SetID;
  co_return !(co_await CmdBuyFromShelf(window, int(line.numberAt(1, "a place")))).empty();
}
Routine<bool> buyHuntPack(ScriptLine line) {
  co_return !(co_await CmdBuyHuntPack(int(line.numberAt(1, "a pack")))).empty();
}
bool buyLevelOfLowestStat(const ScriptLine&) {
  return CmdRankUpSquadStats(player().squad.Stats.GetLowestSquadStat());
}
bool rankUpPlayer(const ScriptLine&) {
  const int before = player().progress.Rank;
  CmdRankUpPlayer();
  return player().progress.Rank > before;
}
void renamePlayer(const ScriptLine& line) { CmdRenamePlayer(line.word(1, "a name")); }

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"claim", "", "claims the chests of all bosses", claimBossChests},
     {"endmission", "PLACE", "claims the mission with this index, from 0", claimMission},
     {"letter", "ID", "claims what is in the first letter whose id begins so: letter welcome", claimLetter},
     {"achieve", "", "claims the first achievement that is complete", claimAchievement},
     {"boost", "[BOOST]",
      "starts a timed boost: boost Midas; without a name, buys the first lasting one on offer",
      startBoostOrBuyOne},
     {"buy", "PLACE", "buys goods from the shop's shelf, from 0", buy},
     {"pack", "NUMBER", "buys a pack for the hunt, from 0", buyHuntPack},
     {"strengthen", "", "buys a level of the lowest squad stat", buyLevelOfLowestStat},
     {"rankup", "", "gives the player the next rank", rankUpPlayer},
     {"rename", "NAME", "changes the player's name", renamePlayer}});
}  // namespace
}  // namespace DebugView
