// Till's shop shows what the server has put on his shelf, however odd that is.
#include "screens/store/shelf.h"

#include "../view/menu_fight.h"
#include "data/enums/menu_content_type.h"
#include "data/localisation/localisation.h"
#include "logic/events/shop_events.h"
#include "logic/player/feature_locker.h"
#include "logic/time/server_time.h"
#include "screens/store/store.h"
#include "ui/news/badge_system.h"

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
  // A price for each place that sells something, "-" for the others.
  std::string shelf() {
    std::string places;
    for (auto& place : menus->topmostActiveMenu()->object().findAllBelow<FomoStoreItem>()) {
      const std::string price = place->m_priceText->text;
      places += place->Price->active() ? price.substr(price.rfind(' ') + 1) + " " : "- ";
    }
    return places;
  }
  int windows = 0;
};
}  // namespace

TEST_F(ShelfTest, ShowsWhatIsOnTheShelf) {
  const Item potions = item("fomo_frenzy", "fomo_small"), energy = item("fomo_perks", "fomo_medium"),
             parts = item("common_10", "fomo_small"), sold = item("fomo_perks", "fomo_medium", true);
  putOut({potions, energy});
  openAbove(menus::Store{.tab = menus::Store::Goods});
  frames(60);
  EXPECT_EQ(shelf(), "40 120 ");
  putOut({energy, parts, potions, potions, sold});
  EXPECT_EQ(shelf(), "120 40 40 40 - ");
  putOut({item("unknown", "fomo_small"), item("fomo_perks", "unknown"), parts});
  EXPECT_EQ(shelf(), "- - 40 ") << "what the tables do not know is not sold";
  putOut({energy});
  EXPECT_EQ(shelf(), "120 ");
  putOut({});
  EXPECT_EQ(shelf(), "");
  putOut({potions, potions});
  EXPECT_EQ(shelf(), "40 40 ");
}
}  // namespace PlayerView
