#pragma once
#include "engine/fields/fields.h"

namespace data {
// The templates from which characters are created. Members with _Min or _Max in their name only mark where a
// group begins or ends.
ENUM(CharacterPrefab, UNSPECIFIED, Monsters_Min, Dino, Gorilla, Moth, Tortoise, Blob, Dragon, Alien, Plant,
     RoboDino, Yeti, Pig, Rabbit, Monsters_Max, Enemies_Min, soldier_s1_01, soldier_s1_02, soldier_s1_03,
     combat_jeep_s1_01, combat_jeep_s1_02, combat_jeep_s1_03, combat_jeep_s1_04, nuf_combat_jeep_s1_01,
     bomb_bot_s1_01, bomb_bot_s1_02, bomb_bot_s1_03, medic_s2_01, medic_s2_02, medic_s2_03,
     blade_dancer_s2_01, blade_dancer_s2_02, blade_dancer_s2_03, tank_v1_s2_01, tank_v1_s2_02, tank_v1_s2_03,
     light_tank_s2_01, light_tank_s2_02, light_tank_s2_03, howitzer_s2_01, howitzer_s2_02, howitzer_s2_03,
     helicopter_s2_01, helicopter_s2_02, helicopter_s2_03, heavy_laser_drone_s3_01, heavy_laser_drone_s3_02,
     heavy_laser_drone_s3_03, mech_v1_s3_01, mech_v1_s3_02, mech_v1_s3_03, tank_v2_s3_01, tank_v2_s3_02,
     tank_v2_s3_03, reinforcement_vehicle_s3_01, reinforcement_vehicle_s3_02, reinforcement_vehicle_s3_03,
     support_tank_s4_01, support_tank_s4_02, support_tank_s4_03, mech_v2_s4_01, mech_v2_s4_02, mech_v2_s4_03,
     mech_v3_s5_01, mech_v3_s5_02, mech_v3_s5_03, Enemies_Max, Bosses_Min, boss_mech_v1_s3_01,
     boss_mech_v2_s4_01, boss_mech_v3_s5_01, Bosses_Max, Pets_Min, Comet, Pets_Max, ChampionClone, Critter,
     Skeleton, PetDragon1, PetDragon2)

enum class CharacterKind { Other, Monster, Defender, Boss, Pet };
CharacterKind kindOf(CharacterPrefab);

// Returns the member that has this id as its name, in capital or small letters; UNSPECIFIED if there is none.
CharacterPrefab prefabOf(std::string_view characterId);
}  // namespace data
