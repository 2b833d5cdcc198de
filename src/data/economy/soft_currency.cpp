#include "data/economy/soft_currency.h"

namespace data {
float DistrictSoftCurrencyData::GetScale(IncreaseType type) const {
  switch (type) {
    case IncreaseType::Enemy: return m_softCurrencyEnemyScale;
    case IncreaseType::Building: return m_softCurrencyBuildingScale;
    case IncreaseType::Prop: return m_softCurrencyPropScale;
  }
  return 1;
}
}  // namespace data
