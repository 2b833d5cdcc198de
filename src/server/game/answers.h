#pragma once
#include "online/requests.h"
#include "server/game/visit.h"

// What the game server does for each request. Whoever may not have what he asks for gets a Refusal. The
// player's amounts are never checked: he earns and spends on his own telephone, often before a save.
namespace server {
using namespace online;

// account.cpp
int64_t answer(const requests::GetTime&, Visit&);
LoginResponseData answer(const requests::Login&, Visit&);
RequestResult answer(const requests::Save&, Visit&);
GetCloudProfileResponseData answer(const requests::GetCloudProfiles&, Visit&);

// run.cpp
RewardResponseData answer(const requests::CompleteFloor&, Visit&);
RequestResult answer(const requests::StartBerserk&, Visit&);
void answer(const requests::FinishBerserk&, Visit&);
PrestigeResponseData answer(const requests::Prestige&, Visit&);
RequestResult answer(const requests::BuyPrestigeBuff&, Visit&);

// rewards.cpp
RewardResponseData answer(const requests::ClaimReward&, Visit&);
RewardResponseData answer(const requests::ClaimRewards&, Visit&);
void answer(const requests::ClaimPotion&, Visit&);
void answer(const requests::GetUnclaimedRewards&, Visit&);
RewardResponseData answer(const requests::ClaimOneOffReward&, Visit&);

// monsters.cpp
RewardResponseData answer(const requests::EvolveMonster&, Visit&);
RewardResponseData answer(const requests::EnhanceMonster&, Visit&);
RewardResponseData answer(const requests::SummonMonster&, Visit&);
RewardResponseData answer(const requests::LevelMonster&, Visit&);
void answer(const requests::CraftMaterial&, Visit&);
void answer(const requests::RespecMonster&, Visit&);

// summons.cpp
ClaimGachaResponseData answer(const requests::GetGachaReward&, Visit&);
ClaimGachaResponseData answer(const requests::GetMultiGachaReward&, Visit&);

// missions.cpp
ClaimMissionRewardResponseData answer(const requests::ClaimMission&, Visit&);
RemoteMissionCollectionData answer(const requests::RefreshMissions&, Visit&);

// shops.cpp
UserFOMOStateData answer(const requests::RefreshFOMOState&, Visit&);
ClaimFOMORewardResponseData answer(const requests::ClaimFOMO&, Visit&);
UserIVIStateData answer(const requests::RefreshIVIState&, Visit&);
UserIVIStateData answer(const requests::ClaimIVI&, Visit&);

// messages.cpp
void answer(const requests::RefreshInbox&, Visit&);
RewardResponseData answer(const requests::CollectMessageReward&, Visit&);
void answer(const requests::MarkMessageRead&, Visit&);

// hunts.cpp
void answer(const requests::FetchEventData&, Visit&);
void answer(const requests::JoinBossHunt&, Visit&);
void answer(const requests::SwitchToBossHunt&, Visit&);
void answer(const requests::SwitchToStoryMode&, Visit&);
RewardResponseData answer(const requests::CollectEventReward&, Visit&);
RewardResponseData answer(const requests::BuyVendorBuff&, Visit&);
}  // namespace server
