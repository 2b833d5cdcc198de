#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "services/offers/offer.h"

namespace PlayerView {
// A small stall at the edge of the fight: what it sells, how long it stays, and how many more there are.
class OfferItem : public Component {
 public:
  Ref<Image> Icon, Evo;
  Ref<SceneObject> Badge;
  Ref<Text> Time, Count;
  FIELDS(Icon, Evo, Badge, Time, Count)

  void show(const App::OfferPtr&, int count);  // none: it is away

 private:
  void paint();
  void update() override;
  void _Open();

  App::OfferPtr m_offer;
  CALLS(_Open)
  COMPONENT(OfferItem)
};

// The offers that run: the first one of all, and the newest of the others. It makes room whenever the column
// on the other side does.
class LimitedTimeTaskPanel : public Component {
 public:
  Ref<OfferItem> First, Others;
  FIELDS(First, Others)

 private:
  void enabled() override;
  void update() override;
  void OnLimitedTimeOffersUpdated();

  Vector2 m_aside;  // where it stands or goes to
  Tween m_sliding;
  COMPONENT(LimitedTimeTaskPanel)
};
}  // namespace PlayerView
