#include <gtest/gtest.h>

#include "core/numbers/hash.h"
#include "data/characters/prefabs.h"
#include "data/config/audio.h"
#include "data/config/camera.h"
#include "data/config/dungeon_modifiers.h"
#include "data/config/dungeons.h"
#include "data/config/gameplay.h"
#include "data/config/object_pools.h"
#include "data/config/perks.h"
#include "data/config/runestones.h"
#include "data/config/skills.h"
#include "data/config/ui.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/audio_category_type.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/effect_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "data/looks/assets.h"
#include "data/looks/sounds.h"
#include "data/tables/find.h"
#include "engine/content/resources.h"
#include "engine/sound/clip.h"

using namespace App;
using namespace data;

TEST(ConfigTest, PerksAreRolledWithinTheirRange) {
  const std::pair<PerkType, float> best[] = {{PerkType::AtkBonusSpeed, 0.3f},
                                             {PerkType::SkillUpgradeWhirlwind1, 38.f},
                                             {PerkType::SkillUpgradeOmnislash2, -0.75f},
                                             {PerkType::AuraIce, -0.333f},
                                             {PerkType::CoinBonusPassive, 0.f}};
  for (auto [perk, modifier] : best) EXPECT_EQ(ConfigPerks::GetBestModifier(perk), modifier) << nameOf(perk);
  for (int i = 0; i < 50; ++i) {
    const float rolled = ConfigPerks::rollModifier(PerkType::AtkBonusCritChance);
    EXPECT_GE(rolled, 0.02f);
    EXPECT_LE(rolled, 0.05f);
  }
  EXPECT_EQ(ConfigPerks::PERK_BOUND_CHARACTERID(PerkType::SummonAtkHealBat), "CRITTERBAT");
  EXPECT_EQ(ConfigPerks::PERK_BOUND_CHARACTERID(PerkType::Berserk), "");
}

TEST(ConfigTest, ItemsTakePerksOfTheirPool) {
  using namespace ConfigPerks;
  EXPECT_TRUE(ItemTypeSupportsPerk(ItemType::Cloak, PerkType::PostSkillUseArmor));
  EXPECT_FALSE(ItemTypeSupportsPerk(ItemType::Weapon, PerkType::LifeBonus));

  std::set<PerkType> taken;
  const auto isNew = [&](const SharedData& perk) { return !taken.contains(perk.m_id); };
  for (int i = 0; i < 7; ++i) taken.insert(rollNewRandomItemPerk(ItemType::Weapon, isNew));
  EXPECT_EQ(taken.size(), 7u);
  EXPECT_EQ(rollNewRandomItemPerk(ItemType::Weapon, isNew), PerkType::AtkBonusSpeed);
}

TEST(ConfigTest, BossesKeepTheirPerkUntilThePrestige) {
  using namespace ConfigPerks;
  EXPECT_EQ(stableHash(""), 371857150);
  EXPECT_EQ(stableHash("abc"), 1099313834);
  EXPECT_EQ(GetBossPerkType(PerkType::BossDodge, AiBehaviourType::BossCaster, "abc", 3), PerkType::BossDodge);
  // The hash of "abc" modulo 5, the number of perks in the pool, chooses the perk.
  EXPECT_EQ(bossPerkAfterPrestiges(AiBehaviourType::BossCaster, "abc", 0), PerkType::BossStun);
  EXPECT_EQ(bossPerkAfterPrestiges(AiBehaviourType::BossCaster, "abc", 1), PerkType::BossResistWeaponDamage);
}

TEST(ConfigTest, RunestonesAndPerksAreLinkedBothWays) {
  const auto* stone = ConfigRunestones::GetRunestoneData("Runestone022");
  ASSERT_TRUE(stone);
  EXPECT_EQ(stone->LinkedToSkill, SkillType::Slam);
  EXPECT_EQ(ConfigRunestones::GetRunestoneData("runestone022"), nullptr);
  std::string ids;
  for (auto* one : ConfigRunestones::GetRunestonesForSkillType(SkillType::Clone)) ids += one->Id.substr(9);
  EXPECT_EQ(ids, "008007009021");
  EXPECT_TRUE(ConfigRunestones::GetRunestonesForSkillType(SkillType::Frenzy).empty());
  EXPECT_EQ(ConfigRunestones::GetRunestoneOrderNumberForSkillType("Runestone022", SkillType::Slam), 1);
  EXPECT_EQ(ConfigRunestones::GetRunestoneOrderNumberForSkillType("Runestone022", SkillType::Leap), -1);
  EXPECT_EQ(ConfigRunestones::GetRandomRunestoneOfRarity(4), nullptr);
  EXPECT_EQ(ConfigRunestones::GetRandomRunestoneOfRarity(1)->Rarity, 1);

  std::set<PerkType> perks;
  for (auto& one : ConfigRunestones::RUNESTONES()) {
    perks.insert(one.Perk);
    EXPECT_EQ(ConfigPerks::SHARED_DATA(one.Perk).LinkedToRunestone, one.Id);
    EXPECT_EQ(ConfigPerks::SHARED_DATA(one.Perk).LinkedToSkill, one.LinkedToSkill);
  }
  EXPECT_EQ(perks.size(), 24u);
}

TEST(ConfigTest, SkillsAreSortedByRank) {
  std::string ranks;
  for (const SkillType skill : ConfigSkills::ACTIVE_HERO_SKILLS)
    ranks += std::to_string(ConfigSkills::SHARED_DATA(skill).UnlockRank) + " ";
  EXPECT_EQ(ranks, "1 1 2 10 18 27 ");
  EXPECT_EQ(ConfigSkills::SHARED_DATA(SkillType::Omnislash).BossCooldown, 6);
  EXPECT_EQ(ConfigSkills::SHARED_DATA(SkillType::Dash).BuildupTime, 0.5f);
  EXPECT_EQ(ConfigSkills::Implosion.LeapTargetHeight, 1);
}

TEST(DungeonIds, RepeatAfterTheLastOne) {
  using namespace ConfigDungeons;
  const std::tuple<DungeonThemeType, int, const char*> floors[] = {{{}, -3, "1"},
                                                                   {{}, 0, "1"},
                                                                   {{}, 89, "89"},
                                                                   {{}, 90, "1"},
                                                                   {{}, 91, "1"},
                                                                   {{}, 92, "2"},
                                                                   {{}, 180, "1"},
                                                                   {DungeonThemeType::Theme002, 30, "30"},
                                                                   {DungeonThemeType::Theme002, 31, "31"},
                                                                   {DungeonThemeType::Egypt, 30, "90"}};
  for (auto [theme, floor, id] : floors)
    EXPECT_EQ(GetDungeonGroup(theme).getDungeonIdForFloor(floor), id) << nameOf(theme) << floor;
  const auto only = [](const char* id) { return [id](const std::string& dungeon) { return dungeon == id; }; };
  EXPECT_EQ(ADVENTURE_DUNGEON_GROUP.getNextFloorWithBoss(5, only("5")), 5);
  EXPECT_EQ(ADVENTURE_DUNGEON_GROUP.getNextFloorWithBoss(6, only("5")), 95);
  EXPECT_EQ(ADVENTURE_DUNGEON_GROUP.getNextFloorWithBoss(6, only("T1")), std::nullopt);
}

TEST(DungeonBoxes, BecomeMoreOnHigherFloors) {
  using ConfigDungeonBoosts::GetBoxSpawnCountForFloor;
  const std::tuple<bool, int, int, int> floors[] = {{false, 9, 10, 0},  {false, 10, 10, 1},
                                                    {false, 15, 10, 5}, {false, 25, 10, 10},
                                                    {false, 15, 0, 1},  {true, 1, 10, 10}};
  for (auto [hasRetired, floor, places, boxes] : floors)
    EXPECT_EQ(GetBoxSpawnCountForFloor(hasRetired, floor, places), boxes) << floor;
}

TEST(ConfigTest, DungeonRulesetsGiveAStartingItem) {
  using namespace ConfigDungeonModifiers;
  for (auto& [name, number] : namesOf(DungeonModifierType{})) {
    const auto type = DungeonModifierType(number);
    if (number) EXPECT_EQ(MODIFIERS(type).m_id, type) << name;
    EXPECT_EQ(IsItemModifier(type), name.starts_with("StartingItem")) << name;
  }
  ASSERT_TRUE(GetRulesetForId("Ruleset016"));
  EXPECT_EQ(GetRulesetForId("Ruleset016")->DungeonModifiers.front(),
            DungeonModifierType::StartingItemJoyfulCloak);
  EXPECT_EQ(GetRulesetForId("3"), GetRulesetForId("Ruleset003"));
  for (auto* id : {"ruleset016", "", "NONE", "Ruleset017", "0", "17"})
    EXPECT_FALSE(GetRulesetForId(id)) << id;
  EXPECT_EQ(GetItemForRulesetId("Ruleset004"), "Cloak011");
  EXPECT_EQ(GetItemForRulesetId("Ruleset017"), "");
}

TEST(ConfigTest, DefendersHaveSpawnWeights) {
  std::map<std::string, int> weights;
  for (auto& [id, weight] : ConfigGameplay::CHARACTER_SPAWN_WEIGHTS(CharacterType::Skeleton))
    weights[id] = weight;
  EXPECT_EQ(weights.size(), 8u);
  EXPECT_EQ(weights["Skeleton008"], 6);
}

TEST(ConfigTest, SoundNamesLeadToRecordingsAndCategories) {
  const auto clipsOf = [](std::string_view name) { return recordingsOf(soundNamed(name)).clips; };
  using Clips = std::vector<SoundName>;
  EXPECT_EQ(soundNamed("SfxUi_Popup"), AudioSourceType::SfxUi_Popup);
  EXPECT_EQ(soundNamed("SfxGameplay_DinoStep"), soundNamed("SfxGameplay_DinoStep"));
  EXPECT_EQ(nameOfSound(soundNamed("SfxGameplay_DinoStep")), "SfxGameplay_DinoStep");
  // A number at the end of a sound's name chooses one recording. Without a number, all recordings play in
  // turn.
  const size_t takes = clipsOf("SfxGameplay_BuildingHitSmall").size();
  const std::string afterLast = "SfxGameplay_BuildingHitSmall" + std::to_string(takes + 1);
  EXPECT_EQ(clipsOf(afterLast).size(), 1u);
  EXPECT_EQ(clipsOf(afterLast), clipsOf("SfxGameplay_BuildingHitSmall1"));
  EXPECT_EQ(clipsOf("SfxUi_RoboDinoVox").front(), "robodino_roars_1");
  EXPECT_EQ(clipsOf("SfxUi_ButtonTab"), (Clips{"tab_1", "tab_2", "tab_3"}));
  EXPECT_EQ(clipsOf("SfxGameplay_NobodyCheer"), Clips()) << "a sound without a recording must have no clips";
  EXPECT_TRUE(recordingsOf(AudioSourceType::Music_Boss).loops);

  using enum AudioCategoryType;
  const std::pair<std::string_view, AudioCategoryType> categories[] = {
      {"", UNSPECIFIED},           {"Music_Boss", Music},  {"SfxBerserk_Music_Main_Loop", Music},
      {"Music_JingleBoss", SfxUi}, {"SfxUi_Popup", SfxUi}, {"SfxGameplay_DinoHit", SfxGameplay},
      {"Atmos_Event", Ambience}};
  for (auto [name, category] : categories)
    EXPECT_EQ(ConfigAudio::AudioCategory(soundNamed(name)), category) << name;
}

TEST(ConfigTest, EffectsAndCharactersHaveALook) {
  for (auto& [name, number] : namesOf(EffectType{}))
    if (number) EXPECT_FALSE(lookOf(EffectType(number)).effect.empty()) << name;
  EXPECT_EQ(lookOf(EffectType::Projectile_Splinters2_Hit).effect, "wood_breaks");
  EXPECT_EQ(lookOf(EffectType::JeepBullet_VFX).size, 1.2f);
  ASSERT_TRUE(lookOf(CharacterPrefab::Comet));
  EXPECT_EQ(lookOf(CharacterPrefab::Comet)->model, "Models/Pets/comet");
  EXPECT_EQ(lookOf(CharacterPrefab::Monsters_Min), nullptr);
}

TEST(SoundGroups, HaveASoundForEachRecording) {
  const auto sounds = ConfigAudio::SFX_AUDIO_GROUP(AudioGroupType::SfxGameplay_Soldier_Death);
  EXPECT_GT(sounds.size(), 1u);
  EXPECT_NE(recordingsOf(sounds[0]).clips, recordingsOf(sounds[1]).clips);
  EXPECT_TRUE(ConfigAudio::SFX_AUDIO_GROUP(AudioGroupType::SfxGrpUi_BookOpen).empty());

  // Whether a sound belongs to the group of coin sounds. A number at the end of its name must not matter.
  const auto isCoin = [](std::string_view name) {
    return ConfigAudio::isInAudioGroup(soundNamed(name), AudioGroupType::SfxGrpUi_ResourceCoin);
  };
  EXPECT_TRUE(isCoin("SfxUi_ResourceCoin"));
  EXPECT_TRUE(isCoin("SfxUi_ResourceCoin07"));
  EXPECT_FALSE(isCoin("SfxGameplay_ResourceCoin07"));
  EXPECT_FALSE(recordingsOf(soundNamed("SfxGameplay_RoboDeath")).clips.empty());
}

TEST(ConfigTest, FrequentlyUsedObjectsStayInMemory) {
  using namespace ConfigObjectPools;
  EXPECT_TRUE(isKeptInMemory(CharacterPrefab::Rabbit));
  EXPECT_TRUE(isKeptInMemory(CharacterPrefab::Comet));
  EXPECT_FALSE(isKeptInMemory(CharacterPrefab::soldier_s1_01));
  EXPECT_FALSE(canPlayAsSfx(AudioSourceType::Music_Boss));
  EXPECT_TRUE(canPlayAsSfx(AudioSourceType::SfxUi_Popup));
  EXPECT_EQ(PERSISTENT_PARTICLE_EFFECTS(EffectType::PetBullet_VFX), 6);
  EXPECT_EQ(PERSISTENT_PARTICLE_EFFECTS(EffectType::Stun), 0);
}

TEST(ConfigTest, RewardsAndBuffsChooseTheirCeremonyAndEffect) {
  using namespace ConfigUi;
  EXPECT_EQ(GetCeremonyEntryForReward(RewardType::Prestiged), CeremonyEntries::SHOP_PURCHASE);
  EXPECT_EQ(GetCeremonyEntryForChest(ChestType::Boss), CeremonyEntries::BOSS_VICTORY);
  EXPECT_EQ(GetCeremonyEntryForChest(ChestType::Basic001), CeremonyEntries::ITEM_UNLOCK);
  for (auto& [name, number] : namesOf(CeremonyEntries{}))
    EXPECT_FALSE(ceremonyEntry(CeremonyEntries(number)).Title.empty()) << name;
  EXPECT_EQ(CHARACTER_TYPE_NAME(CharacterType::Shroom), "CHARACTER_TYPE_SHROOM");
  EXPECT_EQ(CHARACTER_TYPE_NAME(CharacterType::Horus), "");
  EXPECT_EQ(pictures().RARITY_POPUP_TITLE_SPRITES.size(), 5u);

  const std::pair<BuffOrigin, EffectType> buffs[] = {
      {{.boost = BoostType::Speed, .freezes = true}, EffectType::Boost_Speed},
      {{.perk = PerkType::MultikillShield}, EffectType::Boost_Shield},
      {{.perk = PerkType::AtkProcStun, .freezes = true}, EffectType::Debuff_Ice},
      {{.webs = true}, EffectType::Webbed},
      {{.boost = BoostType::Speed, .isSilenced = true}, EffectType::NONE},
      {{}, EffectType::NONE}};
  for (auto& [buff, effect] : buffs) EXPECT_EQ(GetEffectTypeForBuff(buff), effect) << nameOf(effect);
}
