#include "server/game/hunts.h"

#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/economy/shared_rules.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/hunt_calendar.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"
#include "server/game/run.h"

namespace server {
namespace {
using data::BuffRarity, data::ChestType, data::RewardSourceType;

EventUserStateData stateIn(Visit& visit, int event) {
  auto found = visit.context.database.query(
      "SELECT state, score FROM hunters WHERE event = ? AND account = ?", event, visit.account.id);
  if (!found.next()) return {.EventID = event};
  auto state = visit.context.parseStored<EventUserStateData>(found.text(0), "A hunt", visit.account.id)
                   .value_or(EventUserStateData{.State = EventParticipationState::Participated});
  state.EventID = event;
  state.UserLeaderboardState.Score = static_cast<int>(found.number(1));
  return state;
}

void storeHuntState(Visit& visit, const EventUserStateData& state) {
  visit.context.database.run("INSERT OR REPLACE INTO hunters VALUES (?, ?, ?, ?)", state.EventID,
                             visit.account.id, state.UserLeaderboardState.Score, Bytes{toMessagePack(state)});
}

// Returns the numbers of the hunt that started last, of the next one, and of all that the player has joined.
std::set<int> huntsToSend(Visit& visit) {
  const int latest = latestHunt(visit.context);
  std::set<int> hunts{std::max(latest, 1), latest + 1};
  // The player may have unclaimed rewards in earlier hunts.
  auto joined = visit.context.database.query("SELECT event FROM hunters WHERE account = ?", visit.account.id);
  while (joined.next()) hunts.insert(static_cast<int>(joined.number(0)));
  return hunts;
}

struct Card {
  EventBuffData buff;
  MilestoneRewardData shown;
};
Card drawCard(ServerContext& context, BuffRarity rarity, int level) {
  const std::string buff =
      context.pickRandom(context.table<data::PrestigeBuffOrderDatabase>().Definitions()).m_id;
  return {{buff, level, rarity}, {.RewardID = buff, .CostID = {}, .IsPurchased = false, .Rarity = rarity}};
}
// Returns the reward `id`. Its monster materials are for the hunt's monster, unless RewardsDatabase names
// another one.
RemoteRewardData huntReward(ServerContext& context, const Hunt& hunt, std::string_view id, ChestType type,
                            RewardSourceType source) {
  return rewardOf(context, id, {type, source, hunt.plan->m_monsterId});
}

// Removes the unclaimed rewards for bosses and milestones of an ended hunt. Returns the monsters and
// materials among them: everything else, such as coins, was of use only in that hunt.
Rewards discardRewardsExceptMaterials(Visit& visit, int event) {
  Rewards left;
  for (auto& reward : takeUnopenedRewards(visit, event)) {
    if (reward.MonsterID.empty()) continue;
    left.push_back({.RewardType = std::string(nameOf(ChestType::ServerGift)),
                    .MonsterID = reward.MonsterID,
                    .MonsterEvoMaterialID = reward.MonsterEvoMaterialID,
                    .MonsterEvoMaterialCount = reward.MonsterEvoMaterialCount,
                    .Source = RewardSourceType::BossHunt});
  }
  return left;
}

// Records a victory over a boss. Returns false if too many come in a short time: they may be forged.
bool registerPlausibleVictory(Visit& visit, int event) {
  // Allow one victory every `secondsPerVictory` on average, but up to `maxAtOnce` at once: a frenzy reports
  // its victories together.
  constexpr int64_t secondsPerVictory = 10, maxAtOnce = 30;
  const int64_t now = visit.context.now();
  const int64_t until = visit.context.database.number(
      "SELECT busy FROM victories WHERE event = ? AND account = ?", event, visit.account.id);
  // A time more than 5 minutes ahead was stored while the clock was wrong: ignore it.
  const bool isBelieved = until <= now + maxAtOnce * secondsPerVictory;
  const int64_t busy = std::max(now, isBelieved ? until : now) + secondsPerVictory;
  // Do not count victories that come too fast: they may be forged.
  if (busy > now + maxAtOnce * secondsPerVictory) return false;
  visit.context.database.run("INSERT OR REPLACE INTO victories VALUES (?, ?, ?)", event, visit.account.id,
                             busy);
  return true;
}

// Whether the player has reached this milestone before. Its reward may still be unclaimed.
bool hasReached(const EventUserStateData& state, int milestone) {
  const auto waits = [milestone](const EventPendingMilestoneRewardData& reward) {
    return reward.Milestone == milestone &&
           !std::ranges::all_of(reward.Rewards, &MilestoneRewardData::IsPurchased);
  };
  return std::ranges::any_of(state.PendingRewards.MilestoneRewards, waits) ||
         std::ranges::count(state.BuffState.MilestoneBuffs, milestone, &EventBuffData::BuffLevel) > 0;
}

EventLeaderboardData boardOf(Visit& visit, const Hunt& hunt) {
  return leaderboard(visit.context, visit.account.id, visit.profile().Level.Level, hunt);
}
}  // namespace

void sendHunts(Visit& visit) {
  ServerContext& context = visit.context;
  EventListData events;
  std::vector<EventUserStateData> states;
  std::vector<online::EventMetaData> figures;
  std::vector<EventLeaderboardData> boards;
  for (const int id : huntsToSend(visit)) {
    const Hunt shown = hunt(context, id);
    EventUserStateData state = stateIn(visit, id);
    if (shown.end <= context.now() && state.State != EventParticipationState::Participated) continue;
    state.RawRewards = rewardsByRank(shown);
    events.BossHuntEvents.push_back(eventDataOf(context, shown));
    states.push_back(std::move(state));
    if (shown.start > context.now()) continue;
    boards.push_back(boardOf(visit, shown));
    figures.push_back({id, static_cast<int>(boards.back().Entries.size())});
  }
  visit.addNews(packets::Events, events);
  visit.addNews(packets::EventUserState, states);
  visit.addNews(packets::EventMetaData, figures);
  visit.addNews(packets::EventProgressEventID, visit.event());
  visit.addNews(packets::EventLeaderboardState, boards);
}

void sendPendingRewardsAndHunts(Visit& visit) {
  // Send the hunts first: if a reward contains a buff, only the data of its hunt says which buff it is.
  if (visit.event() != 0) sendHunts(visit);
  sendPendingRewards(visit);
}

bool isInEndedHunt(Visit& visit) {
  const int event = visit.event();
  return event != 0 && !isRunning(visit.context, hunt(visit.context, event));
}

void updateHuntAtLogin(Visit& visit, bool isStillPlaying) {
  if (isInEndedHunt(visit)) {
    // Do not take a player out of the hunt while his game runs: the server would then refuse the game's
    // saves.
    if (!isStillPlaying) switchToHuntOrStory(visit.context, visit.account.id, 0);
    return;
  }
  const int event = visit.event();
  if (event == 0) return;
  EventUserStateData state = stateIn(visit, event);
  const auto isTaken = [](auto& reward) {
    return std::ranges::all_of(reward.Rewards, &MilestoneRewardData::IsPurchased);
  };
  // Remove claimed rewards now, at the login. Right after the claim, the game may still need them to show
  // what the player has won.
  if (std::erase_if(state.PendingRewards.MilestoneRewards, isTaken)) storeHuntState(visit, state);
}

bool countBossUnlessTooEarly(Visit& visit, int district) {
  ServerContext& context = visit.context;
  const int event = visit.event();
  const Hunt played = hunt(context, event);
  if (!isRunning(context, played)) return true;  // the hunt is over, so the player gets no point
  if (!registerPlausibleVictory(visit, event)) return false;
  EventUserStateData state = stateIn(visit, event);
  const int score = ++state.UserLeaderboardState.Score;
  // Check all milestones: an earlier one may have needed a rank that the player has reached only now.
  for (auto& [number, bosses, fromRank, id] :
       data::huntMilestones(context.tables, played.plan->m_milestoneVariant)) {
    if (fromRank > visit.profile().Level.Level || bosses > score || hasReached(state, number)) continue;
    const auto* row = context.table<data::RewardsDatabase>().GetDefinitionByStringId(id);
    const bool isEpic = row && row->m_epic_buff_count > 0;
    auto reached =
        huntReward(context, played, id, ChestType::MilestoneBuff, RewardSourceType::BossHuntMilestone);
    reached.WonInDistrict = district + 1;
    const std::string hash = addPendingReward(visit, std::move(reached));
    const Card card = drawCard(context, isEpic ? BuffRarity::Epic : BuffRarity::Common, number);
    state.PendingRewards.MilestoneRewards.push_back({hash, number, {card.shown}});
  }
  storeHuntState(visit, state);
  return true;
}

std::set<std::string> claimCards(Visit& visit, const Rewards& opened) {
  std::set<std::string> cards;
  const int event = visit.event();
  if (event == 0 || opened.empty()) return cards;
  EventUserStateData state = stateIn(visit, event);
  for (auto& pending : state.PendingRewards.MilestoneRewards) {
    if (!std::ranges::count(opened, pending.RewardHash, &RemoteRewardData::Hash)) continue;
    cards.insert(pending.RewardHash);
    for (auto& card : pending.Rewards) {
      if (std::exchange(card.IsPurchased, true)) continue;
      state.BuffState.MilestoneBuffs.push_back({card.RewardID, pending.Milestone, card.Rarity});
    }
  }
  if (!cards.empty()) storeHuntState(visit, state);
  return cards;
}

namespace {
void fetchEventData(const requests::FetchEventData&, Visit& visit) { sendHunts(visit); }

// Deletes the player's profiles of earlier hunts, except those with an unfinished frenzy:
// moveFrenzyTimeToStory() needs them.
void deleteHuntProfilesBefore(Visit& visit, int event) {
  for (const std::string table : {"profiles", "bosses", "victories"})
    visit.context.database.run("DELETE FROM " + table +
                                   " WHERE account = ? AND event IN "
                                   "(SELECT event FROM hunters WHERE account = ? AND event < ? "
                                   "EXCEPT SELECT event FROM rages WHERE account = ?)",
                               visit.account.id, visit.account.id, event, visit.account.id);
}

void joinBossHunt(const requests::JoinBossHunt& request, Visit& visit) {
  ServerContext& context = visit.context;
  if (request.EventId < 1 || !isRunning(context, hunt(context, request.EventId)))
    throw Refusal("hunt " + std::to_string(request.EventId) + " is not running");
  EventUserStateData state = stateIn(visit, request.EventId);
  if (state.State == EventParticipationState::Unentered) {
    state.State = EventParticipationState::Participated;
    storeHuntState(visit, state);
    storeRivalStrength(context, visit.account.id, visit.profile().Level.Level,
                       hunt(context, request.EventId));
    writeProfile(context, visit.account.id, request.EventId,
                 readProfile(context, visit.account.id, request.EventId));
    deleteHuntProfilesBefore(visit, request.EventId);
  }
  switchToHuntOrStory(context, visit.account.id, request.EventId);
  sendHunts(visit);
}

void switchToBossHunt(const requests::SwitchToBossHunt& request, Visit& visit) {
  ServerContext& context = visit.context;
  if (request.EventId < 1 || !isRunning(context, hunt(context, request.EventId)) ||
      stateIn(visit, request.EventId).State == EventParticipationState::Unentered)
    throw Refusal("hunt " + std::to_string(request.EventId) +
                  " is not running, or the player has not joined it");
  switchToHuntOrStory(context, visit.account.id, request.EventId);
  sendHunts(visit);
}

void switchToStoryMode(const requests::SwitchToStoryMode&, Visit& visit) {
  switchToHuntOrStory(visit.context, visit.account.id, 0);
  moveFrenzyTimeToStory(visit);
  sendHunts(visit);
}

RewardResponseData collectEventReward(const requests::CollectEventReward& request, Visit& visit) {
  ServerContext& context = visit.context;
  EventUserStateData state = stateIn(visit, request.EventId);
  if (state.State != EventParticipationState::Participated ||
      hunt(context, request.EventId).end > context.now())
    throw Refusal("hunt " + std::to_string(request.EventId) +
                  " is not over, or the player has not joined it or has its reward already");
  state.State = EventParticipationState::Collected;
  state.BuffState = {};  // buffs from a hunt end with the hunt
  state.PendingRewards = {};
  storeHuntState(visit, state);

  const Hunt ended = hunt(context, request.EventId);
  const auto board = boardOf(visit, ended).Entries;
  const auto own =
      std::ranges::find(board, static_cast<int>(visit.account.id), &EventLeaderboardEntryData::TrivaneId);
  Rewards rewards = discardRewardsExceptMaterials(visit, request.EventId);
  for (auto& tier : rewardsByRank(ended).RewardTiers) {
    if (own == board.end() || own->Rank < tier.MinRank || own->Rank > tier.MaxRank) continue;
    rewards.push_back(
        huntReward(context, ended, tier.RewardId, ChestType::ServerGift, RewardSourceType::BossHunt));
  }
  grantWithRankRewards(visit, rewards);
  sendHunts(visit);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

// Sells a pack of hunt buffs. The game shows each buff as a card, so the answer has a reward for each of
// them.
RewardResponseData buyVendorBuff(const requests::BuyVendorBuff& request, Visit& visit) {
  ServerContext& context = visit.context;
  const int event = visit.event();
  const auto pack = data::cardsInHuntPack(context.tables, request.BuffType);
  const bool isOpen = event != 0 && isRunning(context, hunt(context, event));
  if (!isOpen || pack.empty())
    throw Refusal("no hunt runs that sells the pack of cards " + std::to_string(request.BuffType));
  EventUserStateData state = stateIn(visit, event);
  // A player who has bought this many buffs in a hunt can buy no more there. Otherwise, somebody could fill
  // the server's disk.
  constexpr int maxBuffs = 1000;
  if (std::ssize(state.BuffState.VendorBuffs) >= maxBuffs)
    throw Refusal("the player has bought " + std::to_string(maxBuffs) +
                  " cards in this hunt, and can buy no more");
  RewardResponseData bought{.Successful = true, .Rewards = {}};
  for (auto& [rarity, count, costId] : pack) {
    for (int i = 0; i < count; ++i) {
      subtractPrice(visit, costId);
      const Card card = drawCard(context, rarity, 1);
      state.BuffState.VendorBuffs.push_back(card.buff);
      const std::string hash =
          "card-" + std::to_string(event) + "-" + std::to_string(state.BuffState.VendorBuffs.size());
      state.PendingRewards.MilestoneRewards.push_back({hash, 1, {card.shown}});
      state.PendingRewards.MilestoneRewards.back().Rewards[0].IsPurchased = true;
      bought.Rewards.push_back({.RewardType = std::string(nameOf(ChestType::EventBuff)),
                                .Hash = hash,
                                .Source = RewardSourceType::BossHuntVendor});
    }
  }
  storeHuntState(visit, state);
  sendHunts(visit);
  return bought;
}

const Answers registeredAtStart{fetchEventData,    joinBossHunt,       switchToBossHunt,
                                switchToStoryMode, collectEventReward, buyVendorBuff};
}  // namespace
}  // namespace server
