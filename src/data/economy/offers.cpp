#include "data/economy/offers.h"

#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/system/random.h"

namespace data {
namespace {
void allOffersLast(Resources& content) {
  for (auto& offer : content.table<LimitedTimeOfferData>(LimitedTimeOfferData::table)) {
    if (offer.m_isUsed && offer.m_duration == 0) throw std::runtime_error(offer.m_id + " ends as it comes");
  }
}
const bool asked = expectTogether(LimitedTimeOfferData::table, allOffersLast);
}  // namespace

int GameplayBonusData::Range::draw() const { return dice().whole(min, max + 1); }
}  // namespace data
