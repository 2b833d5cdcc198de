// Tests of the shop, and of the machine that summons monsters.
#include "../view/menu_fight.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "player/profile/feature_locker.h"
#include "player/time/server_time.h"
#include "screens/store/store.h"
#include "screens/summons/ceremony.h"
#include "screens/summons/jackpot_panel.h"
#include "screens/summons/summon_tab.h"
#include "ui/news/badge_system.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
namespace {
using data::EvoMaterialType;

GameLogic::Reward prize(const std::string& monster, EvoMaterialType parts = EvoMaterialType::None) {
  GameLogic::Reward reward;
  reward.Monsters.push_back({monster, parts, parts == EvoMaterialType::None ? 0 : 5});
  return reward;
}

struct StoreTest : testing::Test, MenuFight {
  StoreTest() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    GameLogic::Binder::FeatureLocker->UnlockAll();
    View::System<BadgeSystem> = make<BadgeSystem>();
    data::localisation().Initialise("English");
  }
  ~StoreTest() override { GameLogic::Binder::FeatureLocker = {}; }

  VendorPopupContent& open(menus::Store store) {
    openAbove(store);
    settled();
    return dynamic_cast<VendorPopupContent&>(*menus->topmostActiveMenu()->activeContentObject());
  }
  void close() {
    menus->returnToPreviousMenu(true);
    settled();
  }
};
}  // namespace

TEST(Summons, TheBestPrizeIsShownLast) {
  std::vector prizes{prize("yeti"),
                     prize("dino", EvoMaterialType::Rare),
                     prize("pig", EvoMaterialType::Epic),
                     prize("yeti", EvoMaterialType::Rare),
                     prize("pig"),
                     prize("moth", EvoMaterialType::Common)};
  TrySortGachaRewards(prizes);
  std::string order;
  for (auto& one : prizes) order += one.Monsters[0].MonsterId + (one.HasMonsterSummon() ? "! " : " ");
  EXPECT_EQ(order, "dino moth yeti! yeti pig! pig ");
}

TEST(Summons, TheLampsSayHowNearAJackpotIs) {
  EXPECT_EQ(jackpotBarTrigger(1), "GachaBarDefault");
  EXPECT_EQ(jackpotBarTrigger(6), "GachaBar06");
  EXPECT_EQ(jackpotBarTrigger(7), "GachaBar06");
  EXPECT_EQ(jackpotBarTrigger(10), "GachaBar10");
}

TEST_F(StoreTest, TheStoreOpensAtTheRequestedTabOrWhereSomethingIsFree) {
  player.progress.CompletedTutorials = {"Gacha 3"};
  player.shop.NextGachaTimeStamp = -1;
  EXPECT_EQ(open({}).ActiveTabIndex(), menus::Store::CONTENT_TAB_GACHA_INDEX);
  close();
  EXPECT_EQ(open({.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX}).ActiveTabIndex(),
            menus::Store::CONTENT_TAB_VENDOR_INDEX);
  close();
  menus->TutorialTabOverride = menus::Store::CONTENT_TAB_GACHA_INDEX;
  EXPECT_EQ(open({.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX}).ActiveTabIndex(),
            menus::Store::CONTENT_TAB_GACHA_INDEX);
  EXPECT_EQ(menus->TutorialTabOverride, -1);
  close();
  player.shop.NextGachaTimeStamp = 1e12;
  EXPECT_EQ(open({}).ActiveTabIndex(), menus::Store::CONTENT_TAB_VENDOR_INDEX);
  EXPECT_EQ(player.tracking.PerSessionShopOpenings, 4);
  EXPECT_EQ(player.tracking.OpenVendorTimestamps.size(), 4);
  close();
  GameLogic::Binder::FeatureLocker->LockFeature(data::FeatureType::StoreIVI);
  EXPECT_EQ(open({}).ActiveTabIndex(), menus::Store::CONTENT_TAB_VENDOR_INDEX);
}

TEST_F(StoreTest, ATapOnTheGemsOpensTheStoreAndThenExplainsThem) {
  VendorPopupContent& store = open({.tab = menus::Store::CONTENT_TAB_GACHA_INDEX});
  store._ShowGoods();
  EXPECT_EQ(store.ActiveTabIndex(), menus::Store::CONTENT_TAB_VENDOR_INDEX);
  store._ShowGoods();
  frames(20);
  EXPECT_EQ(menus->topmostActiveMenuType(), data::MenuType::TooltipMenu);
  close();

  GameLogic::Binder::FeatureLocker->LockFeature(data::FeatureType::StoreIVI);
  store.setActiveContentTabIndex(menus::Store::CONTENT_TAB_GACHA_INDEX);
  store._ShowGoods();
  frames(20);
  EXPECT_EQ(menus->topmostActiveMenuType(), data::MenuType::TooltipMenu)
      << "while the shop is locked, a tooltip explains gems";
  EXPECT_EQ(store.ActiveTabIndex(), menus::Store::CONTENT_TAB_GACHA_INDEX);
}

TEST_F(StoreTest, LockedSummonsSayWhereTheyUnlock) {
  GameLogic::Binder::FeatureLocker->LockFeature(data::FeatureType::Gacha10);
  const auto machine =
      open({.tab = menus::Store::CONTENT_TAB_GACHA_INDEX}).object().findWithin<GachaStoreContent>();
  SuperButton& button = *machine->m_multiGachaButton;
  EXPECT_FALSE(button.interactable);
  std::string said;
  for (auto& text : button.object().findAllWithin<SmartText>()) said += text->text + "\n";
  EXPECT_NE(said.find(requiredDistrictText(data::FeatureType::Gacha10)), said.npos) << said;
}

TEST_F(StoreTest, ASingleSummonIgnoresTapsUntilItsMonsterIsShown) {
  openAbove(menus::SummonCeremony{.rewards = {prize("yeti")}});
  settled();
  auto& ceremony = dynamic_cast<GachaCeremonyMenu&>(*menus->topmostActiveMenu()->activeContentObject());
  const auto state = [&] { return ceremony.m_uiAnimator->state(); };
  until([&] { return state().name == "StartMonster"; });
  ceremony._Tap();
  frames(5);
  EXPECT_EQ(state().name, "StartMonster");
  until([&] { return state().name == "MonsterWaits"; });
  ceremony._Tap();
  frames(2);
  EXPECT_EQ(state().name, "FinishMonster");
}

TEST_F(StoreTest, EachOfSeveralSummonsGoesOnAtOneTap) {
  using enum EvoMaterialType;
  openAbove(
      menus::SummonCeremony{.rewards = {prize("moth", Common), prize("pig", Rare), prize("yeti", Rare)}});
  settled();
  auto& ceremony = dynamic_cast<GachaCeremonyMenu&>(*menus->topmostActiveMenu()->activeContentObject());
  const auto isShown = [&](const char* monster) {
    const auto& card = *ceremony.m_materialView;
    return card.object().active() &&
           card.m_monsterLogoHandler->text == MonsterVisualUtils::GetMonsterNameFromID(monster);
  };
  until([&] { return isShown("moth"); });
  frames(300);
  EXPECT_TRUE(isShown("moth")) << "the parts wait for the player";
  ceremony._Tap();
  until([&] { return isShown("pig"); });
  frames(60);
  ceremony._Tap();
  until([&] { return isShown("yeti"); });
  frames(60);
  ceremony._Tap();
  until([&] { return !menus->IsInMenu(); });
}

TEST_F(StoreTest, ClosingTheStoreRestoresTheMusic) {
  const auto audio = View::AudioSystem;
  room.MainBossSummoned = true;
  open({.tab = menus::Store::CONTENT_TAB_GACHA_INDEX})._ShowGoods();
  frames(1);
  EXPECT_EQ(audio->GetTargetMusic(), data::AudioSourceType::Music_Supplies_Loop);
  close();
  EXPECT_EQ(audio->GetTargetMusic(), data::AudioSourceType::Music_Boss);
}

TEST_F(StoreTest, SummonCardsNameTheirMonsterInTheChosenLanguage) {
  SceneObject& cards = *resources().instantiate("UI/Summons/Ceremony", scene.root());
  const auto parts = cards.findWithin<GachaMaterialView>(true);
  const auto monster = cards.findWithin<GachaMonsterView>(true);
  parts->object().setActive(true);
  monster->object().setActive(true);
  parts->Prepare({"dragon", EvoMaterialType::Rare, 5}, "Rare parts");
  monster->Prepare("tortoise");
  const auto expectNames = [&] {
    EXPECT_EQ(parts->m_monsterLogoHandler->text, data::L("MONSTER_DRAGON_NAME"));
    EXPECT_EQ(monster->m_monsterLogoHandler->text, data::L("MONSTER_TORTOISE_NAME"));
  };
  expectNames();
  const std::string english = parts->m_monsterLogoHandler->text;
  EXPECT_NE(parts->m_monsterLogoHandler->colour, monster->m_monsterLogoHandler->colour);
  data::localisation().SetLanguage("German");
  translation().changed();
  expectNames();
  EXPECT_NE(parts->m_monsterLogoHandler->text, english);
  data::localisation().SetLanguage("English");
}
}  // namespace PlayerView
