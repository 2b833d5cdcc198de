#include "data/economy/offers.h"

#include "engine/system/random.h"

namespace data {
int GameplayBonusData::MinMaxInt::getRandom() const { return gameRandom().whole(min, max + 1); }
}  // namespace data
