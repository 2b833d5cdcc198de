#include "server/game/inbox.h"

#include <ranges>

#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/player_copies.h"
#include "server/game/rewards.h"
#include "server/letters.h"

namespace server {
namespace {
enum class LetterState { New, Read, Taken };

LetterState letterStateOf(Visit& visit, std::string_view letter) {
  auto found = visit.context.database.query("SELECT taken FROM letters WHERE account = ? AND letter = ?",
                                            visit.account.id, letter);
  if (!found.next()) return LetterState::New;
  return found.number(0) ? LetterState::Taken : LetterState::Read;
}

void storeLetterState(Visit& visit, std::string_view letter, LetterState state) {
  visit.context.database.run("INSERT OR REPLACE INTO letters VALUES (?, ?, ?)", visit.account.id, letter,
                             state == LetterState::Taken);
}

// When a letter came to the player, and the number that the server has given to it.
struct Arrival {
  int number = 0;
  int64_t time = 0;
};
struct Post {
  std::map<std::string, Arrival> letters;  // the letters that have come, by id
  int64_t firstArrival = 0;  // when the first letter came, in seconds since 1970; without letters: now
};
Post readInbox(Visit& visit) {
  Post post{.letters = {}, .firstArrival = visit.context.now()};
  auto found = visit.context.database.query("SELECT letter, number, came FROM post WHERE account = ?",
                                            visit.account.id);
  while (found.next()) {
    const Arrival& arrival =
        post.letters[std::string(found.text(0))] = {static_cast<int>(found.number(1)), found.number(2)};
    post.firstArrival = std::min(post.firstArrival, arrival.time);
  }
  return post;
}

// The ids of letters with gifts from the support staff begin with this, such as "help-12".
constexpr std::string_view helping = "help-";
// Returns the gift in a letter from the support staff; none for any other letter. An old letter can have
// several gifts.
std::optional<Rewards> supportGiftsIn(Visit& visit, std::string_view letter) {
  if (!letter.starts_with(helping)) return {};
  const int64_t number = std::atoll(std::string(letter.substr(helping.size())).c_str());
  // Accept only one way to write the number. Otherwise the gift of "help-1" could be claimed again as
  // "help-01".
  if (letter != supportLetterId(number)) return {};
  auto found = visit.context.database.query("SELECT rewards FROM helpings WHERE account = ? AND number = ?",
                                            visit.account.id, number);
  if (!found.next()) return {};
  auto gifts = visit.context.parseStored<Rewards>(found.text(0), "A gift", visit.account.id);
  return gifts && !gifts->empty() ? gifts : std::nullopt;
}

const Letter& letter(Visit& visit, std::string_view id) {
  const auto* letter = visit.context.table<LetterDatabase>().GetDefinitionByStringId(id);
  if (!letter || !readInbox(visit).letters.contains(letter->m_id))
    throw Refusal("the player has no letter '" + std::string(id) + "'");
  return *letter;
}

RemoteRewardData giftOf(Visit& visit, const Letter& letter) {
  return rewardOf(visit.context, letter.m_rewardId, {data::ChestType::Inbox, data::RewardSourceType::Inbox});
}

UserMessageType typeOf(const Letter& letter) {
  using enum UserMessageType;
  if (!letter.m_rewardId.empty()) return letter.m_link.empty() ? Gift : ExternalLinkAndGift;
  if (!letter.m_link.empty()) return ExternalLink;
  return letter.m_opens == MessageDeepLinkLocation::Unknown ? InfoDismissable : SaleLink;
}

constexpr int64_t secondsADay = 86400;

int64_t endOf(const Letter& letter, const Arrival& arrival) {
  return letter.m_lasts > 0 ? arrival.time + letter.m_lasts * secondsADay : 0;
}
bool hasExpired(Visit& visit, const Letter& letter, const Arrival& arrival) {
  return letter.m_lasts > 0 && endOf(letter, arrival) <= visit.context.now();
}

UserMessageData makeMessage(Visit& visit, const Letter& letter, const Arrival& arrival, LetterState state) {
  const auto& language = data::languageOfRequestHeader(visit.language);
  UserMessageData message;
  message.TypedMessageID = arrival.number;
  message.GUID = letter.m_id;
  message.ExpiryTime = endOf(letter, arrival);
  message.MessageType = typeOf(letter);
  message.Icon = letter.m_stamp;
  message.Title = visit.context.texts().text(language, letter.textKey("TITLE"));
  message.Description = visit.context.texts().text(language, letter.textKey("TEXT"));
  message.Link = letter.m_link;
  message.DeepLinkLocation = letter.m_opens;
  message.IsSeen = message.IsRead = state != LetterState::New;
  if (!letter.m_rewardId.empty()) message.Reward = giftOf(visit, letter);
  return message;
}
UserMessageData supportLetterMessage(Visit& visit, const std::string& id, const Arrival& arrival,
                                     LetterState state, const Rewards& gifts) {
  const auto& language = data::languageOfRequestHeader(visit.language);
  UserMessageData message;
  message.TypedMessageID = arrival.number;
  message.GUID = id;
  message.MessageType = UserMessageType::Gift;
  message.Icon = InboxMessageIconType::Gift;
  message.Title = visit.context.texts().text(language, "CS_HEADER_GIFT");
  message.Description = visit.context.texts().text(language, "CS_BODY_GIFT");
  message.IsSeen = message.IsRead = state != LetterState::New;
  message.Reward = gifts.front();
  return message;
}
}  // namespace

std::string supportLetterId(int64_t number) { return std::string(helping) + std::to_string(number); }

void storeSupportLetter(ServerContext& context, int64_t account, int64_t number, const Rewards& gifts) {
  context.database.run("INSERT OR IGNORE INTO helpings VALUES (?, ?, ?)", number, account,
                       Bytes{toMessagePack(gifts)});
  context.database.run("INSERT OR IGNORE INTO post (account, letter, came) VALUES (?, ?, ?)", account,
                       supportLetterId(number), context.now());
}

void sendGift(ServerContext& context, int64_t account, const RemoteRewardData& gift) {
  // Count from the current time, not from 1: otherwise, a restored older database would give the numbers of
  // letters that this player or others have had already. The staff can send thousands of gifts in a second.
  constexpr int64_t numbersPerSecond = 1'000'000;
  const int64_t next = context.database.number("SELECT coalesce(max(number), 0) + 1 FROM helpings");
  storeSupportLetter(context, account, std::max(next, context.now() * numbersPerSecond), {gift});
  countProfileChange(context, account);  // the profile's copy also has the letter
}

void sendInbox(Visit& visit) {
  InboxData inbox;
  inbox.OfferInbox.emplace();
  for (auto& [id, arrival] : readInbox(visit).letters) {
    const auto* letter = visit.context.table<LetterDatabase>().GetDefinitionByStringId(id);
    const LetterState state = letterStateOf(visit, id);
    if (const auto gifts = supportGiftsIn(visit, id); gifts && state != LetterState::Taken)
      inbox.UserInbox.push_back(supportLetterMessage(visit, id, arrival, state, *gifts));
    if (letter && state != LetterState::Taken && !hasExpired(visit, *letter, arrival))
      inbox.UserInbox.push_back(makeMessage(visit, *letter, arrival, state));
  }
  std::ranges::sort(inbox.UserInbox, std::greater(), &UserMessageData::TypedMessageID);
  // Send the offers that the player has bought, because his other devices may not know of them.
  auto bought = visit.context.database.query("SELECT offer FROM offers WHERE account = ?", visit.account.id);
  while (bought.next()) {
    OfferMessageData& offer = inbox.OfferInbox->emplace_back();
    offer.GUID = bought.text(0);
    offer.IsPurchased = true;
  }
  visit.addNews(packets::RefreshInbox, inbox);
}

namespace {
// If an old letter contains several gifts, moves all but the first to new letters: the game shows only one
// per letter. Do not call this function from sendInbox(), which can run without storing changes.
void splitOldSupportLetters(Visit& visit) {
  for (auto& [id, arrival] : readInbox(visit).letters) {
    const auto gifts = supportGiftsIn(visit, id);
    if (!gifts || gifts->size() == 1 || letterStateOf(visit, id) == LetterState::Taken) continue;
    visit.context.database.run("UPDATE helpings SET rewards = ? WHERE account = ? AND ? || number = ?",
                               Bytes{toMessagePack(Rewards{gifts->front()})}, visit.account.id, helping, id);
    for (auto& gift : *gifts | std::views::drop(1)) sendGift(visit.context, visit.account.id, gift);
  }
}
}  // namespace

void addDueLetters(Visit& visit, int64_t secondsSinceLastSave) {
  ServerContext& context = visit.context;
  // If a letter has a time in the future, the clock was wrong when the letter was stored. Change its time to
  // now.
  context.database.run("UPDATE post SET came = ? WHERE account = ? AND came > ?", context.now(),
                       visit.account.id, context.now());
  splitOldSupportLetters(visit);
  const int64_t sinceFirst = context.now() - readInbox(visit).firstArrival;
  const RemotePlayerData& profile = visit.profile();
  for (auto& letter : context.table<LetterDatabase>()) {
    if (sinceFirst < letter.m_day * secondsADay || secondsSinceLastSave < letter.m_daysAway * secondsADay ||
        profile.Progress.CurrentFloor < letter.m_district ||
        profile.User.LifetimeStats.TotalMissionSetsCompleted < letter.m_missionSets)
      continue;
    context.database.run("INSERT OR IGNORE INTO post (account, letter, came) VALUES (?, ?, ?)",
                         visit.account.id, std::string_view(letter.m_id), context.now());
  }
}

namespace {
void refreshInbox(const requests::RefreshInbox&, Visit& visit) {
  addDueLetters(visit);
  sendInbox(visit);
}

RewardResponseData collectMessageReward(const requests::CollectMessageReward& request, Visit& visit) {
  auto sent = supportGiftsIn(visit, request.GUID);
  const Letter* gift = sent ? nullptr : &letter(visit, request.GUID);
  if ((gift && gift->m_rewardId.empty()) || letterStateOf(visit, request.GUID) == LetterState::Taken)
    throw Refusal("the letter " + request.GUID + " has no unclaimed gift");
  storeLetterState(visit, request.GUID, LetterState::Taken);
  Rewards rewards = sent ? std::move(*sent) : Rewards{giftOf(visit, *gift)};
  grantWithRankRewards(visit, rewards);
  sendInbox(visit);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

void markMessageRead(const requests::MarkMessageRead& request, Visit& visit) {
  if (!supportGiftsIn(visit, request.GUID)) letter(visit, request.GUID);  // throws if there is no such letter
  if (letterStateOf(visit, request.GUID) == LetterState::New)
    storeLetterState(visit, request.GUID, LetterState::Read);
  sendInbox(visit);
}

const Answers registeredAtStart{refreshInbox, collectMessageReward, markMessageRead};
}  // namespace
}  // namespace server
