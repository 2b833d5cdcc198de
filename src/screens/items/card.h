#pragma once
#include <optional>

#include "screens/items/thing.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// A card for something that the shop sells: shows its price, or that it is sold.
class Card : public Component {
 public:
  struct Content {
    // What the card shows. If it has no picture, the card is an empty slot.
    ThingLook thing;
    std::string PriceText;
    // The text that marks the thing as sold; can be empty. nullopt: the thing is still for sale.
    std::optional<std::string> SoldText;
    std::string SaleStickerText, QuantityStickerText, StackText;
    // The price and the quantity before the sale: shown crossed out where the sale has changed them.
    std::string OldPriceText, OldQuantityText;
    // Id of a pet. The card then also shows the pet's name and picture. Empty: none.
    std::string PetId;

    bool HasPriceDifference() const { return !OldPriceText.empty() && OldPriceText != PriceText; }
    bool HasQuantityDifference() const { return !OldQuantityText.empty() && OldQuantityText != thing.name; }
    // Returns the text of the card's sticker, about the sale or else about the quantity; empty if there is
    // none.
    const std::string& stickerText() const;
  };

  Ref<SceneObject> ButtonRoot, SoldRoot, Sticker, Stack, Pet;
  Ref<SmartText> OldPrice, OldQuantity;
  FIELDS(ButtonRoot, SoldRoot, Sticker, Stack, Pet, OldPrice, OldQuantity)

  void initialize(const Content&, std::function<void()> clicked);
  COMPONENT(Card)
};

// The goods that the shop has now, as cards. A tap on a card opens the shop. No button leads here yet.
class GoodsContent : public MenuContent {
 public:
  Ref<SceneObject> Cards;
  FIELDS(Cards)
  std::string title() const override;
  void onPreShow() override;
  COMPONENT(GoodsContent)
};
}  // namespace PlayerView
