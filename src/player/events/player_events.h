#pragma once
#include <optional>
#include <string>

#include "data/enums/rewards.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"

namespace data {
enum class FeatureType : int;
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

namespace GameLogic {
class MissionInstance;
class Reward;

struct ResourceGain {
  data::ResourceType type{};
  double amount = 0;  // how much the player gains, rounded down to a whole number; below 0 if he spends it
  // Whether the HUD's counter should change at once, without images that fly to it. Nothing reads this yet.
  bool instant = false;
  std::string analyticsSourceOrSinkId;
  // If set, the place in the street where the gained currency appears.
  std::optional<Vector3> worldPt;
};

// How much the monsters have achieved while the player was away.
struct PassiveGain {
  int minionKills = 0, floorProgressions = 0, bossKills = 0;
};

// Events about the player, such as rewards, missions and prestiges.
struct PlayerEvents {
  Event<const ResourceGain&> ResourcesGained;
  Event<data::PotionType, int /*amount, below 0 if used*/> PotionsGained;
  Event<const Reward&> RewardConsumed;
  Event<int /*killCount*/, double /*coins*/> MultikillBonusGranted;
  Event<const PassiveGain&> PassiveProgress;
  // The app is in the foreground again, and has asked the server for offline earnings if they were due.
  Event<> ReturnedToApp;

  Event<> PlayerRankUpped;
  Event<int /*district*/> PlayerPrestiged;
  Event<> PlayerRenamed;
  Event<data::FeatureType> FeatureUnlocked;  // also raised when a feature is locked again

  Event<data::BoostType, const std::string& /*analyticsSourceId*/> BoostActivated;
  Event<data::BoostType> BoostStopped;

  Event<> MissionSetStarted;
  Event<Ref<MissionInstance>> MissionInspected, MissionEnded;
  Event<const std::string& /*achievementId*/, int /*tier*/> AchievementClaimed;
  Event<const std::string& /*tutorialId*/> TutorialCompleted;
};
PlayerEvents& playerEvents();
}  // namespace GameLogic
