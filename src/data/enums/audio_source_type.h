#pragma once
#include "engine/fields/fields.h"

namespace data {
// The sounds that have a constant in the code. Other sounds are found by their names: see soundNamed() in
// data/looks/sounds.h.
ENUM(AudioSourceType, UNSPECIFIED, Music_Boss, Music_Climax, Music_Gameplay, Atmos_Event, Music_JingleVictory,
     Music_JingleBoss, SfxUi_BannerAnnounceFloor, SfxUI_BannerAnnounceFloorClose, SfxUi_BannerAnnounceBoss,
     SfxUi_RewardSlam, SfxUi_SkillTreeSkillSelect, SfxUi_SkillTreeSkillUpgraded, SfxUi_AchievementClaim,
     SfxUi_PetLevelup, SfxUi_SquadPerkBought, SfxUi_MonsterLevelUp, SfxUi_PrestigeBoostBought,
     SfxUi_PrestigeSequence, SfxUi_Popup, SfxUi_PopupTutorial, SfxUi_NotificationGreat, SfxUi_ButtonTab,
     SfxUi_ButtonGeneric, SfxUi_Revive, SfxUi_UsePotion, SfxUi_BookTurn, SfxUi_CollectButton, SfxUi_UISlam,
     SfxUi_GachaSingle, SfxUi_GachaMultiple, SfxUi_GachaStartOneShot, SfxUi_Upgrade1, SfxUi_UpgradeLoop,
     SfxUi_NotEnoughCrystals, SfxUi_RewardPC01, SfxUi_RewardSC, SfxUi_RewardXPSnack, SfxUi_RewardRevive,
     SfxUi_RewardFrenzy, SfxUi_RewardRenownIncreased, SfxUi_RewardRenownLevelUp, SfxUi_RewardUltraEnergy,
     SfxUi_RewardOnslaughtPoints, SfxUi_RewardNewMonster, SfxUi_RewardPetNewComet, SfxUi_RewardPetDNAComet,
     SfxGameplay_MechBoss_01_Death, SfxGameplay_PetComet_Attack, SfxGameplay_NextFloorVanish,
     SfxGameplay_NextFloorArrive, SfxGameplay_BossChargeUp, SfxGameplay_BossSkillBreak,
     SfxGameplay_BossSkillLands, SfxGameplay_BossStunned, SfxUi_FanPopup1, SfxUi_FanPopup2, SfxUi_FanPopup3,
     SfxUi_ColonelPopup1, SfxUi_ColonelPopup2, SfxUi_ColonelPopup3, SfxUi_NewsReporterPopup,
     SfxBerserk_Activation, SfxBerserk_Activation_Frame_Out, SfxBerserk_Music_Boss_Loop,
     SfxBerserk_Music_Main_Loop, SfxBerserk_String_Cres, SfxUiRenown_Counter_Loop, SfxUiRenown_Counter_End,
     SfxUi_EnhanceButton, SfxUi_EnhanceLightning, Music_Gameplay_Bosshunt, SfxUi_DnaTokenWipe,
     SfxUi_RewardMonsterDNA, SfxUi_SkillButton_Press, SfxUi_SkillButton_Release, SfxUi_SkillButton_Negative,
     SfxUi_SkillButton_Ready, SfxUi_SkillButton_FirstTimeReveal, SfxUi_SkillButton_Multiuse,
     Music_Gacha_Summoning_Loop, Music_Supplies_Loop, SfxUi_Craft_DNA, SfxUi_Rewards_Fly_In,
     SfxUi_Rewards_Fly_Out, SfxUi_RewardPresent, SfxUi_BossBrawlButtonIntro, SfxUi_BossBrawlButtonPress,
     SfxUi_UpgradeRelease, SfxUi_RewardAwarded, SfxUi_RewardSweep, SfxUi_CometIdleLoop)
}  // namespace data
