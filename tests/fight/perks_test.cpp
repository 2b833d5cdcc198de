// Tests of perks in the fight and of a pet's perks. The program build/release/perks shows what each perk
// changes.
#include "data/config/perks.h"

#include "data/enums/perk_type.h"
#include "fight.h"
#include "fight/characters/perks.h"
#include "fight/events/combat_events.h"
#include "fight/perks/perk_system.h"
#include "player/commands/items.h"
#include "player/events/collection_events.h"

namespace GameLogic {
namespace {
using data::DamageType, data::PerkType;

struct Perks : testing::Test, Fight {
  CharacterInstance& dino = monster("dino");
  CharacterInstance& soldier = defender({3, 0, 0});
  std::vector<DealtDamage> blows;
  Subscription hear =
      combatEvents().CharacterDealtDamage.connect([this](const DealtDamage& blow) { blows.push_back(blow); });

  Perks() {
    bystander();
    soldier.CurrentHp = 1e6;
  }
  // Lets the soldier deal this damage to the dinosaur. Returns the damage that the soldier takes in return.
  double deflectedDamageOf(double amount, DamageType type = DamageType::Melee) {
    const double before = soldier.CurrentHp;
    CmdDealDamageToCharacter(soldier, dino, {.amount = amount, .damageType = type});
    return before - soldier.CurrentHp;
  }
  size_t helpers() {
    return size_t(std::ranges::count_if(room.ActiveCharacters,
                                        [](auto& one) { return one && one->IsCritter && !one->IsDead; }));
  }
};

TEST_F(Perks, DeflectionPerksReturnAShareOfTheDamage) {
  wear({{PerkType::DamageDeflection, 0.5f}});
  EXPECT_EQ(deflectedDamageOf(15), 8) << "halves are rounded to the even number";
  EXPECT_EQ(deflectedDamageOf(5), 2);
  EXPECT_EQ(deflectedDamageOf(0.5), 0);
  wear({{PerkType::DamageDeflection, 0.25f}, {PerkType::RangedDamageDeflection, 0.5f}});
  EXPECT_EQ(deflectedDamageOf(20), 5);
  EXPECT_EQ(deflectedDamageOf(20, DamageType::Ranged), 15) << "both perks return the damage of shots";
}

// Both sides can return damage. If returned damage were returned again, it would go back and forth for ever.
TEST_F(Perks, ReturnedDamageIsNotReturnedAgain) {
  dungeon.Modifiers = {data::DungeonModifierType::MonsterWeaponDeflect};
  wear({{PerkType::MassDamageDeflection, 1.5f}});
  for (int i = 0; i < 9; ++i) defender({float(i) - 4, 0, 2}).CurrentHp = 1e6;
  dino.CurrentHp = 1e5;
  deflectedDamageOf(10);
  EXPECT_EQ(blows.size(), 11u) << "one blow, and one returned to each of ten defenders";
  blows.clear();
  CmdDealDamageToCharacter(dino, soldier, {.amount = 100, .damageType = DamageType::Melee});
  ASSERT_EQ(blows.size(), 2u);
  EXPECT_EQ(blows.front().amount, 33) << "the returned damage is reported first";
}

TEST_F(Perks, APerkMakesSomePoisonsEndInAnExplosion) {
  wear({{PerkType::PoisonEndExplosion, 0}});
  const double life = soldier.MaxLife();
  int bangs = 0;
  for (int i = 0; i < 200; ++i) {
    soldier.CurrentHp = 1e6;
    for (const auto& by : {Fighter(dino), Fighter()}) {
      Binder::BuffSystem->startBuff(
          soldier, {.SourceCharacter = by, .Poisons = true, .DamagePerSecond = 1, .DurationSeconds = 9});
    }
    Binder::BuffSystem->endBuffsForCharacter(soldier);
    if (soldier.CurrentHp == 1e6) continue;
    ++bangs;
    EXPECT_NEAR(1e6 - soldier.CurrentHp, life, 0.5);
  }
  EXPECT_NEAR(bangs, 50, 20) << "a quarter of the monster's own poisons explode";
}

// Two perks summon the same type of bat. Each perk must have one bat of its own.
TEST_F(Perks, EachSummoningPerkKeepsOneCompanion) {
  auto& bats = player.collection.Items.emplace_back(ItemInstance(findItem("Weapon001")));
  bats.Perks = {{PerkType::SummonAtkDmgBat, 2}, {PerkType::SummonAtkHealBat, 0.03f}};
  auto& plain = player.collection.Items.emplace_back(ItemInstance(findItem("Weapon002")));
  CmdEquipItem(dino, bats);
  EXPECT_EQ(helpers(), 2u);
  combatEvents().CharacterRevived(dino);
  EXPECT_EQ(helpers(), 2u) << "a revival summons no second helper";
  CmdEquipItem(dino, plain);
  EXPECT_EQ(helpers(), 0u);
  CmdEquipItem(dino, bats);
  EXPECT_EQ(helpers(), 2u);
}

TEST_F(Perks, PerksChangeStatsAndDamage) {
  const double damage = dino.DamagePerHit(), crits = dino.GetStat(data::BaseStat::CritChance);
  wear({{PerkType::DamageBonusAll, 0.5f},
        {PerkType::AtkBonusCritChance, 0.05f},
        {PerkType::ElementBonusBoss, 1}});
  EXPECT_NEAR(dino.DamagePerHit(), damage * 1.5, 1e-3);
  EXPECT_NEAR(dino.GetStat(data::BaseStat::CritChance), crits + 0.05, 1e-4) << "chances are added";
  const auto lost = [&] {
    const double before = soldier.CurrentHp;
    CmdDealDamageToCharacter(dino, soldier, {.amount = 10, .damageType = DamageType::Melee});
    return before - soldier.CurrentHp;
  };
  EXPECT_EQ(lost(), 10);
  soldier.IsBoss = true;
  EXPECT_EQ(lost(), 20);
  soldier.BossPerks = {{PerkType::BossResistWeaponDamage, 1}};
  EXPECT_EQ(lost(), 10);
}

TEST_F(Perks, PerksOfAPetUnlockAtTheirTier) {
  const std::vector<Character::GatedPerk> gated{{1, {PerkType::LifeBonus, 0.1f}},
                                                {5, {PerkType::LifeBonus, 0.3f}}};
  EXPECT_FLOAT_EQ(getGenericModifierForPerkType(unlockedPerks(gated, 4), PerkType::LifeBonus), 0.1f);
  EXPECT_FLOAT_EQ(getBaseStatModifier(unlockedPerks(gated, 5), data::BaseStatProperty::Life), 0.4f);
  EXPECT_EQ(getPerkInstanceForLevel(gated, 5)->Modifier, 0.3f);
  EXPECT_EQ(getPerkInstanceForLevel(gated, 4), nullptr);

  App::ConfigPerks::SharedData perk;
  perk.OverridesForPets = {{"comet", 2, 3}};
  const float rolled = perk.randomModifierForPet("comet", 0.1f);
  EXPECT_TRUE(rolled >= 2 && rolled <= 3) << rolled;
  EXPECT_NE(perk.randomModifierForPet("comet", 0.1f), rolled) << "each call returns another random value";
  EXPECT_EQ(perk.randomModifierForPet("", 0.1f), 0.1f);
}
}  // namespace
}  // namespace GameLogic
