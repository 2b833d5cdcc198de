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
  double amount = 0;     // whole; less than 0 when something is paid
  bool instant = false;  // nothing flies to the counter
  std::string analyticsSourceOrSinkId;
  std::optional<Vector3> worldPt;  // where it was found
};

// What happens while nobody plays
struct PassiveGain {
  int minionKills = 0, floorProgressions = 0, bossKills = 0;
};

// What the player earns, reaches and is called. There is one player, so no event names him.
struct PlayerEvents {
  Event<const ResourceGain&> ResourcesGained;
  Event<data::PotionType, int /*amount, or less than 0*/> PotionsGained;
  Event<const Reward&> RewardConsumed;
  Event<int /*killCount*/, double /*coins*/> MultikillBonusGranted;
  Event<const PassiveGain&> PassiveProgress;
  Event<> ReturnedToApp;  // out of the pocket; what was earned there is known by now

  Event<> PlayerRankUpped;
  Event<int /*floor*/> PlayerPrestiged;
  Event<> PlayerRenamed;
  Event<data::FeatureType> FeatureUnlocked;  // or locked again

  Event<data::BoostType, const std::string& /*analyticsSourceId*/> BoostActivated;
  Event<data::BoostType> BoostStopped;

  Event<> MissionSetStarted;
  Event<Ref<MissionInstance>> MissionInspected, MissionEnded;
  Event<const std::string& /*achievementId*/, int /*tier*/> AchievementClaimed;
  Event<const std::string& /*tutorialId*/> TutorialCompleted;
};
PlayerEvents& playerEvents();
}  // namespace GameLogic
