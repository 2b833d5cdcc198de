#pragma once
#include <array>
#include <string_view>

namespace App::ConfigTutorials {
constexpr int TUTORIAL_REQUIRED_MINION_KILLS_UNTIL_BOSS_SUMMON = 10;

// The type of the ids below. Their lessons no longer exist, but some rules still check whether they are
// completed.
using Ids = std::string_view;
constexpr std::array CORE_GAMEPLAY_TUTORIALS = {
    Ids("TUT000A"), Ids("TUT001A"), Ids("TUT001B"), Ids("TUT001C"), Ids("TUT001D"), Ids("TUT001E"),
    Ids("TUT001F"), Ids("TUT002A"), Ids("TUT002B"), Ids("TUT003A"), Ids("TUT003B"), Ids("TUT003C")};
constexpr std::array CORE_LOOP_TUTORIALS = {Ids("TUT004A"), Ids("TUT004B"), Ids("TUT050A"), Ids("TUT050B"),
                                            Ids("TUT050C"), Ids("TUT050D"), Ids("TUT051A"), Ids("TUT051B"),
                                            Ids("TUT051C"), Ids("TUT052A"), Ids("TUT052B"), Ids("TUT052C"),
                                            Ids("TUT052D")};
constexpr std::array SKILLS_TUTORIALS = {Ids("TUT149A"), Ids("TUT150D")};
constexpr std::array AFK_TUTORIALS = {Ids("TUT200A"), Ids("TUT200B")};
constexpr std::array ASCEND_AND_TOKENS_TUTORIALS = {Ids("TUT350A"), Ids("TUT351A"), Ids("TUT351B"),
                                                    Ids("TUT351C"), Ids("TUT359A"), Ids("TUT360A"),
                                                    Ids("TUT360B"), Ids("TUT360C")};
constexpr std::array MISSION_AND_PET_TUTORIALS = {Ids("TUT451A"), Ids("TUT451B")};

constexpr Ids CONTEXT_TUTORIAL_HERO_NAMING = "CTUT001";
constexpr Ids CONTEXT_TUTORIAL_CLONE_UNLOCKING = "CTUT002";
constexpr Ids CONTEXT_TUTORIAL_WEAPON_UPGRADING = "CTUT003";
constexpr Ids CONTEXT_TUTORIAL_BOSS_SUMMONING = "CTUT004";
constexpr Ids CONTEXT_TUTORIAL_FRENZY_POTION = "CTUT005";
constexpr Ids CONTEXT_TUTORIAL_SECOND_ASCENSION = "CTUT008";
constexpr Ids CONTEXT_TUTORIAL_PET_SKINS = "CTUT011";
constexpr Ids CONTEXT_TUTORIAL_WELCOME_GIFT = "CTUT200";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_FIRST_TIME = "CTUT600";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_IN_THE_HUNT = "CTUT601";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_TOP_HUNTER = "CTUT602";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_MILESTONES = "CTUT603";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_CARD_PACK = "CTUT604";
constexpr Ids CONTEXT_TUTORIAL_BOSS_HUNT_VETERAN = "CTUT605";
}  // namespace App::ConfigTutorials
