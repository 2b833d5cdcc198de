#pragma once
#include <array>
#include <cstdint>

#include "data/enums/chest_type.h"
#include "data/enums/rewards.h"

// Numbers of the game's rules that are in no table of the content. Many are 0 on purpose: that switches
// something off.
namespace App::ConfigMeta {
using namespace data;

// ---- Exponents and factors of the curves in progression.h, and the highest level of runestones
constexpr double PROGRESS_VALUE_EXPONENT = 0;
constexpr double PROGRESS_COST_EXPONENT = 0;
constexpr double LEVEL_TO_FLOOR_MULTIPLIER = 0;
constexpr double MINION_HEALTH_MULTIPLIER = 0, MINION_DAMAGE_MULTIPLIER = 0;
constexpr double BOSS_HEALTH_MULTIPLIER = 0, BOSS_DAMAGE_MULTIPLIER = 0;
constexpr double WILD_BOSS_HEALTH_MULTIPLIER = 0, WILD_BOSS_DAMAGE_MULTIPLIER = 0;
constexpr double ITEM_DAMAGE_MULTIPLIER = 0, ITEM_HEALTH_MULTIPLIER = 0, ITEM_SKILLDAMAGE_MULTIPLIER = 0;
constexpr double ITEM_BASECOST_MULTIPLIER = 0;
constexpr int RUNESTONE_MAX_LEVEL = 10;

// ---- How many coins the player gets
// Factor for the coins of the timed boost Midas and of sold items. Players can neither start Midas nor sell
// items yet.
constexpr double COIN_GAIN_CONTROLLER = 0;
constexpr double BOSS_COINDROP_MULTIPLIER = 0;
constexpr double BOSS_COINDROP_MULTIPLIER_BOSSTRAIN = 0;
constexpr int MULTIKILL_REWARD_MIN_KILL_COUNT = 3;
// If a bundle of coins is meant to pay for upgrades, it contains at least this many coins per upgrade.
constexpr double COIN_BUNDLE_MINIMUM_BASE_VALUE = 150;
// For reaching a new highest district, the player would get the coins for this many upgrades. Not in the game
// yet.
constexpr double HIGHEST_FLOOR_COINS_MULTIPLIER = 4;
// Each mystery chest with coins pays for fewer upgrades than the one before: this number is subtracted each
// time, despite its name. The game does not give such chests yet.
constexpr double DIMINISHINGCOINS_MULTIPLIER = 0.5;
// A mystery chest with coins pays for at least this many upgrades. Nothing in the game gives such a chest
// yet.
constexpr double MYSTERYCHEST_COINBUNDLE_MINIMUM = 1.5;
constexpr float DUNGEON_BOOST_EMPTY_BOX_COIN_GAIN_CONTROLLER = 0.25f;

// ---- Rarity and rank of new items, and the price of new perks
constexpr int ITEM_HIGHEST_RARITY = 3;  // legendary, as in ItemData::m_rarityGroup
// By the item's rarity: the first district where a boss can drop the item. The game does not use this yet.
constexpr std::array ITEM_RARITY_BOSS_DROP_MIN_FLOOR = {0, 0, 10, 30};
constexpr std::array ITEM_RARITY_BOSS_DROP_MAX_FLOOR = {INT32_MAX, INT32_MAX, INT32_MAX, INT32_MAX};
// By the item's rarity: the district that a super frenzy must reach to give the item. Players cannot start a
// super frenzy yet.
constexpr std::array ITEM_RARITY_RETIREMENT_BOOST_DROP_MIN_FLOOR = {0, 0, 5, 20};
constexpr std::array ITEM_RARITY_RETIREMENT_BOOST_DROP_MAX_FLOOR = {INT32_MAX, INT32_MAX, INT32_MAX,
                                                                    INT32_MAX};
// The random part of a new item's rank is from -3 to 3: both limits are one less than these numbers.
constexpr int ITEM_START_RANK_OFFSET_MIN = -2, ITEM_START_RANK_OFFSET_MAX = 4;
// By the item's rarity: the price in gems to replace all its perks for the first time. Players cannot do so
// yet.
constexpr std::array<double, 4> REROLL_PRICE_BASE_PER_RARITY = {5, 10, 20, 40};
constexpr std::array<double, 4> REROLL_PRICE_INCREMENT_PER_RARITY = {5, 5, 10, 20};

// ---- Kinds, contents and limits of chests
// A chest gives an item of a type that the player's last 2 items do not have. The game does not run this code
// yet.
constexpr int ITEM_TYPE_ROLL_HISTORY = 2;
constexpr std::array ACTIVE_ITEM_TYPES = {ItemType::Weapon, ItemType::Armor, ItemType::Cloak};
// How many chests with gems a player can get in a day; 0: none. The game does not use this limit yet.
constexpr double DAILY_DIAMOND_LIMIT = 0;

constexpr int SPECIAL_CHEST_DROP_MIN_FLOOR = 0;
constexpr std::array MYSTERY_CHESTS = {ChestType::MysteryStandard, ChestType::MysterySpecialOffer};
constexpr std::array RETIREMENT_CHESTS = {ChestType::RetirementTrigger, ChestType::RewardBoxCommon,
                                          ChestType::RewardBoxRare,     ChestType::RewardBoxEpic,
                                          ChestType::RewardBoxMulti,    ChestType::PetBoxSmall};
constexpr std::array BOSS_CHESTS_BASIC = {ChestType::Basic001, ChestType::Basic002, ChestType::Basic003};
constexpr std::array BOSS_CHESTS_SPECIAL = {
    ChestType::Special003, ChestType::Special002, ChestType::Special007, ChestType::Special001,
    ChestType::Special004, ChestType::Special008, ChestType::Special005, ChestType::Special009,
    ChestType::Special006, ChestType::Special010};
constexpr std::array BOSS_CHESTS_EVENT = {ChestType::EventHalloween, ChestType::EventChristmas,
                                          ChestType::EventPulsewick};

// ---- Prestige
constexpr int RETIREMENT_MIN_FLOOR = 0;
constexpr double RETIREMENT_REWARD_BASE = 0, RETIREMENT_REWARD_INCREMENT = 0;

// ---- Potions and reward boxes that bosses drop
// The first boss from this district on is sure to drop a frenzy potion. Nothing in the game uses this yet.
constexpr int FRENZY_BONUS_POTION_FIRST_FLOOR = 59;
// Every 60 districts, the next boss is sure to drop a frenzy potion. Nothing in the game uses this yet.
constexpr int FRENZY_BONUS_POTION_EVERY_X_FLOOR = 60;
// The first boss in this district or later is sure to drop a reward box, then one boss about every 60
// districts. Not in the game yet.
constexpr int REWARD_BOX_BONUS_FIRST_FLOOR = 29, REWARD_BOX_BONUS_EVERY_X_FLOOR = 60;

// ---- Two kinds of frenzy that players cannot start yet
// These values have no effect in the game yet: BerserkSystem runs the frenzy that players know.
constexpr float FRENZY_TIMER_MAX_SECONDS = 60;
constexpr float FRENZY_TIMER_ADD_SECONDS_PER_MINION_KILL = 0.15f;
constexpr float FRENZY_TIMER_ADD_SECONDS_PER_MULTIKILL = 0.5f;
// A modifier of 0.75 raises the stat by 75 %.
constexpr float FRENZY_HERO_BUFF_ATK_SPEED_MODIFIER = 0.75f;
constexpr float FRENZY_HERO_BUFF_DPH_MODIFIER = 1;
constexpr float FRENZY_HERO_BUFF_LIFE_MODIFIER = 1;
constexpr float FRENZY_HERO_BUFF_SKILLDMG_MODIFIER = 1;
constexpr float SUPER_FRENZY_BUFF_ATK_SPEED_MODIFIER = 1;
constexpr float SUPER_FRENZY_BUFF_DAMAGE_PER_HIT_MODIFIER = 0.5f;
constexpr float SUPER_FRENZY_BUFF_SKILL_DAMAGE_MODIFIER = 0.75f;

// ---- Vendors, and measuring damage and coins
constexpr int VENDOR_AND_SHOP_UNLOCK_FLOOR = 0;
constexpr int VENDOR_INVENTORY_SIZE = 0;
constexpr int VENDOR_REFRESH_INTERVAL_SECONDS = 0;
constexpr int BH_VENDOR_REFRESH_INTERVAL_SECONDS = 3600;
constexpr int PET_VENDOR_REFRESH_INTERVAL_SECONDS = 86400;
constexpr bool PET_VENDOR_SERVER_TIME_ENABLED = true;
constexpr bool ELITE_BOSSES_ENABLED = true;
constexpr bool COMBAT_STATS_ENABLED = true;  // whether damage and coins per second are measured
constexpr std::array VENDOR_SLOT_PRICES = {0, 0, 0}, VENDOR_PET_SLOT_PRICES = {0, 0, 0};
constexpr std::array VENDOR_SLOT_NUM_ALLOWED_PURCHASES = {1, 10, 10};
constexpr std::array VENDOR_PET_SLOT_NUM_ALLOWED_PURCHASES = {1, 1, 1};

// ---- Limits for potions and boss tickets
// Chests contain no frenzy potions while the player has this many. The game does not use this yet.
constexpr int THRESHHOLD_DONTOFFER_FRENZY = 15;
constexpr int THRESHHOLD_DONTOFFER_REVIVEPOTION = 15;
constexpr int THRESHHOLD_DONTOFFER_BOSSTICKET = 15;

// ---- Purchases with gems during a run, boss tickets, and offline earnings
constexpr int REVIVE_PRICE_BASE = 25, REVIVE_PRICE_INCREMENT = 25;
constexpr int CONSUMABLE_PURCHASE_FRENZY_POTION_DIAMOND_COST = 10;
constexpr int CONSUMABLE_PURCHASE_BOSS_TICKET_DIAMOND_COST = 10;
constexpr bool BOSS_POTIONS_ENABLED = true;
constexpr int BOSS_POTION_NUM_BOSSES = 3;

// If the player returns to the app within this time, the game does not fetch his offline earnings.
constexpr int64_t PASSIVE_COIN_GAIN_CEREMONY_COOLDOWN_SECONDS = 60;

// ---- Reminder of unused items (times in seconds), offer of the starter bundle, gems for achievements
constexpr bool ITEM_REMINDER_FRENZY_ENABLED = true, ITEM_REMINDER_BOSSTICKET_ENABLED = true;
constexpr bool ITEM_REMINDER_CHECK_FRENZY_FIRST = true;
constexpr int ITEM_REMINDER_MIN_ASCENSION_COUNT = 2;
constexpr int ITEM_REMINDER_FRENZY_THRESHOLD = 0;
constexpr int ITEM_REMINDER_BOSSTICKET_THRESHOLD = 0;
constexpr int64_t ITEM_REMINDER_ACTIVATION_DELAY = 2;
constexpr int64_t ITEM_REMINDER_DURATION = 20;
constexpr bool STARTER_BUNDLE_SELLING_ENABLED = true;
constexpr int STARTER_BUNDLE_TASKPANEL_OFFER_FLOOR = 15;

// ---- How many completed missions the first big prize requires, and each further one
constexpr int NUM_COMPLETED_MISSIONS_REQUIRED_FOR_BIG_PRIZE_FTUE = 3;
constexpr int NUM_COMPLETED_MISSIONS_REQUIRED_FOR_BIG_PRIZE = 10;

constexpr std::array<double, 3> ACHIEVEMENT_TIER_DIAMOND_REWARDS = {10, 25, 75};
}  // namespace App::ConfigMeta
