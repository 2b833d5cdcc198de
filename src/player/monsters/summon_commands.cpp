#include "player/monsters/summon_commands.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/economy/summons.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/events/collection_events.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/hero_stats.h"
#include "player/rewards/remote_reward.h"

namespace GameLogic {
using App::ConfigUi::CeremonyEntries;
using data::EvoMaterialType, data::ResourceType;

namespace {
bool isJackpot(const Reward& prize) {
  return std::ranges::any_of(
      prize.Monsters, [](const MonsterReward& monster) { return data::isJackpot(monster.EvoMaterialID); });
}
}  // namespace

Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree) {
  const auto player = Binder::GameState.Player;
  isFree = isFree && !isMultiGacha && ZQTGachaUtils::CanClaimGacha(*player);
  const Price price = ZQTGachaUtils::GetGachaCost(isMultiGacha);
  const double nextFree = player->shop.NextGachaTimeStamp;
  Deal deal(isFree ? Price() : price);
  if (!deal) co_return false;
  std::optional<online::ClaimGachaResponseData> drawn;
  if (isMultiGacha)
    drawn = co_await WaitForRequest(online::requests::GetMultiGachaReward{});
  else
    drawn = co_await WaitForRequest(online::requests::GetGachaReward{});
  if (!drawn) co_return false;

  // The server decides whether this summon was free. If it was, the answer names a later time for the next
  // free one.
  const bool wasFree = !isMultiGacha && drawn->NextGachaTimeStamp > nextFree;
  if (isFree && !wasFree) pay(price);
  if (isFree || !wasFree) deal.close();
  player->shop.NextGachaTimeStamp = drawn->NextGachaTimeStamp;

  const auto prizes = OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(drawn->Rewards);
  const bool jackpot = !isMultiGacha && std::ranges::any_of(prizes, isJackpot);
  int& sinceJackpot = player->progress.CumulativeHeroStats->GachasSinceLastJackpot;
  collectionEvents().MonsterGachaDrawn(prizes,
                                       isMultiGacha ? GachaType::MutiGacha
                                       : wasFree    ? GachaType::FreeOnetimeGacha
                                                    : GachaType::OntimeGacha,
                                       sinceJackpot);
  const auto shown = CmdGrantAndListRewards(
      prizes, {.words = CeremonyEntries::GACHA, .combined = {data::ChestType::PlayerLevel}});
  if (!isMultiGacha) sinceJackpot = jackpot ? 0 : sinceJackpot + 1;
  collectionEvents().MonsterGachaRewarded(shown, jackpot);
  co_return true;
}

Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId) {
  if (!MonsterUtils::CanSummonMonster(player(), monsterId)) co_return {};
  const Price price{.monsterId = monsterId,
                    .material = EvoMaterialType::Common,
                    .materials = MonsterUtils::GetSummoningCost()};
  const auto summoned = co_await buy(price, online::requests::SummonMonster{monsterId});
  if (!summoned) co_return {};
  auto shown = CmdGrantAndListRewards(summoned->Rewards, {.words = CeremonyEntries::MONSTER_SUMMONED,
                                                          .combined = {data::ChestType::PlayerLevel}});
  CmdGainMonster(monsterId);  // grants the monster even if the server's answer does not mention it
  co_return shown;
}
}  // namespace GameLogic
