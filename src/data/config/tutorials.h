#pragma once
#include <array>
#include <string_view>

namespace App::ConfigTutorials {
constexpr std::string_view TUTORIAL_DUNGEON_ID = "T1";
constexpr int TUTORIAL_REQUIRED_MINION_KILLS_UNTIL_BOSS_SUMMON = 10;
constexpr std::string_view FIXED_TUTORIAL_CLOAK_ITEM_ID =
    "Cloak003";  // the cloak that a lesson's chest contains

// ---- Nothing uses these values yet
constexpr float TUTORIAL_PREPARATION_TO_ACTION_DELAY = 1;                                     // seconds
constexpr float CUTSCENE_BORDER_OPEN_DURATION = 0.4f, CUTSCENE_BORDER_CLOSE_DURATION = 0.4f;  // seconds
// Factors for health and damage per hit (DPH) in the tutorial's dungeon
constexpr float TUTORIAL_BOSS_LIFE_MULTIPLIER = 0.5f, TUTORIAL_BOSS_DPH_MULTIPLIER = 0.64f;
constexpr float TUTORIAL_MINION_LIFE_MULTIPLIER = 0.15f, TUTORIAL_MINION_DPH_MULTIPLIER = 0.15f;

// The type of the ids below. Their lessons no longer exist, but some rules still check whether they are
// completed.
using Id = std::string_view;
constexpr std::array CORE_GAMEPLAY_TUTORIALS = {Id("TUT000A"), Id("TUT001A"), Id("TUT001B"), Id("TUT001C"),
                                                Id("TUT001D"), Id("TUT001E"), Id("TUT001F"), Id("TUT002A"),
                                                Id("TUT002B"), Id("TUT003A"), Id("TUT003B"), Id("TUT003C")};
constexpr std::array CORE_LOOP_TUTORIALS = {
    Id("TUT004A"), Id("TUT004B"), Id("TUT050A"), Id("TUT050B"), Id("TUT050C"), Id("TUT050D"), Id("TUT051A"),
    Id("TUT051B"), Id("TUT051C"), Id("TUT052A"), Id("TUT052B"), Id("TUT052C"), Id("TUT052D")};
constexpr std::array SKILLS_TUTORIALS = {Id("TUT149A"), Id("TUT150D")};
constexpr std::array AFK_TUTORIALS = {Id("TUT200A"), Id("TUT200B")};
constexpr std::array ASCEND_AND_TOKENS_TUTORIALS = {Id("TUT350A"), Id("TUT351A"), Id("TUT351B"),
                                                    Id("TUT351C"), Id("TUT359A"), Id("TUT360A"),
                                                    Id("TUT360B"), Id("TUT360C")};
constexpr std::array MISSION_AND_PET_TUTORIALS = {Id("TUT451A"), Id("TUT451B")};

constexpr Id CONTEXT_TUTORIAL_HERO_NAMING = "CTUT001";
constexpr Id CONTEXT_TUTORIAL_CLONE_UNLOCKING = "CTUT002";
constexpr Id CONTEXT_TUTORIAL_WEAPON_UPGRADING = "CTUT003";
constexpr Id CONTEXT_TUTORIAL_BOSS_SUMMONING = "CTUT004";
constexpr Id CONTEXT_TUTORIAL_FRENZY_POTION = "CTUT005";
constexpr Id CONTEXT_TUTORIAL_SECOND_ASCENSION = "CTUT008";
constexpr Id CONTEXT_TUTORIAL_PET_SKINS = "CTUT011";
constexpr Id CONTEXT_TUTORIAL_WELCOME_GIFT = "CTUT200";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_FIRST_TIME = "CTUT600";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_IN_THE_HUNT = "CTUT601";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_TOP_HUNTER = "CTUT602";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_MILESTONES = "CTUT603";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_CARD_PACK = "CTUT604";
constexpr Id CONTEXT_TUTORIAL_BOSS_HUNT_VETERAN = "CTUT605";
}  // namespace App::ConfigTutorials
