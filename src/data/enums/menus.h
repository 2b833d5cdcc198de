#pragma once
#include "engine/fields/fields.h"

namespace data {
// The frames that the menu system stacks.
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

// The bodies that frames show.
ENUM(MenuContentType, NONE, DungeonPopupContent, OutOfEnergyMiniPopup, OutOfMaterialsMiniPopup,
     SellConfirmationTooltip, MilestoneRewardMiniPopup, WeaponItemTooltip, NonWeaponItemTooltip,
     ResourceTooltip, LevelTooltip, DungeonTooltip, ReviveMiniPopup, CheatPopupContent,
     VendorPopupContent = 14, ShopOfferMiniPopupContent, GachaPopupContent, InfoTooltip, OptionsContent,
     RequiredClientUpdateContent, FacebookConnectPopupContent, StarterBundlePopupContent, RatePopupContent,
     ConfirmationPopupContent, TechPopupContent, PetPopupContent, MissionsPopupContent,
     VendorMiniPopupContent, ItemInfoTooltip, CrossPromotionPopupContent, CommunityInfoPopupContent,
     PetInfoPopupContent, GachaInfoPopupContent = 33, ServerErrorPopupContent, PopupContent,
     MissionInspectionPopupContent, SkillPanelReSpecPopupContent, SingleBonusPopupContent,
     BundleBonusPopupContent, FomoMiniPopupContent, PetFirstTimeLTOContent, RewardOfferContent,
     MonsterOfferContent, PrestigeConfirmationPopupContent, LanguagePopupContent, FOMOStorePopupContent = 47,
     UproarStorePopupContent, UproarOddsContent, SquadBuffsContent, GraphicsPopupContent, ExitPopupContent,
     CreditsPopupContent, ProfileConflictContent, CampaignContent, GachaConfirmationPopupContent,
     OfferwallPopupContent, EnterNamePopupContent, GachaOddsPopupContent, BossHuntContent,
     EnterNameEventExpiredPopupContent, PauseMiniPopupContent, VersionUpgradeInfoMiniPopup)

ENUM(TaskPanelItemType, None, BossChestDrop, AchievementTask = 3, IngameMessageTask, MissionCompleted,
     MissionsBigPrize, HighestFloorReached, FrenzyPotionTutorial, GameBonusDrop, BundleGameBonusDrop,
     PetAuraNotification, MonsterAction, PetFirstTimeOffer, LimitedTimeOffer, BossHuntMilestoneReward, MAX)
}  // namespace data
