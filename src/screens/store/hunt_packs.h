#pragma once
#include "data/tables/ids.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "screens/store/store.h"

namespace PlayerView {
// A pack of buffs for the hunt that is on, as often as the player likes.
class UproarStoreItem : public StoreSection {
 public:
  int m_slotIndex = 0;        // of the server's three packs
  data::RewardId m_rewardId;  // says how it looks and what it is called
  Ref<Image> m_iconImage;
  Ref<Text> m_nameText, m_priceText;
  WORDS(m_slotIndex, m_rewardId)
  FIELDS(m_slotIndex, m_rewardId, m_iconImage, m_nameText, m_priceText)

  void Initialise() override;

 private:
  void enabled() override { Initialise(); }
  void _Buy();
  Routine<> offer();
  RoutineHandle m_sale;
  CALLS(_Buy)
  COMPONENT(UproarStoreItem)
};
}  // namespace PlayerView
