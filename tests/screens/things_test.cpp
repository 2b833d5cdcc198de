// Tests of the screens for pets and equipment, and of the cards that show the shop's goods.
#include "../view/menu_fight.h"
#include "data/characters/pets.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "fight/characters/character_resources.h"
#include "player/commands/items.h"
#include "player/commands/pets.h"
#include "player/profile/feature_locker.h"
#include "screens/items/card.h"
#include "screens/items/item_screens.h"
#include "screens/pets/pet_screens.h"

namespace PlayerView {
namespace {
struct ItemScreens : testing::Test, MenuFight {
  ItemScreens() {
    data::localisation().Initialise("English");
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    monster("dino");
  }
  ~ItemScreens() override {
    menus->instantCloseAllMenus();
    frames(3);
    GameLogic::Binder::FeatureLocker = {};
  }
  template <class Screen>
  Screen& open(MenuEntry entry) {
    openAbove(std::move(entry));
    settled();
    return dynamic_cast<Screen&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  static size_t shown(const SceneObject& list) {
    return size_t(std::ranges::count_if(list.children(), [](auto& row) { return row->isSwitchedOn(); }));
  }
  static Thing& thing(const SceneObject& list, size_t i) { return *list.children().at(i)->findHere<Thing>(); }
};

TEST_F(ItemScreens, ATapOnAPetOpensItsOptions) {
  auto& none = open<PetMenuContent>(menus::Pets());
  EXPECT_EQ(shown(*none.PetGrid), 7);
  GameLogic::CmdGainPet("comet");
  frames(3);
  EXPECT_EQ(shown(*none.PetGrid), 1 + 6);
  thing(*none.PetGrid, 0)._Click();
  EXPECT_EQ(none.SelectedPetId(), "comet");
  EXPECT_TRUE(none.PetOptionsController->isSwitchedOn());
  thing(*none.PetGrid, 0)._Click();
  EXPECT_FALSE(none.PetOptionsController->isSwitchedOn()) << "a second tap closes the options";

  menus->instantCloseAllMenus();
  frames(3);
  auto& info = open<PetInfoContent>(menus::PetInfo());
  EXPECT_EQ(info.Details->EquipButton->Label(), data::L("UI_PROMPT_EQUIP"));
  EXPECT_EQ(shown(*info.Details->Perks), 0);
  EXPECT_TRUE(player.collection.getOwnedPetById("comet")->InspectedByPlayer);
}

TEST_F(ItemScreens, OwnedEquipmentIsListedFirst) {
  GameLogic::CmdGainItemInstance("Weapon006");
  auto& list = open<ItemListContent>(menus::Items());
  EXPECT_EQ(list.title(), "WEAPONS");
  EXPECT_EQ(shown(*list.VerticalGroup), GameLogic::getItems(data::ItemType::Weapon).size());
  const auto cell = [&](size_t i) { return list.VerticalGroup->children().at(i)->findHere<ItemListCell>(); };
  EXPECT_EQ(cell(0)->Name->text, upperCase(data::L("ITEM_WEAPON006")));
  EXPECT_TRUE(cell(0)->New->isSwitchedOn());
  EXPECT_EQ(cell(5)->BarText->text, "0/1");
  cell(0)->onButtonClicked();
  frames(40);
  const auto& info = dynamic_cast<ItemInfo&>(*menus->topmostActiveMenu()->activeContentObject());
  const auto& piece = player.collection.Items.back();
  EXPECT_EQ(shown(*info.Cell->Perks), piece.Perks.size() + 1) << "the first perk is that of the item's kind";
  EXPECT_TRUE(piece.InspectedByPlayer);
}

TEST_F(ItemScreens, TheDetailsOfAnItemAreHiddenIfThePlayerOwnsNone) {
  player.collection.Items.clear();
  EXPECT_FALSE(open<ItemInfo>(menus::ItemInfo()).Cell->object().isSwitchedOn());
  menus->instantCloseAllMenus();
  frames(3);
  GameLogic::CmdGainItemInstance("Weapon006");
  EXPECT_TRUE(open<ItemInfo>(menus::ItemInfo()).Cell->object().isSwitchedOn());
}

TEST_F(ItemScreens, ACardInTheShopShowsOnlyOneSticker) {
  struct {
    const char *sale, *more, *price, *oldPrice, *name, *oldName, *sticker;
  } cases[] = {
      {"-40%", "+60%", "24", "40", "x8", "x5", "-40%"},
      {"-40%", "", "24", "", "x8", "", "-40%"},
      {"-40%", "+60%", "40", "40", "x8", "x5", "+60%"},
      {"-40%", "+60%", "40", "40", "x8", "x8", ""},
      {"", "", "40", "", "x8", "", ""},
  };
  for (auto& one : cases) {
    const Card::Content card{.thing = {.picture = "coins", .name = one.name},
                             .PriceText = one.price,
                             .SaleStickerText = one.sale,
                             .QuantityStickerText = one.more,
                             .OldPriceText = one.oldPrice,
                             .OldQuantityText = one.oldName};
    EXPECT_EQ(card.stickerText(), one.sticker);
  }
}
}  // namespace
}  // namespace PlayerView
