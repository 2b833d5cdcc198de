#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "data/enums/characters.h"
#include "engine/motion/easing.h"
#include "engine/scene/colour.h"

// Constants of the fight. Times are in seconds. Modifiers and bonuses are added to 1: -0.9 takes away 90 %.
namespace App::ConfigGameplay {
using namespace data;

// ---- Limits and intervals of buffs and cooldowns
constexpr float BUFFS_TICK_INTERVAL = 0.5f;  // seconds between two steps of a buff's damage or healing
constexpr float BUFFS_MOVEMENT_DEBUFF_TOTAL_MODIFIER_CAP = -0.9f;
constexpr float BUFFS_ATTACKS_PER_SECOND_DEBUFF_TOTAL_MODIFIER_CAP = -0.9f;
// Meant as the shortest skill cooldown of the active monster. Has no effect in the game yet.
constexpr float HERO_SKILL_COOLDOWN_MIN = 2;

// ---- Spurts: each kill makes the monster faster for a while, and the effects of several kills add up
constexpr bool SPURTING_ENABLED = true;
constexpr float SPURTING_BUFF_DURATION_SECONDS = 3.5f;
// How many buffs with the id SPURT_BUFF_ID a monster can have at once.
constexpr int SPURTING_MAX_NUM_BUFFS = 7;
constexpr float SPURTING_BUFF_MOVEMENT_BONUS = 0.13f;
constexpr std::string_view SPURT_BUFF_ID = "HERO_SPURT_BUFF";

// ---- Length and cooldowns of the super frenzy
constexpr float SUPER_FRENZY_SKILL_COOLDOWN_MODIFIER = -0.66f;
// The super frenzy ends after about as many kills as the product of these two numbers.
constexpr int SUPER_FRENZY_RETIREMENT_BOOST_MOB_COUNT = 8, SUPER_FRENZY_RETIREMENT_BOOST_MOB_SIZE = 8;
// If true, it takes more kills until the super frenzy ends. Despite its name, this adds no boss.
constexpr bool SUPER_FRENZY_WILD_BOSS_WITH_MOB_ENABLED = true;

// ---- Recovering health on the way to a distant target
// In metres. The squad begins to recover health when the monster's target is farther away than this.
constexpr float PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD = 9;
constexpr float PASSIVE_HP_REGEN_TICK_INTERVAL = 0.2f;  // seconds between two steps of recovery
// In each step of recovery, a monster regains this share of its full health: 0.2 is 20 %.
constexpr float PASSIVE_HP_REGEN_PCT_PER_TICK = 0.2f;

// ---- How characters teleport, walk and turn
constexpr float BLINK_DISTANCE_THRESHOLD = 12;
constexpr float CHARACTER_FULLSPEED_ACCELERATION_TIMER = 0.18f;
constexpr auto CHARACTER_FULLSPEED_ACCELERATION_EASING = Easing::Function::IN_CUBIC;
// A character may attack once it has at most about 52 degrees left to turn. The value is the cosine of half
// that angle.
constexpr float ROTATION_STEERING_THRESHOLD = 0.9f;

// ---- The AI: seconds between two decisions, and when waiting characters begin to fight
constexpr float AI_UPDATE_INTERVAL = 1 / 15.f;
// A waiting character, or one on guard, begins to fight when an enemy is nearer than this, in metres.
constexpr float AGGRO_RANGE_IDLE = 100;
// A waiting character also begins to fight when an enemy that has a target is nearer than this, in metres.
// Has no effect while AGGRO_RANGE_IDLE is larger.
constexpr float AGGRO_RANGE_ALARMED = 50;

// ---- How characters appear
constexpr float SPAWN_ENTRY_START_SCALE = 0.5f, SPAWN_ENTRY_DURATION = 0.5f;

// ---- Critters: small helpers that perks summon
// summonSupportCritters() summons nothing while at least this many critters are alive.
constexpr int CRITTER_MAX_COUNT = 8;
constexpr std::string_view SUPPORT_CRITTER_CHARACTER_ID = "Critter001";
constexpr std::string_view ROOSTER_CRITTER_CHARACTER_ID = "RoosterCritter001";

// ---- Colours of the smoke around a clone: they show which runestone has changed the clone
constexpr Colour CLONE_COOLDOWN_MATERIAL_COLOR{99 / 255.f, 229 / 255.f, 1};
constexpr Colour CLONE_DECOY_MATERIAL_COLOR{157 / 255.f, 0, 1};
constexpr Colour CLONE_HEAL_MATERIAL_COLOR{113 / 255.f, 1, 68 / 255.f};

// ---- Size and perks of bosses
constexpr float BOSS_SCALE = 1.25f;
constexpr float GetCharacterScale(bool isBoss) { return isBoss ? BOSS_SCALE : 1; }
constexpr bool USE_RANDOMIZED_BOSS_PERKS = false;

// ---- Levels of pets, which only developers can raise yet
constexpr int PET_MAX_LEVEL = 5;
constexpr std::array PET_PERK_MILESTONE_LEVELS = {1, 2, 3, 4, 5};

// ---- Which defenders appear
// A defender and its weight in a random choice: with weight 10, it is chosen ten times as often as with 1.
struct SpawnWeight {
  FreeText id;
  int weight = 0;
  WORDS(id, weight)
  FIELDS(id, weight)
};
// Share of a dungeon's defenders that are of its primary type. No effect in the game yet.
constexpr float SPAWN_CHANCE_FROM_PRIMARY_MINION_POOL = 0.625f;
// Returns the defenders of this type, each with its weight for a random choice.
const std::vector<SpawnWeight>& CHARACTER_SPAWN_WEIGHTS(CharacterType);
}  // namespace App::ConfigGameplay
