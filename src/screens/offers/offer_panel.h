#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "services/offers/offer.h"

namespace data {
enum class TaskPanelItemType : int;
}

namespace PlayerView {
// An icon at the edge of the screen that stands for one or more offers. A tap opens the offer that the icon
// shows.
class OfferItem : public Component {
 public:
  Ref<Image> Icon, Evo;
  Ref<SceneObject> Badge;
  Ref<SmartText> Time, Count;
  FIELDS(Icon, Evo, Badge, Time, Count)

  void show(data::TaskPanelItemType, const App::OfferPtr&, int count);  // a null offer hides the icon

 private:
  void showGoods();
  void update() override;
  void _Open();

  App::OfferPtr m_offer;
  CALLS(_Open)
  COMPONENT(OfferItem)
};

// The icons of current offers. They slide off the screen together with the HUD's TaskPanel on the other side.
class LimitedTimeTaskPanel : public Component {
 public:
  Ref<OfferItem> First, Others;  // for the first-time offer, and for all other offers
  FIELDS(First, Others)

 private:
  void enabled() override;
  void update() override;
  void OnLimitedTimeOffersUpdated();

  // The icons stand at this offset from their normal position, or slide there now. In design pixels.
  Vector2 m_aside;
  Tween m_sliding;
  COMPONENT(LimitedTimeTaskPanel)
};
}  // namespace PlayerView
