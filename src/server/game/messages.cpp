#include "data/localisation/localisation.h"
#include "server/game/answers.h"
#include "server/game/rewards.h"

namespace server {
namespace {
enum class Fate { New, Read, Taken };

Fate fateOf(Visit& visit, std::string_view letter) {
  auto found = visit.world.database.ask("SELECT taken FROM letters WHERE account = ? AND letter = ?",
                                        visit.account.id, letter);
  if (!found.next()) return Fate::New;
  return found.number(0) ? Fate::Taken : Fate::Read;
}

void remember(Visit& visit, std::string_view letter, Fate fate) {
  visit.world.database.run("INSERT OR REPLACE INTO letters VALUES (?, ?, ?)", visit.account.id, letter,
                           fate == Fate::Taken);
}

const data::LetterData& letter(Visit& visit, std::string_view id) {
  const auto* letter = visit.world.letters.GetDefinitionByStringId(id);
  if (!letter) throw Refusal("there is no such letter");
  return *letter;
}

RemoteRewardData giftOf(Visit& visit, const data::LetterData& letter) {
  return rewardOf(visit.world, letter.m_rewardId, {data::ChestType::Inbox, data::RewardSourceType::Inbox});
}

UserMessageData write(Visit& visit, const data::LetterData& letter, Fate fate) {
  const auto& language = data::languageOfHeader(visit.language);
  UserMessageData message;
  message.GUID = letter.m_id;
  message.Title = data::textIn(language, letter.m_title);
  message.Description = data::textIn(language, letter.m_description);
  message.Link = letter.m_link;
  message.IsSeen = message.IsRead = fate != Fate::New;
  if (letter.m_rewardId.empty()) {
    message.MessageType =
        letter.m_link.empty() ? UserMessageType::InfoDismissable : UserMessageType::ExternalLink;
    message.Icon = InboxMessageIconType::Envelope;
  } else {
    message.MessageType =
        letter.m_link.empty() ? UserMessageType::Gift : UserMessageType::ExternalLinkAndGift;
    message.Icon = InboxMessageIconType::Gift;
    message.Reward = giftOf(visit, letter);
  }
  return message;
}

void tellOfLetters(Visit& visit) {
  InboxData inbox;
  inbox.OfferInbox.emplace();
  for (auto& letter : visit.world.letters) {
    const Fate fate = fateOf(visit, letter.m_id);
    if (fate != Fate::Taken) inbox.UserInbox.push_back(write(visit, letter, fate));
  }
  visit.tell(packets::RefreshInbox, inbox);
}
}  // namespace

void answer(const requests::RefreshInbox&, Visit& visit) { tellOfLetters(visit); }

RewardResponseData answer(const requests::CollectMessageReward& request, Visit& visit) {
  const data::LetterData& gift = letter(visit, request.GUID);
  if (gift.m_rewardId.empty() || fateOf(visit, gift.m_id) == Fate::Taken)
    throw Refusal("there is no gift in it");
  remember(visit, gift.m_id, Fate::Taken);
  Rewards rewards{giftOf(visit, gift)};
  grant(visit, rewards);
  tellOfLetters(visit);
  return {.Successful = true, .Rewards = std::move(rewards)};
}

void answer(const requests::MarkMessageRead& request, Visit& visit) {
  const data::LetterData& read = letter(visit, request.GUID);
  if (fateOf(visit, read.m_id) == Fate::New) remember(visit, read.m_id, Fate::Read);
}
}  // namespace server
