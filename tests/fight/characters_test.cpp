#include "data/characters/prefabs.h"
#include "data/enums/perk_type.h"
#include "data/looks/assets.h"
#include "data/skills/skill_data.h"
#include "engine/motion/model.h"
#include "fight.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/events/combat_events.h"
#include "fight/skills/skill.h"
#include "fight/squad/squad.h"
#include "player/characters/character_skins.h"
#include "player/events/collection_events.h"
#include "player/profile/district_utils.h"
#include "player/rewards/reward.h"

namespace GameLogic {
namespace {
using data::BaseStat;

struct Characters : testing::Test, Fight {};

TEST_F(Characters, StatsComeFromTheTablesAndSizesFromTheBodies) {
  const auto& dino = monster("dino");
  EXPECT_EQ(dino.CurrentHp, dino.MaxLife());
  EXPECT_GT(dino.MaxLife(), 0);
  EXPECT_FLOAT_EQ(dino.Radius(), 0.5f * 1.75f);

  dino.MonsterInstanceData->SetEvoLevel(2);
  collectionEvents().MonsterEvoTierUp(dino.MonsterInstanceData, {});
  EXPECT_FLOAT_EQ(dino.Radius(), 0.8f * 1.75f);

  const auto& soldier = defender({5, 0, 0});
  EXPECT_FLOAT_EQ(soldier.Radius(), 0.25f);
  EXPECT_FLOAT_EQ(soldier.MaxLife(), double(tableRow<data::EnemyDatabase>("soldier_s1_01")->m_maxHealth) *
                                         double(dungeon.DistrictData->m_difficultyMultiplier));
  EXPECT_GT(soldier.projectileOrigin().y, 0.3f);
  EXPECT_FLOAT_EQ(defender({8, 0, 0}, "combat_jeep_s1_01").Radius(), 1.05f);
  EXPECT_FLOAT_EQ(defender({0, 0, 5}, "bomb_bot_s1_01").AttackRange(), 0.1f);

  SpawningData boss;
  boss.Character = Binder::CharacterResources->getBoss("gorilla");
  boss.IsCityBoss = true;
  const data::IBossData bossData{.m_bossEvo = 3, .m_bossHealthMultiplier = 2};
  boss.DistrictBossData = &bossData;
  const auto& gorilla = CmdSpawnCharacter(boss);
  EXPECT_TRUE(gorilla.IsBoss);
  EXPECT_EQ(gorilla.EvoLevel(), 3);
  EXPECT_FLOAT_EQ(gorilla.Radius(), 1.05f * 1.25f * 1.75f)
      << "a boss is larger than a monster of the same evolution";
  const auto& evolved = database<data::MonsterEvoDatabase>().step(11);
  const double health = tableRow<data::MonsterDatabase>("gorilla")->m_maxHealth;
  player.squad.CharacterInstances.clear();  // otherwise, the boss would be adapted to the squad
  EXPECT_FLOAT_EQ(CmdSpawnCharacter(boss).MaxLife(),
                  (1 + evolved.m_maxHealthIncrease) *
                      (health * 2 * double(dungeon.DistrictData->m_difficultyMultiplier)));
}

TEST_F(Characters, ABossGrowsWithTheDistrictLikeItsDefenders) {
  const data::IBossData row;
  const auto bossOf = [&](int district) -> const CharacterInstance& {
    SpawningData data;
    data.Character = Binder::CharacterResources->getBoss("gorilla");
    data.Level = district;
    data.DistrictBossData = &row;
    return CmdSpawnCharacter(data);
  };
  const auto growth = [&](BaseStat stat, int district) {
    return database<data::EnemyLevelDatabase>().GetStatIncrease(stat, district) *
           double(DistrictUtils::GetMapDataForDistrict(player, district)->m_difficultyMultiplier);
  };
  const auto &early = bossOf(10), &late = bossOf(200);
  for (const auto stat : {BaseStat::MaxHealth, BaseStat::AttackDamage})
    EXPECT_NEAR(late.GetStat(stat) / early.GetStat(stat) / growth(stat, 200) * growth(stat, 10), 1, 1e-6);
}

TEST_F(Characters, OnlyTheLastBossOfACityHasTheCooldownsOfItsRow) {
  data::IBossData row;
  row.m_bossSkillCooldownOverride = {1, 1, 0.5};
  SpawningData data;
  data.Character = Binder::CharacterResources->getBoss("gorilla");
  data.IsBoss = true;
  data.DistrictBossData = &row;
  for (const bool isLast : {false, true}) {
    data.IsCityBoss = isLast;
    Skill& third = *CmdSpawnCharacter(data).Skills.at(2);
    third.StartCooldown();
    EXPECT_FLOAT_EQ(third.CooldownTimeRemaining, third.Data.m_cooldown * (isLast ? 0.5f : 1));
  }
}

// A defender that needs more space than it fills keeps others away from the monster, and stands aside as a
// tank does.
TEST_F(Characters, NoDefenderIsMuchWiderThanItsModel) {
  for (auto& row : database<data::EnemyDatabase>()) {
    const auto* look = data::lookOf(prefabOf(row));
    if (!look) continue;
    const Vector3 size = sharedModel(look->model)->bounds.size() * look->size;
    const float radius = defender({5, 0, 0}, row.m_id).Radius();
    EXPECT_LT(radius, std::max(size.x, size.z)) << row.m_id;
  }
}

// The pool uses a returned character again as a new one. References to the old character must be empty then.
TEST_F(Characters, ACharacterFromThePoolKeepsNothingOfItsLastUse) {
  auto& soldier = defender({5, 0, 0});
  const Fighter before = soldier;
  const std::string id = soldier.Id;
  EXPECT_EQ(id.substr(0, 20), "Enemy_soldier_s1_01_");
  soldier.AttackSourceCounter = 7;
  soldier.IsDead = true;
  Binder::CharacterPool->returnObject(soldier);
  EXPECT_FALSE(before);
  EXPECT_FALSE(soldier.PhysicsBody->object().active());
  EXPECT_EQ(Binder::CharacterPool->takenCount(), 0);

  auto& next = defender({1, 0, 0});
  EXPECT_EQ(&next, &soldier);
  EXPECT_NE(next.Id, id);
  EXPECT_EQ(next.AttackSourceCounter, 0);
  EXPECT_FALSE(next.IsDead);
  EXPECT_EQ(next.PhysicsBody->AttachedCharacter.get(), &next);
}

TEST_F(Characters, ACrowdReachesItsTargetWithoutOverlapping) {
  auto& dino = monster("dino");
  std::vector<Fighter> soldiers;
  for (int i = 0; i < 12; ++i) soldiers.push_back(defender({10 + float(i % 4), 0, float(i / 4)}));
  for (int frame = 0; frame < 200; ++frame) {
    for (auto& soldier : soldiers) {
      CmdSetCharacterTarget(*soldier, dino, dino.position());
      const Vector3 way = groundDirection(soldier->position(), dino.position());
      CmdSetCharacterVelocityAndFacing(*soldier, way * soldier->MovementSpeed(), way);
    }
    frames(1, 1 / 30.);
  }
  for (auto& soldier : soldiers) {
    EXPECT_LT(PhysicsUtil::DistBetween(*soldier, dino), 4);
    EXPECT_GT(PhysicsUtil::DistBetween(*soldier, dino), dino.Radius());
    for (auto& other : soldiers) {
      if (other != soldier) EXPECT_GT(PhysicsUtil::DistBetween(*soldier, *other), 0.4f);
    }
  }
}

TEST_F(Characters, ATargetIsReportedOnlyWhenItChanges) {
  auto& dino = monster("dino");
  auto& soldier = defender({5, 0, 0});
  int told = 0;
  const auto hold = combatEvents().CharacterTargetUpdated.connect([&](Fighter, Fighter) { ++told; });
  CmdSetCharacterTarget(dino, soldier);
  CmdSetCharacterTarget(dino, soldier);
  EXPECT_EQ(told, 1);
  CmdSetCharacterTarget(dino, soldier, Vector3{1, 0, 0});
  EXPECT_EQ(told, 2);
}

TEST_F(Characters, APushEndsAtTheEdgeOfTheStreet) {
  auto& soldier = defender({27, 0, 0});
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {24, 0, 0}));
  EXPECT_TRUE(soldier.ExternallyControlled.on());
  frames(60);
  EXPECT_FALSE(soldier.ExternallyControlled.on());
  EXPECT_EQ(soldier.Velocity, Vector3{});
  EXPECT_GT(soldier.position().x, 28);
  EXPECT_LT(soldier.position().x, 31);

  // A push controls the character. If it is stopped early, the character must be free again.
  soldier.PhysicsBody->start(CmdPushCharacter(soldier, {-24, 0, 0}));
  soldier.PhysicsBody->stopRoutines();
  EXPECT_FALSE(soldier.ExternallyControlled.on());
}

// A large monster that slides round a corner could land where no way leads back to the street.
TEST_F(Characters, APushPastAHouseEndsOnWalkableGround) {
  auto& house = scene.root().addChild("House", false);
  house.layer = ::Layer::DestructibleStatics;
  house.add<Collider>().size = {2, 8, 4};
  house.setPosition({28, 0, 6});
  house.setActive(true);
  auto& dino = monster("dino", {30, 0, 0});
  dino.MonsterInstanceData->SetEvoLevel(6);
  collectionEvents().MonsterEvoTierUp(dino.MonsterInstanceData, {});
  dino.PhysicsBody->start(CmdPushCharacter(dino, {0, 0, 60}));
  frames(60, 1 / 30.);
  EXPECT_FALSE(dino.ExternallyControlled.on());
  EXPECT_TRUE(dino.PhysicsBody->walker->isOnWalkableGround()) << dino.position().x;
}

TEST_F(Characters, CharactersCanBeAddedFromCsvAndJsonFiles) {
  Binder::DungeonResources = std::make_shared<DungeonResources>();
  CharacterResources all;
  all.LoadCsvEnemyCharacter(
      "Skeleton001,SKELETON001,,Skeleton,Skeleton,2,MonsterMelee,BossSummoner,a,b,,BossStun,,0.3\n",
      "bones.csv");
  const Character* skeleton = all.getResource("Skeleton001");
  ASSERT_TRUE(skeleton);
  EXPECT_EQ(skeleton->BossPerk, data::PerkType::BossStun);
  EXPECT_EQ(skeleton->Stats().stat(BaseStat::MaxHealth), 0);
  EXPECT_EQ(all.GetRandomMinionCharacterId(data::DamageType::Melee, data::CharacterType::Horus,
                                           data::DungeonThemeType::UNSPECIFIED),
            "");
  EXPECT_TRUE(all.HasMinionCharacterIds(data::CharacterType::Skeleton, data::DamageType::Ranged));

  all.LoadCsvPetCharacter(
      "owl,OWL,,,,Comet,1,icon_owl,CompanionRanged,AuraDamageBonus=0.3,,FreezeOnPetAttack,,,CometSpark,0.5,0."
      "3\n",
      "pets.csv");
  const Character& owl = *all.getResource("owl");
  ASSERT_EQ(owl.FixedPerks.size(), 2u);
  EXPECT_EQ(owl.FixedPerks[0].Perk.Modifier, 0.3f);
  EXPECT_EQ(owl.FixedPerks[1].RankReq, 3);
  EXPECT_EQ(all.GetPetDamageMultiplier(owl), 0.5);
  EXPECT_THROW(all.LoadCsvPetCharacter("owl2,,,,,Comet,,,,Nonsense=1\n", "pets.csv"), std::runtime_error);

  all.loadCharacterJson(R"({"Id": "ghost", "Prefab": 77, "Rarity": 3})");
  EXPECT_EQ(all.getResource("ghost")->Rarity, 3);
}

TEST_F(Characters, APetWearsTheSkinThatThePlayerHasChosen) {
  const auto skins = Binder::CharacterSkinResources = std::make_shared<CharacterSkinResources>();
  skins->loadCsvPetSkins(
      "Red,RED,,comet,PetDragon1,icon_red,AutoUnlock\nBlue,BLUE,,comet,PetDragon2,icon_blue,\n", "skins.csv");
  auto& owned = player.collection.CharacterSkins;
  owned.grantSkinsThatEveryoneOwns();
  EXPECT_EQ(owned.Instances, std::vector<std::string>{"Red"});
  EXPECT_EQ(owned.getAll("comet").size(), 1u);
  EXPECT_TRUE(owned.hasNonOwletSkinsAvailable());

  monster("dino");
  auto& comet = player.collection.PetCollection.emplace_back(*kind("comet")->PetData);
  Binder::CharacterSpawningSystem->refreshPetSummons();
  const Fighter plain = player.squad.ActivePet;
  EXPECT_EQ(plain->Prefab(), data::CharacterPrefab::Comet);
  comet.ActiveCharacterSkinId = "Red";
  collectionEvents().PetCharacterSkinSelected("comet", "Red");
  EXPECT_FALSE(plain);
  EXPECT_EQ(player.squad.ActivePet->Prefab(), data::CharacterPrefab::PetDragon1);
  Binder::CharacterSkinResources = {};
}

TEST_F(Characters, ThePetMovesWithTheSquadIntoTheNextDistrict) {
  auto& dino = monster("dino");
  player.collection.PetCollection.emplace_back(*kind("comet")->PetData);
  Binder::CharacterSpawningSystem->refreshPetSummons();
  respawnSquad({.WorldPt = {15, 0, 15}, .WorldRot = Quaternion::euler({0, 180, 0})});
  const Vector3 way = player.squad.ActivePet->position() - dino.position();
  EXPECT_LT(std::hypot(way.x, way.z), 4);
  EXPECT_LT(dot(way, dino.PhysicsBody->object().forward()), 0) << "the pet is behind the monster";
}

TEST_F(Characters, ADefenderOnGuardStandsStill) {
  layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
  auto& dino = monster("dino");
  auto& soldier = defender({20, 0, 0});
  CmdSetCharacterGuardMode(soldier, true);
  dino.PhysicsBody->object().setPosition({-100, 0, 0});
  dino.PhysicsBody->setSolidAndMobile(false);
  frames(20);
  EXPECT_EQ(soldier.Velocity, Vector3{});
  CmdSetCharacterGuardMode(soldier, false);
  frames(20);
  EXPECT_NE(soldier.Velocity, Vector3{});
}
}  // namespace
}  // namespace GameLogic
