#include "data/economy/offers.h"

#include "engine/system/random.h"

namespace data {
int GameplayBonusData::Random(int min, int max) { return gameRandom().whole(min, max + 1); }
}  // namespace data
