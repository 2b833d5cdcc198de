#include "online/game/inbox.h"

#include "engine/formats/json.h"
#include "engine/system/log.h"

namespace online {
namespace {
// ["MonsterOwned", "dino"]
OfferCondition readCondition(const Json& json) {
  const auto* pair = json.as<Json::List>();
  if (!pair || pair->size() < 2) throw std::runtime_error("a condition has a name and its data");
  const auto *name = (*pair)[0].as<std::string>(), *data = (*pair)[1].as<std::string>();
  if (!name || !data) throw std::runtime_error("a condition's name and data are texts");
  using enum OfferCondition::ConditionType;
  const int type = enumValue(namesOf(Unknown), *name).value_or(int(Unknown));
  return {static_cast<OfferCondition::ConditionType>(type), *data};
}
}  // namespace

std::vector<OfferCondition> DisplayConditions(const OfferMessageData& offer) {
  if (offer.DisplayConditions.empty()) return {};
  std::vector<OfferCondition> conditions;
  try {
    const Json json = readJson(offer.DisplayConditions);
    const auto* list = json.as<Json::List>();
    if (!list && !json.isNull()) throw std::runtime_error("conditions are a list");
    for (size_t i = 0; list && i < list->size(); ++i) conditions.push_back(readCondition((*list)[i]));
  } catch (const std::runtime_error& e) {
    logWarning("Offer " + offer.GUID + ": " + e.what());
    return {};
  }
  return conditions;
}

InboxModel::InboxModel(News& news)
    : m_onRefresh(news.RefreshInbox.connect([this](const InboxData& data) { take(data); })) {}

void InboxModel::take(const InboxData& data) {
  auto offers = data.OfferInbox ? *data.OfferInbox : OfferInbox();
  m_data = data;
  m_data.OfferInbox = std::move(offers);
  OnChanged();
}
}  // namespace online
