#pragma once
#include "engine/fields/fields.h"

namespace data {
// The contents of menus. A MenuType is the frame around them.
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
}  // namespace data
