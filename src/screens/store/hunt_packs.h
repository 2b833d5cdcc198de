#pragma once
#include "data/tables/ids.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "screens/store/store.h"

namespace PlayerView {
// A pack of buffs for the current hunt. The player can buy the same pack again.
class UproarStoreItem : public StoreSection {
 public:
  int m_slotIndex = 0;        // index of the pack in the list of packs that the server sells
  data::RewardId m_rewardId;  // the reward that decides the pack's picture and name
  Ref<Image> m_iconImage;
  Ref<SmartText> m_nameText, m_priceText;
  WORDS(m_slotIndex, m_rewardId)
  FIELDS(m_slotIndex, m_rewardId, m_iconImage, m_nameText, m_priceText)

  void Initialise() override;

 private:
  void enabled() override { Initialise(); }
  void _Buy();
  Routine<> askAndSell();
  RoutineHandle m_sale;
  CALLS(_Buy)
  COMPONENT(UproarStoreItem)
};
}  // namespace PlayerView
