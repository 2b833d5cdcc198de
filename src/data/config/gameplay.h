#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "data/enums/characters.h"
#include "engine/motion/easing.h"
#include "engine/scene/colour.h"

// The fight's own numbers. Times are in seconds, shares from 0 to 1.
namespace App::ConfigGameplay {
using namespace data;

// Buffs
constexpr float BUFFS_TICK_INTERVAL = 0.5f;  // of damage and healing over time
constexpr float BUFFS_MOVEMENT_DEBUFF_TOTAL_MODIFIER_CAP = -0.9f;
constexpr float BUFFS_ATTACKS_PER_SECOND_DEBUFF_TOTAL_MODIFIER_CAP = -0.9f;
constexpr float HERO_SKILL_COOLDOWN_MIN = 2;  // of the active monster; others have no lower bound

// Kills make faster for a moment, up to so many at once
constexpr bool SPURTING_ENABLED = true;
constexpr float SPURTING_BUFF_DURATION_SECONDS = 3.5f;
constexpr int SPURTING_MAX_NUM_BUFFS = 7;
constexpr float SPURTING_BUFF_MOVEMENT_BONUS = 0.13f;
constexpr std::string_view SPURT_BUFF_ID = "HERO_SPURT_BUFF";

// Super frenzy: cooldowns are so much shorter; the kills of so many mobs fill its bar
constexpr float SUPER_FRENZY_SKILL_COOLDOWN_MODIFIER = -0.66f;
constexpr int SUPER_FRENZY_RETIREMENT_BOOST_MOB_COUNT = 8, SUPER_FRENZY_RETIREMENT_BOOST_MOB_SIZE = 8;
constexpr bool SUPER_FRENZY_WILD_BOSS_WITH_MOB_ENABLED = true;

// Health
constexpr float PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD = 9;  // whose next target is farther away recovers …
constexpr float PASSIVE_HP_REGEN_TICK_INTERVAL = 0.2f;     // … at this pace …
constexpr float PASSIVE_HP_REGEN_PCT_PER_TICK = 0.2f;      // … by this share of all health

// Moving
constexpr float BLINK_DISTANCE_THRESHOLD = 12;
constexpr float CHARACTER_FULLSPEED_ACCELERATION_TIMER = 0.18f;
constexpr auto CHARACTER_FULLSPEED_ACCELERATION_EASING = Easing::Function::IN_CUBIC;
constexpr float ROTATION_STEERING_THRESHOLD = 0.9f;  // who looks away farther turns before it walks

// Thinking
constexpr float AI_UPDATE_INTERVAL = 1 / 15.f;
constexpr float AGGRO_RANGE_IDLE = 100;    // this near an enemy wakes whoever waits …
constexpr float AGGRO_RANGE_ALARMED = 50;  // … or this near, if it has found a target itself

// Appearing
constexpr float SPAWN_ENTRY_START_SCALE = 0.5f, SPAWN_ENTRY_DURATION = 0.5f;
constexpr int CRITTER_MAX_COUNT = 8;
constexpr std::string_view SUPPORT_CRITTER_CHARACTER_ID = "Critter001";
constexpr std::string_view ROOSTER_CRITTER_CHARACTER_ID = "RoosterCritter001";

// Clones are tinted by the runestone that changes them
constexpr Colour CLONE_COOLDOWN_MATERIAL_COLOR{99 / 255.f, 229 / 255.f, 1};
constexpr Colour CLONE_DECOY_MATERIAL_COLOR{157 / 255.f, 0, 1};
constexpr Colour CLONE_HEAL_MATERIAL_COLOR{113 / 255.f, 1, 68 / 255.f};

// Bosses
constexpr float BOSS_SCALE = 1.25f;
constexpr float GetCharacterScale(bool isBoss) { return isBoss ? BOSS_SCALE : 1; }
constexpr bool USE_RANDOMIZED_BOSS_PERKS = false;

// Pets: each level opens the next perk
constexpr int PET_MAX_LEVEL = 5;
constexpr std::array PET_PERK_MILESTONE_LEVELS = {1, 2, 3, 4, 5};

// Which defenders come, by family. One of weight 10 comes ten times as often as one of weight 1.
struct SpawnWeight {
  FreeText id;
  int weight = 0;
  WORDS(id, weight)
  FIELDS(id, weight)
};
constexpr float SPAWN_CHANCE_FROM_PRIMARY_MINION_POOL = 0.625f;  // if a district has two families
// Chinese players meet others. Who is one shows when this is first asked, and stays so.
const std::vector<SpawnWeight>& CHARACTER_SPAWN_WEIGHTS(CharacterType family);
}  // namespace App::ConfigGameplay
