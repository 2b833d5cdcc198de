#include "data/economy/soft_currency.h"

namespace data {
Growth DistrictSoftCurrencyData::growth(IncreaseType type) const {
  const auto scaled = [&](float scale) {
    return Growth{m_softCurrencyPerDistrictIncrease, m_progressHelper, scale};
  };
  switch (type) {
    case IncreaseType::Enemy: return scaled(m_softCurrencyEnemyScale);
    case IncreaseType::Building: return scaled(m_softCurrencyBuildingScale);
    case IncreaseType::Prop: return scaled(m_softCurrencyPropScale);
  }
  return scaled(1);
}
}  // namespace data
