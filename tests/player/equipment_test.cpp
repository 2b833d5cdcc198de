// Tests of the player's equipment, runestones and augmentations.
#include "data/config/perks.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "data/skills/upgrades.h"
#include "fight/characters/perks.h"
#include "fight/perks/runestones.h"
#include "fight/squad/squad_strength.h"
#include "player/commands/items.h"
#include "player/commands/resources.h"
#include "player/commands/runestones.h"
#include "player/events/collection_events.h"
#include "player/items/augmentations.h"
#include "player/items/owned_items.h"
#include "player/items/owned_runestones.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"
#include "profile.h"

namespace GameLogic {
namespace {
using data::PerkType, data::ResourceType, data::SkillType;
using Source = RunestoneSelectionSource;

struct Equipment : testing::Test, Profile {
  // A monster of the squad. Only the fields that equipment needs are set.
  CharacterInstance dinosaur;

  Equipment() {
    dinosaur.IsPlayerCharacter = dinosaur.IsMonster = true;
    dinosaur.MonsterInstanceData = dino();
    giveFirstSkills(dinosaur);
    player().squad.CharacterInstances = {dinosaur};
  }
  void restart() {
    PlayerFactory::CreatePlayer(OnlineSaveLoadHelper::LocalDataToRemoteData(player()));
    player().squad.CharacterInstances = {dinosaur};
  }
};

TEST_F(Equipment, ChangingEquipmentKeepsTheShareOfHealth) {
  ItemInstance& armour = *CmdGainItemInstance("Armor003");  // an item that raises the maximum health
  ItemInstance* const old = player().squad.Items[1].get();
  dinosaur.CurrentHp = dinosaur.MaxLife() / 2;
  const double life = dinosaur.MaxLife();
  int told = 0;
  const auto hear =
      collectionEvents().ItemEquipped.connect([&](Fighter, Ref<ItemInstance>, Ref<ItemInstance> replaced) {
        EXPECT_EQ(replaced.get(), old);
        ++told;
      });
  CmdEquipItem(dinosaur, armour);
  EXPECT_GT(dinosaur.MaxLife(), life);
  EXPECT_NEAR(dinosaur.CurrentHpNormalized(), 0.5, 1e-6);
  EXPECT_EQ(&player().collection.Items.back(), old) << "the old item goes to the end of the collection";
  ASSERT_TRUE(CmdRankUpSquadStats(data::BaseStat::MaxHealth, 20, true));
  EXPECT_NEAR(dinosaur.CurrentHpNormalized(), 0.5, 1e-6)
      << "a higher level of health keeps the share of health";

  CmdEquipItem(dinosaur, armour);
  ItemInstance foreign(findItem("Armor002"));
  CmdEquipItem(dinosaur, foreign);
  ItemInstance& odd = *CmdGainItemInstance("Armor002");
  odd.Item.Type = data::ItemType::UNSPECIFIED;
  CmdEquipItem(dinosaur, odd);
  EXPECT_EQ(told, 1) << "items that are worn, foreign or of no type cannot be put on";
  EXPECT_EQ(player().squad.Items[1].get(), &armour);
  EXPECT_EQ(CmdGainItemInstance("no such thing"), nullptr);
}

TEST_F(Equipment, EvolvedItemsHaveStrongerPerks) {
  auto& row = const_cast<App::ConfigPerks::SharedData&>(App::ConfigPerks::SHARED_DATA(PerkType::LifeBonus));
  row.EvolveBonusPerRank = 0.05f;
  const auto life = [&] { return getGenericModifierForPerkType(dinosaur, PerkType::LifeBonus); };
  ItemInstance& armour = *player().squad.Items[1];
  const float others = life();
  armour.Perks.push_back({PerkType::LifeBonus, 0});
  CmdEvolveItem(dinosaur, armour);
  CmdEvolveItem(dinosaur, armour);
  EXPECT_FLOAT_EQ(life(), others) << "a perk of strength 0 stays 0";
  armour.Perks.back().Modifier = 0.1f;
  EXPECT_FLOAT_EQ(life(), others + 0.2f);
  EXPECT_FLOAT_EQ(getBaseStatModifier(dinosaur, data::BaseStatProperty::Life), others + 0.2f);
  row.EvolveBonusPerRank = 0;
}

TEST_F(Equipment, RerollingPerksCostsMoreGemsEachTime) {
  ItemInstance& piece = *CmdGainItemInstance("Weapon013");
  ASSERT_GE(piece.Perks.size(), 2u);
  const PerkContainer before = piece.Perks;
  player().wallet.setResourceAmount(ResourceType::Diamond, 0);
  EXPECT_FALSE(CmdRerollItemPerks(piece));
  EXPECT_EQ(piece.RerollCount, 0);

  player().wallet.setResourceAmount(ResourceType::Diamond, 1000);
  EXPECT_TRUE(CmdRerollItemPerks(piece));
  const double first = 1000 - player().wallet.getResourceAmount(ResourceType::Diamond);
  EXPECT_TRUE(CmdRerollItemPerks(piece));
  EXPECT_GT(1000 - player().wallet.getResourceAmount(ResourceType::Diamond), 2 * first)
      << "the second new perk costs more than the first";
  EXPECT_NE(piece.Perks[0].Type, piece.Perks[1].Type);

  const auto was = piece.Perks[0].Type;
  CmdRerollItemPerk(piece, 0);
  EXPECT_NE(piece.Perks[0].Type, was);
  CmdRerollItemPerk(piece, 99);
}

TEST_F(Equipment, ItemsAndRunestonesSurviveARestart) {
  ItemInstance& armour = *CmdGainItemInstance("Armor010");
  CmdEquipItem(dinosaur, armour);
  CmdEvolveItem(dinosaur, armour);
  CmdInspectItem(armour);
  armour.DropVersion = "0.1.0";
  const PerkContainer perks = armour.Perks;
  EXPECT_EQ(getNumberOfGoldSkillNotifications(player()), 0);
  CmdGainRunestone("Runestone001");
  EXPECT_EQ(getNumberOfGoldSkillNotifications(player()), 1);
  CmdSelectRunestone(SkillType::Whirlwind, Source::Player, getRunestoneInstance(player(), "Runestone001"));
  restart();
  const ItemInstance* worn = player().squad.Items[1].get();
  ASSERT_TRUE(worn);
  EXPECT_EQ(worn->Item.Data->m_id, "Armor010");
  EXPECT_EQ(worn->EvolveRank, 1);
  EXPECT_EQ(worn->DropVersion, "0.1.0") << "the item keeps the version of its drop";
  EXPECT_TRUE(worn->InspectedByPlayer);
  ASSERT_EQ(worn->Perks.size(), perks.size());
  for (size_t i = 0; i < perks.size(); ++i) EXPECT_EQ(worn->Perks[i].Type, perks[i].Type);
  EXPECT_EQ(player().collection.Items.size(), 4u);
  EXPECT_EQ(getSelectedRunestoneId(player(), SkillType::Whirlwind, Source::Player), "Runestone001");
}

TEST_F(Equipment, EqualRunestonesRaiseTheLevel) {
  const std::string id = "Runestone001";
  int levels = 0;
  const auto hear = collectionEvents().RunestoneLevelUpped.connect([&](auto) { ++levels; });
  EXPECT_TRUE(CmdGainRunestone(id));
  EXPECT_TRUE(CmdGainRunestone(id));
  auto& stone = *getRunestoneInstance(player(), id);
  EXPECT_EQ(stone.Level, 1);
  EXPECT_FLOAT_EQ(stone.getNormalizedProgressToNextEvolve(), 0.5f);
  CmdGainRunestone(id);
  EXPECT_EQ(stone.Level, 2);
  EXPECT_EQ(levels, 1);
  for (int i = 0; i < 90; ++i) CmdGainRunestone(id);
  EXPECT_EQ(stone.Level, 10);
  EXPECT_EQ(stone.Rank, 90) << "each level costs two more";
  EXPECT_FALSE(CmdGainRunestone("Runestone999"));

  player().progress.PendingRankUpRunestoneUnlocks = {"Runestone002"};
  EXPECT_TRUE(ownsRunestone(player(), "Runestone002"));
  CmdGainRunestone("Runestone002");
  EXPECT_TRUE(player().progress.PendingRankUpRunestoneUnlocks.empty());
  EXPECT_EQ(getRunestoneInstance(player(), "Runestone002")->Rank, 0);
  EXPECT_EQ(getNumberOfRunestonesAffectingSkill(player(), SkillType::Whirlwind), 2);
  EXPECT_EQ(getNumberOfRunestonesAffectingSkill(player(), SkillType::NONE), 0);
}

TEST_F(Equipment, EachSkillHasOneChosenRunestone) {
  const auto choose = [&](const char* id) {
    CmdGainRunestone(id);
    CmdSelectRunestone(SkillType::Whirlwind, Source::Player, getRunestoneInstance(player(), id));
  };
  choose("Runestone001");
  EXPECT_EQ(getPerkInstanceCount(dinosaur, PerkType::SkillUpgradeWhirlwind2), 1)
      << "the chosen runestone gives its perk";
  choose("Runestone003");
  EXPECT_EQ(getPerkInstanceCount(dinosaur, PerkType::SkillUpgradeWhirlwind2), 0);
  EXPECT_EQ(getRunestoneSelections(player(), SkillType::Whirlwind).size(), 1u);
  dinosaur.ActiveSkillTypes = {SkillType::Slam};
  EXPECT_EQ(getPerkInstanceCount(dinosaur, PerkType::SkillUpgradeWhirlwind3), 0)
      << "a runestone has no effect while its skill is on no button";

  auto& chosen = player().collection.Runestones.SelectedRunestones;
  chosen = {{"Runestone001", Source::Player}, {"gone", Source::Player}, {"Runestone003", Source::Player}};
  repairRunestones(player());
  EXPECT_EQ(chosen.size(), 1u);
  EXPECT_EQ(getSelectedRunestoneId(player(), SkillType::Whirlwind, Source::Player), "Runestone003");
  CmdSelectRunestone(SkillType::Whirlwind, Source::Player, {});
  EXPECT_TRUE(isBasicRunestoneSelected(player(), SkillType::Whirlwind));
}

TEST_F(Equipment, BoughtAugmentationsGiveTheirPerks) {
  replaceTables(
      {{"AugmentationDatabase", "a m_price=10 m_perkType=LifeBonus m_perkModifier=0.5\nb m_price=5\n"}});
  PlayerAugmentations owned;
  player().wallet.setResourceAmount(ResourceType::PrestigeCurrency, 10);
  EXPECT_TRUE(owned.canBuy(player(), "a")) << "the player has exactly the price";
  owned.addAugmentation("a");
  owned.addAugmentation("gone");
  owned.AddTemporaryPerk(PerkType::MaxSpeed);
  EXPECT_FALSE(owned.canBuy(player(), "a"));
  EXPECT_FALSE(owned.canBuy(player(), "gone"));
  owned.removeUnknown();
  owned.cheatAddAugmentations(false, 5);
  EXPECT_EQ(owned.Instances.size(), 2u);
  EXPECT_EQ(getPerkInstanceCount(owned.perks(), PerkType::LifeBonus), 1);
  EXPECT_EQ(getPerkInstanceCount(owned.perks(), PerkType::MaxSpeed), 1);
  owned.RemoveTemporaryPerk(PerkType::MaxSpeed);
  EXPECT_EQ(owned.perks().size(), 1u);
  EXPECT_EQ(getUsedPerkTypes(database<data::AugmentationDatabase>()), std::vector{PerkType::LifeBonus});
}
}  // namespace
}  // namespace GameLogic
