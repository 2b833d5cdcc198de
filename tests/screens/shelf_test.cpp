// Tests of the goods in the shop, and of offers outside the shop.
#include "screens/store/shelf.h"

#include "../folder.h"
#include "../view/menu_fight.h"
#include "core/root/binder.h"
#include "data/economy/costs.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/screens/rect.h"
#include "engine/screens/style.h"
#include "engine/system/log.h"
#include "fight/events/combat_events.h"
#include "player/events/shop_events.h"
#include "player/profile/feature_locker.h"
#include "player/time/server_time.h"
#include "screens/offers/offer_menu.h"
#include "screens/offers/offer_panel.h"
#include "screens/store/potions.h"
#include "screens/store/purchase_popup.h"
#include "screens/store/store.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"
#include "services/offers/offer.h"
#include "services/offers/offer_system.h"
#include "ui/news/badge_system.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
namespace {
using Item = online::UserFOMOItemData;
Item item(std::string reward, std::string price, bool isClaimed = false) {
  return {std::move(reward), std::move(price), isClaimed, 0, "dino"};
}

struct ShelfTest : testing::Test, MenuFight {
  ShelfTest() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<BadgeSystem> = make<BadgeSystem>();
    data::localisation().Initialise("English");
    bystander();
  }
  ~ShelfTest() override { GameLogic::Binder::FeatureLocker = {}; }

  void putOut(std::vector<Item> items) {
    auto& shelf = player.shop.FOMOState;
    shelf = {std::move(items), GameLogic::serverTime() + 1000, "window " + std::to_string(++windows)};
    for (int i = 0; auto& item : shelf.StoreItems) item.SlotIndex = i++;
    GameLogic::shopEvents().FOMOStoreRefreshed();
    frames(60);
  }
  // Returns the price of each item in the shop, "-" for one that is not for sale.
  std::string shelf() {
    std::string places;
    for (auto& place : menus->topmostActiveMenu()->object().findAllWithin<FomoStoreItem>()) {
      const std::string price = place->m_priceText->text;
      places += place->Price->active() ? price.substr(price.rfind('>') + 1) + " " : "- ";
    }
    return places;
  }
  int windows = 0;
};
}  // namespace

TEST_F(ShelfTest, ATapOnTheGoodsWorksLikeOneOnThePrice) {
  putOut({item("fomo_frenzy", "fomo_small"), item("fomo_perks", "fomo_medium", true)});
  openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
  settled();
  const auto places = menus->topmostActiveMenu()->object().findAllWithin<FomoStoreItem>();
  const auto asksAfterATapOn = [&](SceneObject& picture) {
    press(rectInViewport(picture).centre());
    release(rectInViewport(picture).centre());
    settled();
    return menus->menuContentTypeInActiveStack(data::MenuContentType::FOMOStorePopupContent);
  };
  EXPECT_FALSE(asksAfterATapOn(*places[1]->m_purchasedContainer->child("Duck")))
      << "sold goods cannot be bought";
  EXPECT_TRUE(asksAfterATapOn(places[0]->m_iconImage->object()));
}

TEST_F(ShelfTest, TheShopShowsTheServersGoods) {
  const Item potions = item("fomo_frenzy", "fomo_small"), energy = item("fomo_perks", "fomo_medium"),
             parts = item("common_10", "fomo_small"), sold = item("fomo_perks", "fomo_medium", true);
  const auto priceOf = [](const char* id) {
    return std::to_string(int(GameLogic::tableRow<data::CostDatabase>(id)->m_currencyPremium)) + " ";
  };
  const std::string small = priceOf("fomo_small"), medium = priceOf("fomo_medium");
  putOut({potions, energy});
  openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
  settled();
  EXPECT_EQ(shelf(), small + medium);
  putOut({energy, parts, potions, potions, sold});
  EXPECT_EQ(shelf(), medium + small + small + small + "- ");
  putOut({item("unknown", "fomo_small"), item("fomo_perks", "unknown"), parts});
  EXPECT_EQ(shelf(), "- - " + small) << "what the tables do not know is not sold";
  putOut({energy});
  EXPECT_EQ(shelf(), medium);
  putOut({});
  EXPECT_EQ(shelf(), "");
  putOut({potions, potions});
  EXPECT_EQ(shelf(), small + small);
}

// The pig brings more coins than other monsters, and may become the leader while the shop is open.
TEST_F(ShelfTest, TheAmountOfCoinsOnTheShelfDependsOnTheLeader) {
  monster("dino");
  monster("pig");
  putOut({item("fomo_coins", "fomo_small")});
  openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
  settled();
  const auto& coins = menus->topmostActiveMenu()->object().findWithin<FomoStoreItem>()->m_quantityText->text;
  const std::string ofDino = coins;
  player.squad.ActiveCharacterIndex = 1;
  GameLogic::combatEvents().PlayerActiveCharacterSwitched(player.squad.ActiveCharacter());
  frames(2);
  EXPECT_NE(coins, ofDino);
}

TEST_F(ShelfTest, TheTooDearPopupSaysHowMuchIsMissing) {
  const GameLogic::Price tokens = GameLogic::priceWithoutMaterials("prestige_buff_3", "");
  openAbove(menus::TooDear{tokens});
  settled();
  const auto popup = menus->topmostActiveMenu()->object().findWithin<ShopOfferMiniPopupContent>();
  ASSERT_TRUE(popup);
  EXPECT_EQ(popup->title(), data::L("POPUP_NEED_PC_TITLE", data::L("ITEM_PRESTIGE_CURRENCY")));
  EXPECT_EQ(std::stoi(popup->m_missing->text), tokens.resources.begin()->second);
  EXPECT_EQ(popup->From->text, data::L("ITEM_PRESTIGE_CURRENCY_FROM"));
  EXPECT_FALSE(popup->Sources->active()) << "the list of ways to get gems is hidden";
}

TEST_F(ShelfTest, TheQuestionBeforeAPurchaseClosesWhenItsGoodsAreGone) {
  const auto next = [&] { putOut({item("fomo_perks", "fomo_medium")}); };
  const auto isDue = [&] { player.shop.FOMOState.NextRefreshTimeStamp = GameLogic::serverTime(); };
  for (const std::function<void()>& goodsChange :
       {std::function<void()>(next), std::function<void()>(isDue)}) {
    putOut({item("fomo_frenzy", "fomo_small")});
    openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
    settled();
    frames(30);  // until the popup no longer moves
    const Vector2 price =
        rectInViewport(*menus->topmostActiveMenu()->object().findWithin<FomoStoreItem>()->Price).centre();
    press(price);
    release(price);
    settled();
    ASSERT_EQ(menus->topmostActiveMenuType(), menus::Purchase::menu);
    goodsChange();
    frames(60);
    EXPECT_EQ(menus->topmostActiveMenuType(), menus::Store::menu);
    menus->instantCloseAllMenus();
    settled();
  }
}

TEST_F(ShelfTest, AnOffersPriceFollowsTheSale) {
  const TestHome home;
  const auto catalogue = Service::Binder::System<Service::ProductCatalogue> =
      make<Service::ProductCatalogue>();
  ASSERT_TRUE(catalogue->Load(readJson(
      R"({"version":1,"products":[{"identifier":"offer_gems","category":"offer","description":"",)"
      R"("consumable":true,"defaultPurchasing":"regular","purchaseInformation":)"
      R"([{"name":"regular","GooglePlay":"offer_gems"},{"name":"sale","GooglePlay":"offer_truck"}]}]})")));
  const auto all = App::OfferLocator::LocateOffers();
  const auto offer = std::ranges::find_if(all, [](auto& one) { return one->ProductId == "offer_gems"; });
  catalogue->TryGetProduct("offer_gems")->Sale = "sale";
  openAbove(menus::LimitedTimeOffer{.offer = *offer, .OfferContext = "icon"});
  settled();
  const auto& price =
      menus->topmostActiveMenu()->object().findWithin<LimitedTimeOfferMenu>()->PriceText->text;
  EXPECT_EQ(price, "€0.99");
  catalogue->TryGetProduct("offer_gems")->Sale = "";
  frames(2);
  EXPECT_EQ(price, "€4.99");
}

TEST_F(ShelfTest, ADeclinedOfferLeadsToTheNextOneOrBackToTheSummons) {
  const TestHome home;
  const auto offers = App::Binder::OfferSystem = make<App::OfferSystem>();
  const auto all = App::OfferLocator::LocateOffers();
  const auto find = [&](const char* id) { return *std::ranges::find(all, id, &App::Offer::Id); };
  const auto decline = [&] {
    openAbove(menus::LimitedTimeOffer{.offer = find("kit_moth"), .OfferContext = "initial"});
    settled();
    const auto screen = menus->topmostActiveMenu()->object().findWithin<LimitedTimeOfferMenu>();
    EXPECT_EQ(screen->Background->object().rect->alpha, 1) << "the ground must be seen each time";
    screen->_Decline();
    settled();
    return menus->topmostActiveMenuType();
  };
  offers->QueueForShow(find("gems"));
  EXPECT_EQ(decline(), data::MenuType::NONE) << "the next offer opens once no menu is open";
  offers->RemoveOffer(*find("gems"));
  EXPECT_EQ(decline(), menus::Store::menu);
}

TEST_F(ShelfTest, TheIconOfAnOfferShowsItsGoods) {
  auto& icon = *resources().instantiate("Prefabs/UI/OfferItem", object())->findHere<OfferItem>();
  const auto all = App::OfferLocator::LocateOffers();
  const auto shows = [&](data::TaskPanelItemType type, const char* id) {
    icon.show(type, *std::ranges::find(all, id, &App::Offer::Id), 1);
    return icon.Icon->sprite + (icon.Evo->object().active() ? " of " + icon.Evo->sprite : "");
  };
  using enum data::TaskPanelItemType;
  EXPECT_EQ(shows(LimitedTimeOffer, "gems"), "gems");
  EXPECT_EQ(shows(LimitedTimeOffer, "growth"), "star");
  EXPECT_EQ(shows(LimitedTimeOffer, "parts_dino"), "part-rare of dino-part");
  EXPECT_EQ(shows(LimitedTimeOffer, "tokens"), "sale") << "no icon of its own";
  EXPECT_EQ(shows(PetFirstTimeOffer, "gems"), "gift");
}

TEST_F(ShelfTest, AMissingPotionCanBeBought) {
  using data::PotionType, data::ResourceType;
  auto& cell = *resources().instantiate("UI/Store/PotionCell", object())->findHere<PotionCell>();
  const auto buyWith = [&](double gems) {
    player.wallet.setResourceAmount(ResourceType::Diamond, gems);
    cell.refresh(0, PotionCell::Status::PURCHASE, GameLogic::priceInGems(10, {}));
    cell.onClick();
    frames(60);
    const auto shown = menus->topmostActiveMenuType();
    EXPECT_EQ(player.wallet.getResourceAmount(ResourceType::Diamond), gems) << "he pays after the ceremony";
    menus->instantCloseAllMenus();
    settled();
    return shown;
  };
  player.wallet.setPotionAmount(PotionType::Frenzy, 0);
  cell.initialize(PotionType::Frenzy);
  EXPECT_EQ(buyWith(9), menus::TooDear::menu);
  EXPECT_EQ(player.wallet.getResourceAmount(ResourceType::Diamond), 9);
  EXPECT_EQ(buyWith(10), menus::Rewards::menu);
  EXPECT_EQ(player.wallet.getResourceAmount(ResourceType::Diamond), 0);
  EXPECT_EQ(player.wallet.getPotionAmount(PotionType::Frenzy), 1);
  cell.onClick();
  EXPECT_EQ(player.wallet.getPotionAmount(PotionType::Frenzy), 1)
      << "a second tap buys nothing until the cell is refreshed";
}

TEST(ReviveTest, TheReviveOfferCanBeShownWithoutMenus) {
  loadStyle();
  World world;
  bool closes = false;
  const Token hears =
      listenToLog([&](const LogLine& line) { closes |= line.text.find("MenuSystem") != line.text.npos; });
  resources().instantiate("Gallery/PopupRevive", world.object());
  world.frames(3);
  EXPECT_FALSE(closes) << "without menus the offer must not try to close one";
}

TEST(Gallery, ShowsTheShopWithoutAPlayer) {
  loadStyle();
  World world;
  std::string said;
  const Token hears = listenToLog([&](const LogLine& line) { said += line.text + "\n"; });
  SmartText::showsSamples = true;
  const Token sampled([] { SmartText::showsSamples = false; });
  resources().instantiate("Gallery/Store", world.object());
  world.frames(3);
  EXPECT_EQ(said, "");
}
}  // namespace PlayerView
