// Tests of the workshop, in which the player converts parts of monsters into rarer or more common parts.
#include "screens/monsters/workshop.h"

#include "../view/menu_fight.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "engine/screens/rect.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "ui/openings/store.h"

namespace PlayerView {
namespace {
using data::EvoMaterialType, data::MenuType;
using enum EvoMaterialType;
using State = Workbench::State;

struct WorkshopTest : testing::Test, MenuFight {
  GameLogic::MonsterInstanceData& dino = *monster("dino").MonsterInstanceData;

  WorkshopTest() {
    data::localisation().Initialise("English");
    player.progress.CompletedTutorials.push_back("Crafting");
    dino.SetEvoLevel(2);
  }
  ~WorkshopTest() override {
    menus->instantCloseAllMenus();
    frames(3);
  }

  void holds(std::array<int, 5> counts) {
    auto& held = player.wallet.MonsterEvoMaterials["dino"];
    for (auto rarity : data::EvoMaterials::tiers) held[rarity] = counts.at(size_t(rarity) - 1);
  }
  MonsterCraftPanel& open() {
    openAbove(menus::MonsterCraft{.monster = dino});
    settled();
    return dynamic_cast<MonsterCraftPanel&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  bool isOpen() const { return menus->menuTypeInActiveStack(MenuType::MonsterCraft); }
};

TEST_F(WorkshopTest, TheWorkshopSuggestsTheBestPartsToConvert) {
  ASSERT_EQ(Workbench(player, dino).needed(), Rare);
  struct {
    std::array<int, 5> held;
    bool isLearning;
    EvoMaterialType best;
    State state;
  } cases[] = {
      {{12, 0, 1, 0, 0}, false, Common, State::ReadyToCraft},
      // `true`: the player is still learning how to use the workshop. The workshop must then suggest his
      // rarest parts.
      {{12, 0, 1, 1, 0}, true, Legendary, State::ReadyToCraft},
      {{2, 0, 0, 1, 1}, false, Legendary, State::ReadyToCraft},
      {{2, 2, 0, 0, 0}, false, None, State::NotEnoughMaterialsOnWindowOpen},
      {{12, 5, 1, 0, 0}, false, Common, State::CanEnhance},
  };
  for (auto& one : cases) {
    holds(one.held);
    const Workbench bench(player, dino);
    EXPECT_EQ(bench.suggestedRarityToCraftFrom(one.isLearning), one.best);
    EXPECT_EQ(bench.state(one.best, true), one.state);
  }
  const Workbench bench(player, dino);
  EXPECT_EQ(bench.resultOf(Legendary), Epic) << "one rarity at a time";
  dino.SetEvoLevel(5);
  EXPECT_EQ(Workbench(player, dino).state(Common, true), State::NA)
      << "a fully evolved monster needs no parts";
}

TEST_F(WorkshopTest, AfterCraftingThePlayerChoosesTheNextParts) {
  holds({3, 0, 5, 0, 0});
  auto& workshop = open();
  const auto& offered = workshop.m_craftingArea->m_craftingMaterial->m_materialBackingImage->sprite;
  EXPECT_EQ(offered, "part-common");
  holds({0, 1, 5, 0, 0});
  GameLogic::collectionEvents().MonsterCraft(dino, true);
  frames(150);
  EXPECT_TRUE(workshop.m_craftingArea->m_notEnoughAfterCraftingRect->isSwitchedOn())
      << "the common parts are used up";
  EXPECT_EQ(offered, "part-common");
}

// There is no server in this test, so each request is refused.
TEST_F(WorkshopTest, ARefusalCostsNothingAndCanBeTriedAgain) {
  holds({12, 0, 0, 0, 0});
  player.wallet.setResourceAmount(data::ResourceType::Diamond, 5);
  auto& workshop = open();
  for (int taps = 0; taps < 2; ++taps) {
    workshop.call("_Craft", "");
    frames(5);
    EXPECT_EQ(player.wallet.GetMonsterEvoMaterials("dino", Common), 12);
    EXPECT_EQ(player.wallet.getResourceAmount(data::ResourceType::Diamond), 5);
    EXPECT_TRUE(workshop.m_craftingArea->m_craftRect->isSwitchedOn());
  }
  holds({0, 5, 0, 0, 0});
  workshop.onRefresh();
  for (int taps = 0; taps < 2; ++taps) {
    workshop.call("_Enhance", "");
    frames(5);
    EXPECT_EQ(player.wallet.GetMonsterEvoMaterials("dino", Rare), 5);
    EXPECT_TRUE(workshop.m_craftingArea->m_enoughMaterialsRect->isSwitchedOn());
  }
}

TEST_F(WorkshopTest, TheWorkshopExplainsMissingGems) {
  dino.SetEvoLevel(4);
  holds({0, 0, 12, 0, 0});
  player.wallet.setResourceAmount(data::ResourceType::Diamond, 2);
  open().call("_Craft", "");
  frames(40);
  EXPECT_TRUE(menus->menuContentTypeInActiveStack(data::MenuContentType::PopupContent));
  EXPECT_TRUE(isOpen());
}

TEST_F(WorkshopTest, CraftingLeadsBackToTheProfile) {
  holds({12, 0, 0, 0, 0});
  auto& workshop = open();
  const auto& count = [&] {
    return workshop.m_selectableArea->m_materialList->findWithin<MonsterMaterialHolder>()->m_amountText->text;
  };
  const auto crafted = [&] {
    holds({9, 1, 0, 0, 0});
    GameLogic::collectionEvents().EvoMaterialsGained("dino", int(Rare), 1);
    GameLogic::collectionEvents().MonsterCraft(dino, true);
  };
  crafted();
  frames(20);
  EXPECT_EQ(count(), "12") << "the numbers change after the third blow of the hammer";
  EXPECT_FALSE(workshop.m_craftingArea->m_craftRect->isSwitchedOn()) << "the hammer covers the button";
  frames(120);
  EXPECT_EQ(count(), "9");
  EXPECT_EQ(workshop.m_blockingPanel->rect->alpha, 0);
  EXPECT_TRUE(workshop.m_craftingArea->m_craftRect->isSwitchedOn());
  holds({5, 1, 0, 0, 0});
  GameLogic::collectionEvents().EvoMaterialsGained("dino", int(Common), -4);
  GameLogic::collectionEvents().MonsterEvoUp(dino, {});
  frames(40);
  EXPECT_FALSE(isOpen()) << "an evolution closes the workshop";
  EXPECT_EQ(count(), "9") << "the closing screen does not change";
}
}  // namespace
}  // namespace PlayerView
