#pragma once
#include <array>
#include <string_view>

namespace PlayerView {
// The ids of badges. Never change an id: devices store the state of a badge under the `stableHash` of its id.
namespace BadgeIDs {
constexpr std::string_view HUD_STORE_BADGE_ID = "HUD/Portal", HUD_SQUAD_BUFFS_BADGE_ID = "HUD/SquadBuffs",
                           HUD_PETS_BADGE_ID = "HUD/Pets", HUD_MONSTERS_BADGE_ID = "HUD/Monsters",
                           HUD_MISSIONS_BADGE_ID = "HUD/Missions", HUD_INBOX_BADGE_ID = "HUD/Inbox",
                           HUD_ROAD_BADGE_ID = "HUD/Road", HUD_PRESTIGE_BADGE_ID = "HUD/Prestige",
                           HUD_EVENT_NEW_ID = "HUD/Events";
constexpr std::string_view PORTAL_TAB_STORE_BADGE_ID = "Portal/Tab/Store",
                           PORTAL_TAB_GACHA_BADGE_ID = "Portal/Tab/Gacha",
                           PORTAL_CACHE_BADGE_ID = "Portal/Cache",
                           PORTAL_FREE_GIFT_BADGE_ID = "Portal/Tab/Free Gift",
                           PORTAL_FOMO_BADGE_ID = "Portal/Tab/FOMO",
                           PORTAL_BOSSHUNT_BADGE_ID = "Portal/Tab/Uproar";
constexpr std::string_view SQUAD_BUFFS_TAB_ATTACK_BADGE_ID = "SquadBuffs/Tab/Attack",
                           SQUAD_BUFFS_TAB_SKILL_BADGE_ID = "SquadBuffs/Tab/Skill",
                           SQUAD_BUFFS_TAB_HEALTH_BADGE_ID = "SquadBuffs/Tab/Health",
                           PRESTIGE_BOOSTS_TAB_BADGE_ID = "Prestige/Tab/Boosts",
                           TAB_EVENT_NEW_ID = "BossHunt/NewEvent/Tab";
// The badges of the tabs that sell squad stats, in the order of data::squadStats.
constexpr std::array SQUAD_STAT_BADGE_IDS{SQUAD_BUFFS_TAB_ATTACK_BADGE_ID, SQUAD_BUFFS_TAB_SKILL_BADGE_ID,
                                          SQUAD_BUFFS_TAB_HEALTH_BADGE_ID};
// {0} is the id of the letter or monster with the badge. Nothing uses these constants yet.
constexpr std::string_view INBOX_MESSAGE_BADGE_ID_FORMAT = "Inbox/Message_{0}",
                           MONSTER_PORTRAIT_BADGE_ID_FORMAT = "Monster/{0}/Portrait";
// {0} is a monster's id, and {1} the index of its skill. In the second constant, {2} is the index of a node
// in the skill's tree.
constexpr std::string_view MONSTER_SKILL_BADGE_ID_FORMAT = "Monster/{0}/Skill_{1}/Skill",
                           MONSTER_SKILL_TREE_BADGE_ID_FORMAT = "Monster/{0}/Skill_{1}/TreeTier_{2}";
}  // namespace BadgeIDs
}  // namespace PlayerView
