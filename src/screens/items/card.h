#pragma once
#include <optional>

#include "screens/items/thing.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// A card for goods and whatever else is collected: with its price, what it was before, or that it is sold.
class Card : public Component {
 public:
  struct Content {
    ThingLook thing;  // its name is the caption; what makes it an empty place hides the rest, too
    std::string PriceText;
    std::optional<std::string> SoldText;  // also an empty one: it is sold
    std::string SaleStickerText, QuantityStickerText, StackText;
    std::string OldPriceText, OldQuantityText;  // shown where they differ from what holds now
    std::string PetId;                          // whose it is

    bool HasPriceDifference() const { return !OldPriceText.empty() && OldPriceText != PriceText; }
    bool HasQuantityDifference() const { return !OldQuantityText.empty() && OldQuantityText != thing.name; }
    const std::string& sticker() const;  // there is room for one: the sale counts more
  };

  Ref<SceneObject> ButtonRoot, SoldRoot, Sticker, Stack, Pet;
  Ref<Text> OldPrice, OldQuantity;
  FIELDS(ButtonRoot, SoldRoot, Sticker, Stack, Pet, OldPrice, OldQuantity)

  void initialize(const Content&, std::function<void()> clicked);
  COMPONENT(Card)
};

// What is on the shop's shelf today, as cards. Each leads there.
class GoodsContent : public MenuContent {
 public:
  Ref<SceneObject> Cards;
  FIELDS(Cards)
  std::string title() const override;
  void onPreShow() override;
  COMPONENT(GoodsContent)
};
}  // namespace PlayerView
