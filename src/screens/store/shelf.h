#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "online/records/rewards.h"
#include "screens/store/store.h"

namespace PlayerView {
// One of the goods that the shop sells for gems.
class FomoStoreItem : public Component {
 public:
  Ref<Image> m_iconImage, m_overlayIconImage;
  Ref<SmartText> m_quantityText, m_nameText, m_priceText;
  Ref<SceneObject> Price, Light, m_purchasedContainer;
  FIELDS(m_iconImage, m_overlayIconImage, m_quantityText, m_nameText, m_priceText, Price, Light,
         m_purchasedContainer)

  void Populate(const online::UserFOMOItemData&);
  void dropIn(double delay);  // lets the goods fall into their place after `delay` seconds

 private:
  void enabled() override;
  void show(bool isForSale);
  void _Buy();
  Routine<> dropInRoutine(double delay);
  Routine<> askAndSell();

  online::UserFOMOItemData m_fomoItem;
  bool m_isForSale = false, m_hasOverlay = false;
  RoutineHandle m_fall, m_sale;
  CALLS(_Buy)
  COMPONENT(FomoStoreItem)
};

// The shop's shelf, whose goods change every few hours. Each can be bought once.
class FomoStoreContent : public StoreSection {
 public:
  Ref<FomoStoreItem> m_template;  // the first item; more are created when there are more goods
  Ref<SmartText> m_timerText;     // time until the next goods
  FIELDS(m_template, m_timerText)

  void Initialise() override;
  void CleanUp() override { m_watches.release(); }
  void requestNewGoods() override;
  bool ServerRequestActive() const override;

 private:
  void update() override;
  std::vector<Ref<FomoStoreItem>> m_slots;
  std::string m_shownSet;
  Token m_watches;
  COMPONENT(FomoStoreContent)
};
}  // namespace PlayerView
