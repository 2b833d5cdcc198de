#include "screens/items/card.h"

#include "data/economy/rewards.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "player/commands/store.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "screens/store/selling.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/rows.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(Card)
DEFINE_COMPONENT(GoodsContent)

using GameLogic::player;

namespace {
void showTextOrHide(SceneObject& root, const std::string& text) {
  root.setActive(!text.empty());
  root.findWithin<SmartText>(true)->text = text;
}
}  // namespace

const std::string& Card::Content::stickerText() const {
  static const std::string none;
  // Show no sticker for a price or quantity that is the same as before the sale.
  if (!SaleStickerText.empty() && (OldPriceText.empty() || HasPriceDifference())) return SaleStickerText;
  return OldQuantityText.empty() || HasQuantityDifference() ? QuantityStickerText : none;
}

void Card::initialize(const Content& content, std::function<void()> clicked) {
  const bool isEmpty = content.thing.picture.empty();
  const auto thing = object().findHere<Thing>();
  ThingLook look = content.thing;
  if (!content.PetId.empty())
    look.name = upperCase(MonsterVisualUtils::GetPetNameFromID(content.PetId)) + "\n" + look.name;
  thing->show(look);
  thing->ClickCallback = std::move(clicked);
  showTextOrHide(*ButtonRoot, isEmpty || content.SoldText ? "" : content.PriceText);
  SoldRoot->setActive(!isEmpty && content.SoldText.has_value());
  SoldRoot->findWithin<SmartText>(true)->text = content.SoldText.value_or("");
  showTextOrHide(OldPrice->object(),
                 content.HasPriceDifference() ? "<s>" + content.OldPriceText + "</s>" : "");
  showTextOrHide(OldQuantity->object(),
                 content.HasQuantityDifference() ? "<s>" + content.OldQuantityText + "</s>" : "");
  showTextOrHide(*Sticker, content.stickerText());
  showTextOrHide(*Stack, isEmpty ? "" : content.StackText);
  const auto* pet = Binder::ArtResources->RewardItems.GetResourceForPet(content.PetId);
  Pet->setActive(!isEmpty && pet);
  if (pet) Pet->findWithin<Image>(true)->sprite = pet->LargeSprite;
}

std::string GoodsContent::title() const { return data::L("STORE_TAB_TITLE_1"); }

void GoodsContent::onPreShow() {
  const auto& shelf = player().shop.FOMOState.StoreItems;
  showRows(*Cards, shelf.size(), [&](SceneObject& card, size_t i) {
    const auto& item = shelf[i];
    const StoreItem goods =
        lookOfGoods(GameLogic::GenerateReward(item.RewardId, item.MonsterId, data::RewardSourceType::Fomo));
    Card::Content content{.thing = {.picture = goods.picture,
                                    .name = goods.count(),
                                    .colour = Colour::named("common"),
                                    .isGrey = item.IsClaimed},
                          .PriceText = amountsAsText(GameLogic::priceOnShelf(item))};
    if (item.IsClaimed) content.SoldText = data::L("STORE_FOMO_UNAVAILABLE");
    card.findHere<Card>()->initialize(
        content, [] { replaceTopMenu(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX}); });
  });
}
}  // namespace PlayerView
