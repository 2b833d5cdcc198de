#include "online/game/inbox.h"

#include <sstream>

#include "core/files/io_util.h"
#include "engine/formats/json.h"
#include "engine/system/log.h"

namespace online {
namespace {
constexpr std::string_view INBOX_READ_KEY = "inbox_seen_messages";

bool isUnreadGift(const UserMessageData& letter) {
  return !letter.IsRead && (letter.MessageType == UserMessageType::Gift ||
                            letter.MessageType == UserMessageType::ExternalLinkAndGift);
}

// Parses a condition such as ["MonsterOwned", "dino"].
OfferConditionData readCondition(const Json& json) {
  const auto* pair = json.as<Json::List>();
  if (!pair || pair->size() < 2)
    throw std::runtime_error(R"(a condition must be a list such as ["MonsterOwned", "dino"])");
  const auto *name = (*pair)[0].as<std::string>(), *data = (*pair)[1].as<std::string>();
  if (!name || !data) throw std::runtime_error("the name and the data of a condition must be texts");
  using enum OfferConditionData::ConditionType;
  const int type = enumValue(namesOf(Unknown), *name).value_or(int(Unknown));
  return {static_cast<OfferConditionData::ConditionType>(type), *data};
}
}  // namespace

std::vector<OfferConditionData> DisplayConditions(const OfferMessageData& offer) {
  if (offer.DisplayConditions.empty()) return {};
  std::vector<OfferConditionData> conditions;
  try {
    const Json json = readJson(offer.DisplayConditions);
    const auto* list = json.as<Json::List>();
    if (!list && !json.isNull()) throw std::runtime_error("its conditions must be a list");
    for (size_t i = 0; list && i < list->size(); ++i) conditions.push_back(readCondition((*list)[i]));
  } catch (const std::runtime_error& e) {
    logWarning("Offer " + offer.GUID + ": " + e.what());
    return {};
  }
  return conditions;
}

InboxModel::InboxModel(MessageDispatcher& news)
    : m_onRefresh(news.RefreshInbox.connect([this](const InboxData& data) { replaceMessages(data); })) {}

void InboxModel::replaceMessages(const InboxData& data) {
  auto offers = data.OfferInbox ? *data.OfferInbox : OfferInbox();
  m_data = data;
  m_data.OfferInbox = std::move(offers);
  m_seen.clear();
  std::istringstream guids(perServerPreferences().get<std::string>(INBOX_READ_KEY));
  for (std::string guid; std::getline(guids, guid, ',');) m_seen.insert(guid);
  OnChanged();
}

void InboxModel::clearMessages() {
  perServerPreferences().remove(INBOX_READ_KEY);
  replaceMessages({.OfferInbox = std::vector<OfferMessageData>()});
}

int InboxModel::GetNewMessageCount() const {
  return static_cast<int>(
      std::ranges::count_if(UserInbox(), [this](auto& letter) { return !IsMessageSeen(letter.GUID); }));
}

int InboxModel::GetNumMessagesToInteractWith() const {
  return static_cast<int>(std::ranges::count_if(
      UserInbox(), [this](auto& letter) { return isUnreadGift(letter) || !IsMessageSeen(letter.GUID); }));
}

// Stores that the player has seen all letters.
void InboxModel::MarkAllMessagesAsSeen() {
  // An empty inbox may only mean that the server has not answered yet: keep the stored list of seen letters.
  if (UserInbox().empty()) return;
  m_seen.clear();
  std::string guids;
  for (const auto& letter : UserInbox()) {
    m_seen.insert(letter.GUID);
    guids += (guids.empty() ? "" : ",") + letter.GUID;
  }
  perServerPreferences().set(INBOX_READ_KEY, guids);
  perServerPreferences().saveAndWait();
}
}  // namespace online
