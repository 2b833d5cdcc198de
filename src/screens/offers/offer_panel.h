#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "services/offers/offer.h"

namespace PlayerView {
// An icon that stands for one or more offers and opens the newest.
class OfferItem : public Component {
 public:
  Ref<Image> Icon, Evo;
  Ref<SceneObject> Badge;
  Ref<Text> Time, Count;
  FIELDS(Icon, Evo, Badge, Time, Count)

  void show(const App::OfferPtr&, int count);  // null hides the icon

 private:
  void refreshIcon();
  void update() override;
  void _Open();

  App::OfferPtr m_offer;
  CALLS(_Open)
  COMPONENT(OfferItem)
};

// The icons of the current offers, at the edge of the screen.
class LimitedTimeTaskPanel : public Component {
 public:
  Ref<OfferItem> First, Others;  // for the first-time offer, and for all other offers
  FIELDS(First, Others)

 private:
  void enabled() override;
  void update() override;
  void OnLimitedTimeOffersUpdated();

  // Where the icons are or slide to, relative to their normal position.
  Vector2 m_aside;
  Tween m_sliding;
  COMPONENT(LimitedTimeTaskPanel)
};
}  // namespace PlayerView
