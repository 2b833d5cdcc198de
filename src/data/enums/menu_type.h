#pragma once
#include "engine/fields/fields.h"

namespace data {
// The types of menus. Some can show different contents: see MenuContentType.
ENUM(MenuType, NONE, SkillMenu, TransitionMenu, PreDungeonMenu, PostDungeonMenu, RoomStartMenu,
     RoomTransitionMenu, BossFight, SpeechBubble, StackedPopupMenu, MiniPopupMenu, StackMenu,
     MessagePopupMenu, PlayerLevelUpCeremonyMenu, CharacterUnlockCeremonyMenu, ItemUnlockCeremonyMenu,
     SkillUnlockCeremonyMenu, DungeonEndMenu, RewardWheelCeremonyMenu, BattleMenu, TooltipMenu, MultiHeroMenu,
     MapMenu, SlidingInventoryMenu, FullscreenAdMenu, HeroMenu, RewardCeremonyMenu, ThinPopupMenu,
     TechPopupMenu, FacebookConnectPopupContent, PlayerProgressRestorePopupContent, LocationEndCeremonyMenu,
     TabbedPopupMenu, SlidingTaskPanel, SlidingAdventurePanel, RatePopupMenu, InfoPopupMenu,
     ThinPopupMenu2 = 38, Story, SkillTree, MonsterCollection, PetCollection, Missions,
     ServerErrorPopupContent, MonsterProfile, MonsterCraft, GameBonusPopupMenu, LimitedTimeOffer,
     CloudConflictMenu, GachaCeremony, WelcomeBack, EnableNotificationsIOS = 53, GachaCeremonyIntro,
     JoinBossHuntMenu, BossHuntMenu, BossHuntEndPopup)
}  // namespace data
