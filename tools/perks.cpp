// Prints what each perk changes most in a fight. Simulates the same fight with and without each perk, and
// compares all values.
//
// tools/build release perks && build/release/perks
#include "fight/characters/perks.h"

#include <cstdio>
#include <list>

#include "../tests/fight/fight.h"
#include "data/characters/enemies.h"
#include "data/config/skills.h"
#include "data/enums/perk_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/timed_effects.h"
#include "fight/combat/attack.h"
#include "fight/combat/death.h"
#include "fight/combat/frenzy_system.h"
#include "fight/commands/character_control.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/loot/loot_system.h"
#include "fight/perks/perk_system.h"
#include "fight/perks/skills.h"
#include "fight/skills/skill.h"
#include "player/commands/items.h"
#include "player/commands/rewards.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "words.h"

using namespace GameLogic;
using data::BaseStat, data::CharacterCondition, data::CharacterType, data::DamageType, data::PerkType,
    data::SkillType;

namespace {
constexpr int times = 60;  // how often a blow or skill is repeated, to average its random results
constexpr double blow = 100, tough = 1e7;

// What was measured in a simulated fight: names, such as "damage to the boss by skills", and their values.
using Figures = std::vector<std::pair<std::string, double>>;

struct Trial : Fight {
  Figures figures;
  const PerkInstance perk;
  const bool bossHasIt;
  CharacterInstance* dino = nullptr;
  uint64_t resets = 0;
  CharacterType enemyType{};  // the type that all enemies get; `UNSPECIFIED`: each has its own
  std::list<Character> kinds;

  Trial(const PerkInstance& tried, bool byBoss) : perk(tried), bossHasIt(byBoss) {
    App::createSystem<&Binder::LootSystem>(layer);
    if (!bossHasIt) wear(perk.Type == PerkType::NONE ? PerkContainer() : PerkContainer{perk});
    dino = &monster("dino");
    monster("gorilla", {-3, 0, 0});
    if (bossHasIt) wearArmour({{PerkType::Lifesteal, 0.2f}});
    bystander();
    const SkillType skill = perk.Type == PerkType::ImplosionCooldownReset
                                ? SkillType::Implosion
                                : App::ConfigPerks::SHARED_DATA(perk.Type).LinkedToSkill;
    if (std::ranges::count(App::ConfigSkills::ALL_HERO_SKILLS, skill) > 0) CmdAssignActiveSkill(*dino, skill);
  }

  void note(const std::string& what, double figure) { figures.emplace_back(what, figure); }
  void noteStats(const std::string& when) {
    const auto stat = [&](const char* name, BaseStat which) { note(name + when, dino->GetStat(which)); };
    stat("health", BaseStat::MaxHealth);
    stat("damage", BaseStat::AttackDamage);
    stat("skill damage", BaseStat::SkillDamage);
    stat("attacks a second", BaseStat::AttackSpeed);
    stat("running speed", BaseStat::MovementSpeed);
    stat("critical hits", BaseStat::CritChance);
    stat("critical damage", BaseStat::CritDamage);
    stat("splash damage", BaseStat::SplashDamage);
    stat("coins", BaseStat::SoftCurrencyForDestroying);
    note("armour" + when, GetSummedBuffs(*dino, BaseStat::SkillArmour).factor());
  }
  void wearArmour(const PerkContainer& perks) {
    auto& item = player.collection.Items.emplace_back();
    item.Perks = perks;
    player.squad.Items[1] = item;
  }
  double coins() { return player.wallet.getResourceAmount(data::ResourceType::Coin); }
  size_t critterCount() {
    return size_t(
        std::ranges::count_if(room.ActiveCharacters, [](auto& one) { return one && one->IsCritter; }));
  }
  // Heals the monster, ends its buffs, and sets the random generator to a known state.
  void resetMonsterAndRandom() {
    gameRandom() = Random(++resets);
    Binder::BuffSystem->endBuffsForCharacter(*dino);
    dino->CurrentHp = dino->MaxLife();
  }

  // Adds an enemy with so much health that normal damage never kills it.
  CharacterInstance& foe(Vector3 at, std::string_view id = "soldier_s1_01", bool isBoss = false) {
    SpawningData data;
    data.Character = kind(id);
    if (enemyType != CharacterType::UNSPECIFIED) {
      auto& other = kinds.emplace_back(*data.Character);
      other.Type = enemyType;
      data.Character = &other;
    }
    data.SpawnWorldPos = at;
    data.IsBoss = isBoss;
    if (isBoss && bossHasIt) data.BossPerks = {perk};
    auto& one = CmdSpawnCharacter(data);
    one.CurrentHp = tough;
    return one;
  }
  void removeCharacter(CharacterInstance& one) { CmdDestroyCharacter(one); }

  void exchangeBlows(const std::string& whom, std::string_view id, bool isBoss, DamageType type,
                     const std::string& how) {
    auto& other = foe({2, 0, 0}, id, isBoss);
    double lost = 0, healed = 0, stunned = 0, hindered = 0;
    for (int i = 0; i < times; ++i) {
      resetMonsterAndRandom();
      dino->CurrentHp = dino->MaxLife() / 2;
      const double before = dino->CurrentHp;
      other.CurrentHp = tough;
      CmdDealDamageToCharacter(*dino, other, {.amount = blow, .critted = i % 10 == 0, .damageType = type});
      lost += tough - other.CurrentHp;
      healed += dino->CurrentHp - before;
      stunned += other.Stunned();
      hindered += other.has(CharacterCondition::Freeze) + other.has(CharacterCondition::Poison);
      Binder::BuffSystem->endBuffsForCharacter(other);
    }
    note("damage to " + whom + how, lost / times);
    note("healed by hitting " + whom + how, healed / times);
    note(whom + " stunned" + how, stunned / times);
    note(whom + " frozen or poisoned" + how, hindered / times);

    double taken = 0, givenBack = 0, recovered = 0;
    const size_t before = critterCount();
    for (int i = 0; i < times; ++i) {
      resetMonsterAndRandom();
      other.AttackSourceCounter = dino->AttackSourceCounter = i;
      other.CurrentHp = tough / 2;
      dino->CurrentHp = dino->MaxLife() * 0.8;
      const double own = dino->CurrentHp;
      CmdDealDamageToCharacter(other, *dino, {.amount = 15, .damageType = type});
      taken += std::max(0., own - dino->CurrentHp);
      recovered += std::max(0., dino->CurrentHp - own);
      givenBack += tough / 2 - other.CurrentHp;
    }
    note("damage by " + whom + how, taken / times);
    note("healed after being hit by " + whom + how, recovered / times);
    if (!bossHasIt) note("damage deflected to " + whom + how, givenBack / times);
    note("helpers after being hit by " + whom + how, double(critterCount() - before));
    if (whom == "soldiers") noteStats(" after being hit");
    resetMonsterAndRandom();
    removeCharacter(other);
  }

  void measureSkills() {
    for (size_t slot = 0; slot < dino->Skills.size(); ++slot) {
      const std::string name = " skill " + std::to_string(slot + 1);
      resetMonsterAndRandom();
      auto& other = foe({2, 0, 0});
      const double paid = coins();
      dino->CurrentHp = dino->MaxLife() / 2;
      for (auto& waits : dino->Skills) waits->CooldownTimeRemaining = 10;
      dino->Skills[slot]->ResetCooldown();
      CmdActivateSkill(*dino, slot);
      note("seconds that others still wait after" + name,
           dino->Skills[(slot + 1) % 3]->CooldownTimeRemaining);
      for (auto& waits : dino->Skills) waits->ResetCooldown();
      note("healed by" + name, dino->CurrentHp - dino->MaxLife() / 2);
      noteStats(" after" + name);
      note("next blow critical after" + name, dino->NextAttackIsGuaranteedCritical);
      dino->NextAttackIsGuaranteedCritical = false;
      note("coins by" + name, coins() - paid);
      const auto skill = dino->Skills[slot];
      double hurt = 0;
      CmdDealDamageToCharacter(other, *dino, {.amount = 10, .fromSkill = SkillType::Slam});
      hurt = dino->MaxLife() / 2 - dino->CurrentHp;
      note("damage taken during" + name, hurt);
      double hit = 0, afflicted = 0;
      for (int i = 0; i < times; ++i) {
        other.CurrentHp = tough;
        CmdDealDamageToCharacter(*dino, other,
                                 {.amount = blow,
                                  .damageType = DamageType::Magic,
                                  .fromSkill = SkillType::Leap,
                                  .skill = skill.get()});
        hit += tough - other.CurrentHp;
        afflicted +=
            other.Stunned() + other.has(CharacterCondition::Freeze) + other.has(CharacterCondition::Poison);
      }
      note("damage by" + name, hit / times);
      note("stunned, frozen or poisoned by" + name, afflicted / times);
      frames(150);
      skill->StartCooldown();
      double wait = 0;
      for (int i = 0; i < times; ++i) {
        skill->StartCooldown();
        wait += skill->CooldownTimeRemaining / times;
      }
      note("seconds to wait for" + name, wait);
      skill->ResetCooldown();
      removeCharacter(other);
    }
  }

  void measureMeleeFight() {
    resetMonsterAndRandom();
    auto& near = foe({1.5f, 0, 0});
    auto& beside = foe({1.5f, 0, 1.5f});
    const double whole = dino->CurrentHp;
    frames(60);
    noteStats(" near two soldiers, unhurt");
    note("attacks a second of enemies nearby", near.AttacksPerSecond());
    note("damage to enemies nearby, each second", (tough - near.CurrentHp) / 1.2);
    resetMonsterAndRandom();
    dino->CurrentHp = whole * 0.4;
    frames(20);
    noteStats(" when badly hurt");
    double missed = 0;
    for (int i = 0; i < times * 10; ++i) {
      const double before = dino->CurrentHp = whole * 0.4;
      CmdDealDamageToCharacter(near, *dino, {.amount = 10, .damageType = DamageType::Melee});
      missed += dino->CurrentHp == before;
    }
    note("blows dodged when badly hurt", missed / times / 10);
    wearArmour({{PerkType::Evasion, 1}});
    CmdDealDamageToCharacter(near, *dino, {.amount = 10, .damageType = DamageType::Melee});
    player.squad.Items[1] = {};
    note("next blow critical after dodging", dino->NextAttackIsGuaranteedCritical);
    DamageUtils::CleaveOnHit(*dino, near, false, true);
    note("running speed of enemies beside a critical hit", beside.MovementSpeed());
    Binder::BuffSystem->endBuffsForCharacter(beside);
    const Vector3 place = near.position();
    for (int i = 0; i < times; ++i)
      CmdDealDamageToCharacter(*dino, near, {.amount = 1, .damageType = DamageType::Melee});
    frames(10);
    note("how far soldiers are thrown back", groundDistance(near.position(), place));
    frames(60);
    near.PhysicsBody->object().setPosition(place);
    beside.PhysicsBody->object().setPosition({1.5f, 0, 1.5f});
    dino->NextAttackIsGuaranteedCritical = false;
    resetMonsterAndRandom();

    int criticals = 0;
    const auto hear = combatEvents().CharacterMeleeAttackContact.connect(
        [&](const MeleeAttack& one) { criticals += one.critted; });
    beside.CurrentHp = tough;
    for (int i = 0; i < 10; ++i) {
      resetMonsterAndRandom();
      Binder::BuffSystem->endBuffsForCharacter(near);
      CmdSetCharacterTarget(*dino, near);
      dino->AttackCooldownTimer = 0;
      startAttack(*dino, near);
      frames(80);
    }
    note("critical hits in ten attacks", criticals);
    note("splash damage to enemies beside the target", tough - beside.CurrentHp);
    note("helpers after ten attacks", double(critterCount()));

    for (const auto condition :
         {CharacterCondition::Stun, CharacterCondition::Freeze, CharacterCondition::Webbed}) {
      BuffEffect effect{.DurationSeconds = 5};
      effect.Stuns = condition == CharacterCondition::Stun;
      effect.Freezes = condition == CharacterCondition::Freeze;
      effect.Webs = condition == CharacterCondition::Webbed;
      effect.SourceCharacter = *dino;
      Binder::BuffSystem->startBuff(near, effect);
      near.CurrentHp = tough;
      const std::string whom = effect.Stuns ? "the stunned" : effect.Freezes ? "the frozen" : "the webbed";
      CmdDealDamageToCharacter(*dino, near, {.amount = blow, .damageType = DamageType::Melee});
      note("damage to " + whom, tough - near.CurrentHp);
      near.CurrentHp = tough;
      Binder::BuffSystem->startBuff(near, effect);
      note("damage by freezing " + whom, tough - near.CurrentHp);
      Binder::BuffSystem->endBuffsForCharacter(near);
      Binder::BuffSystem->startBuff(*dino, effect);
      note("held by " + std::string(nameOf(condition)), dino->has(condition));
      Binder::BuffSystem->endBuffsForCharacter(*dino);
    }
    near.CurrentHp = tough;
    for (int i = 0; i < 20; ++i) {
      Binder::BuffSystem->startBuff(
          near, {.SourceCharacter = *dino, .Poisons = true, .DamagePerSecond = 10, .DurationSeconds = 1});
      frames(55);
    }
    note("damage by twenty poisons", tough - near.CurrentHp);
    removeCharacter(near);
    removeCharacter(beside);
  }

  void measureKills() {
    resetMonsterAndRandom();
    const double paid = coins();
    const size_t before = critterCount();
    for (int i = 0; i < 30; ++i) {
      auto& one = defender({3, 0, 0});
      one.CurrentHp = 1;
      CmdDealDamageToCharacter(*dino, one, {.amount = 1e6, .fromSkill = SkillType::Slam});
      if (i == 0) noteStats(" after a kill");
    }
    note("coins for thirty soldiers", coins() - paid);
    note("helpers after thirty kills", double(critterCount()) - double(before));
    if (!dino->Skills.empty()) dino->Skills[0]->CooldownTimeRemaining = 10;
    playerEvents().MultikillBonusGranted(5, 0);
    if (!dino->Skills.empty())
      note("seconds to wait after several kills at once", dino->Skills[0]->CooldownTimeRemaining);
    const double life = dino->CurrentHp = dino->MaxLife();
    CmdDealDamageToCharacter({}, *dino, {.amount = 10, .fromSkill = SkillType::Slam});
    note("damage taken after several kills at once", life - dino->CurrentHp);
    const double earned = coins();
    Binder::LootSystem->grantMultikillReward(50);
    note("coins for fifty at once", coins() - earned);
    const double owned = coins();
    Reward video;
    video.addResourceDrop(data::ResourceType::Coin, 100);
    addPerkCoinsForVideo(video);
    CmdConsumeReward(video);
    note("coins for a video", coins() - owned);
    resetMonsterAndRandom();
  }

  void measureHelpers() {
    for (const auto& [id, name] :
         {std::pair("Critter001", "a critter"), std::pair("RoosterCritter001", "a chick")}) {
      auto& near = foe({2, 0, 0});
      Binder::CharacterSpawningSystem->summonSupportCritters(*dino, id, 1, Vector3{1, 0, 1});
      const auto helper = room.ActiveCharacters.back();
      frames(60);
      note(std::string("attacks a second of ") + name, helper->AttacksPerSecond());
      note(std::string("damage of ") + name, helper->DamagePerHit());
      note(std::string("seconds of ") + name, helper->FutureTimeOfDeath - clock.fixedTime);
      near.CurrentHp = tough;
      CmdDealDamageToCharacter(*helper, near, {.amount = blow, .damageType = DamageType::Melee});
      note(std::string("damage by ") + name, tough - near.CurrentHp);
      near.CurrentHp = tough;
      const double paid = coins();
      CmdKillCharacter(*helper, {.killer = near});
      note(std::string("coins for the fall of ") + name, coins() - paid);
      note(std::string("damage by the end of ") + name, tough - near.CurrentHp);
      removeCharacter(near);
    }
  }

  void measureHealingAndRevival() {
    resetMonsterAndRandom();
    auto& gorilla = *player.squad.CharacterInstances[1];
    gorilla.CurrentHp = 1;
    dino->CurrentHp = dino->MaxLife() / 2;
    CmdGainHp(*dino, 50, false);
    note("health of the others after healing", gorilla.CurrentHp);
    noteStats(" after healing");
    resetMonsterAndRandom();
    combatEvents().CharacterRevived(*dino);
    noteStats(" after waking up");
    note("companions", double(std::ranges::count_if(room.ActiveCharacters, [](auto& one) {
           return one && one->IsCritter && one->FutureTimeOfDeath == 0 && !one->IsDead;
         })));
    frames(60);
    double damage = 0, speed = 0;
    for (auto& one : allCharacters()) {
      if (!one || one->Character->Id != "CRITTERBAT") continue;
      damage = one->DamagePerHit();
      speed = one->AttacksPerSecond();
    }
    note("damage of the bat", damage);
    note("attacks a second of the bat", speed);
    Binder::FrenzySystem->activateFrenzy();
    auto& other = foe({2, 0, 0});
    CmdDealDamageToCharacter(*dino, other, {.amount = blow, .damageType = DamageType::Melee});
    note("damage in a frenzy", tough - other.CurrentHp);
    frames(1500);
    note("share of a frenzy left after half a minute", Binder::FrenzySystem->getNormalizedFrenzyGauge());
    removeCharacter(other);
  }

  void measureBossFight() {
    resetMonsterAndRandom();
    auto& boss = foe({3, 0, 0}, "boss_alarm_clock", true);
    note("health of the boss", boss.MaxLife());
    note("damage of the boss", boss.DamagePerHit());
    note("skill damage of the boss", boss.GetStat(BaseStat::SkillDamage));
    note("attacks a second of the boss", boss.AttacksPerSecond());
    note("seconds between skills of the boss", getSkillCooldown(boss, SkillType::Slam));
    frames(200);
    note("damage of a boss after some seconds nearby", boss.DamagePerHit());
    noteStats(" near the boss");
    float wait = 10;
    int used = 0;
    if (!dino->Skills.empty()) wait = cooldownWithPerks(*dino, *dino->Skills[0], 10, used);
    note("seconds to wait near the boss", wait);
    int stuns = 0;
    for (int i = 1; i <= 9; ++i) {
      resetMonsterAndRandom();
      boss.AttackSourceCounter = i;
      CmdDealDamageToCharacter(boss, *dino, {.amount = 1, .damageType = DamageType::Melee});
      stuns += dino->Stunned();
    }
    note("stuns by nine blows of the boss", stuns);
    resetMonsterAndRandom();
    const double half = boss.CurrentHp = std::floor(boss.MaxLife() / 2);
    CmdDealDamageToCharacter(boss, *dino, {.amount = 20, .damageType = DamageType::Melee});
    note("health of the boss after it hits", boss.CurrentHp - half);
    int criticals = 0;
    const auto hear = combatEvents().CharacterMeleeAttackContact.connect(
        [&](const MeleeAttack& one) { criticals += one.critted; });
    for (int i = 0; i < 9; ++i) {
      resetMonsterAndRandom();
      boss.CurrentHp = tough;
      boss.PhysicsBody->object().setPosition(dino->position() + Vector3{1, 0, 0});
      CmdSetCharacterTarget(boss, *dino);
      boss.AttackCooldownTimer = 0;
      startMeleeAttack(boss, *dino);
      frames(80);
    }
    note("critical hits in nine attacks of the boss", criticals);
    resetMonsterAndRandom();
    boss.CurrentHp = 10;
    const double life = dino->CurrentHp;
    CmdDealDamageToCharacter(*dino, boss, {.amount = 20, .fromSkill = SkillType::Slam});
    note("damage by the boss as it falls", life - dino->CurrentHp);
  }

  void measurePet() {
    auto& target = foe({2, 0, 0});
    auto& helper = foe({1, 0, 0});
    helper.IsPlayerCharacter = helper.IsSupport = helper.IsPet = true;
    int afflicted = 0;
    for (int i = 0; i < times; ++i) {
      CmdDealDamageToCharacter(helper, target, {.amount = 1, .damageType = DamageType::Ranged});
      afflicted += target.has(CharacterCondition::Freeze) || target.has(CharacterCondition::Webbed);
      Binder::BuffSystem->endBuffsForCharacter(target);
    }
    note("enemies held by the pet", double(afflicted) / times);
    frames(60);
    note("damage of the pet", helper.DamagePerHit());
    removeCharacter(target);
    removeCharacter(helper);
  }

  // Measures how far the monster is from a group of defenders that has just appeared. A perk can teleport the
  // monster there.
  void measureDistanceToNewHorde() {
    resetMonsterAndRandom();
    dino->PhysicsBody->object().setPosition({0, 0, 0});
    const Spawnpoint there{.WorldPt = {0, 0, 20}};
    combatEvents().CharacterHordeSpawned(there, false);
    frames(5);
    note("way to a group that has just come", PhysicsUtil::DistBetween(*dino, there.WorldPt));
  }

  Figures play() {
    noteStats("");
    if (!bossHasIt) {
      exchangeBlows("soldiers", "soldier_s1_01", false, DamageType::Melee, "");
      exchangeBlows("shooters", "soldier_s1_01", false, DamageType::Ranged, "");
      for (const auto& [type, whom] :
           {std::pair(CharacterType::Slime, "slimes"), std::pair(CharacterType::Nomad, "nomads"),
            std::pair(CharacterType::Hound, "hounds")}) {
        enemyType = type;
        exchangeBlows(whom, "soldier_s1_01", false, DamageType::Melee, "");
        const double paid = coins();
        for (int i = 0; i < 10; ++i)
          CmdDealDamageToCharacter(*dino, foe({2, 0, 0}), {.amount = 1e9, .fromSkill = SkillType::Slam});
        note("coins for ten " + std::string(whom), coins() - paid);
      }
      enemyType = CharacterType::UNSPECIFIED;
    }
    exchangeBlows("a boss", "boss_alarm_clock", true, DamageType::Melee, "");
    if (bossHasIt) {
      auto& boss = foe({2, 0, 0}, "boss_alarm_clock", true);
      CmdDealDamageToCharacter(
          *dino, boss, {.amount = blow, .damageType = DamageType::Magic, .fromSkill = SkillType::Leap});
      note("damage to the boss by skills", tough - boss.CurrentHp);
      removeCharacter(boss);
    }
    if (!bossHasIt) {
      measureSkills();
      measureMeleeFight();
      measureKills();
      measureHelpers();
      measurePet();
      measureHealingAndRevival();
    }
    measureBossFight();
    if (!bossHasIt) measureDistanceToNewHorde();
    return figures;
  }
};

struct Change {
  std::string what;
  double before = 0, after = 0;
  double size() const { return std::min(1., std::abs(after - before) / std::max(std::abs(before), 0.5)); }
};

// Returns the value that a perk has changed most. If several have changed by nearly the same share, returns
// the first.
Change greatest(const Figures& before, const Figures& after) {
  Change most;
  std::map<std::string, double> known(before.begin(), before.end());
  for (auto& [what, figure] : after) {
    const Change change{what, known[what], figure};
    if (change.size() > most.size() * 1.01 + 0.001) most = change;
  }
  return most;
}

// Perks that change nothing in a simulated fight. The table shows `reason` in place of their figures.
struct Unseen {
  const char* reason;
  std::vector<PerkType> perks;
};
const std::vector<Unseen>& perksWithoutEffect() {
  using enum PerkType;
  static const std::vector<Unseen> all = {
      {"wakes the monster once in each boss fight", {SecondChance}},
      {"works in the boxes of the street",
       {DungeonBoostEnrageEnemies, DungeonBoostExplosion, DungeonBoostFrost, DungeonBoostPoison,
        DungeonBoostStun}},
      {"nothing: defenders bring no experience",
       {ExpBonusSlime, ExpBonusNomad, ExpBonusSkeleton, ExpBonusHound, ExpBonusUniversal, ExpExplosion}},
      {"nothing: the server decides that alone",
       {CoinBonusPassive, CoinBonusStart, LuckItem, LuckChest, StartingFloorBonus, TokenBonusUniversal,
        CoreBonusTokens, DustBonusUniversal, ChesterChestDrop}},
      {"nothing: these upgrades cost nothing", {ItemUpgradeCostBonus, RunestoneUpgradeCostBonus}},
      {"nothing: a boss can be called as soon as the defenders have fallen", {CooldownBonusBosses}},
      {"nothing: no skill calls clones", {SkillUpgradeClone3, DamageMultiplierActiveClone}},
      {"nothing: no monster's skill moves like that",
       {SkillUpgradeSlam2, SkillUpgradeSlam4, SkillUpgradeWhirlwind4, SkillUpgradeLeap4,
        SkillUpgradeSlideFreeze, SkillUpgradeSlideSpin}},
      {"nothing: a player has one pet", {DualPets}},
      {"nothing: the perk is only a name",
       {ExtraSkillChargeClone, ExtraSkillChargeLeap, ExtraSkillChargeSlam, PostSkillUseLeapCoinExplosion,
        PetAuraBonus}}};
  return all;
}

PerkInstance perkWithBestModifier(PerkType type) {
  const float own = App::ConfigPerks::GetBestModifier(type);
  const bool shortens = App::ConfigPerks::SHARED_DATA(type).AllSkillsCooldownBonus;
  return {type, own != 0 ? own : shortens ? -0.25f : 0.25f};
}
}  // namespace

int main(int count, char** words) {
  Words(count, words, "perks   prints what each perk changes most in a fight\n").end();
  const Figures plain = Trial({}, false).play(), plainBoss = Trial({}, true).play();
  std::puts("| perk | modifier | changes | without | with |\n|---|---|---|---|---|");
  for (auto& [name, number] : namesOf(PerkType{})) {
    const auto type = PerkType(number);
    if (type == PerkType::NONE) continue;
    const PerkInstance perk = perkWithBestModifier(type);
    const bool isBosses = name.starts_with("Boss");
    const Change change = greatest(isBosses ? plainBoss : plain, Trial(perk, isBosses).play());
    const auto reason = std::ranges::find_if(
        perksWithoutEffect(), [&](auto& one) { return std::ranges::count(one.perks, type) > 0; });
    if (reason != perksWithoutEffect().end() && change.what.empty()) {
      std::printf("| %s | | %s | | |\n", std::string(name).c_str(), reason->reason);
      continue;
    }
    std::printf("| %s | %g | %s | %.4g | %.4g |\n", std::string(name).c_str(), perk.Modifier,
                change.what.c_str(), change.before, change.after);
    std::fflush(stdout);
  }
}
