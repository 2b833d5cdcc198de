#pragma once
#include <deque>
#include <string>
#include <vector>

#include "data/config/runestones.h"
#include "engine/scene/ref.h"
#include "player/characters/perk_instance.h"

namespace data {
enum class PerkType : int;
}

namespace GameLogic {
struct RunestoneState {
  FreeText Id;
  int Level = 1;
  // How many duplicates of this runestone have counted towards its levels.
  int Rank = 0;
  bool Unlocked = false, InspectedByPlayer = false;
  FIELDS(Id, Level, Rank, Unlocked, InspectedByPlayer)
};
ENUM(RunestoneSelectionSource, None, Player, Pet)
struct RunestoneSelection {
  FreeText Id;
  RunestoneSelectionSource Source{};
  FIELDS(Id, Source)
};

// A runestone that the player owns. It can improve one skill.
class RunestoneInstance : public Referable, public RunestoneState {
 public:
  RunestoneInstance() = default;
  explicit RunestoneInstance(RunestoneState state) : RunestoneState(std::move(state)) {}

  const App::ConfigRunestones::SharedData& kind() const {
    return *App::ConfigRunestones::GetRunestoneData(Id);
  }
  data::PerkType getPerkType() const { return kind().Perk; }
  // Returns how many duplicates the runestone needs from its present level to the next.
  int getRequiredRankUpsForNextEvolve() const { return 2 * Level; }
  // Returns how many duplicates the player has already collected for the runestone's next level.
  int getCompletedRankUpsForNextEvolve() const;
  float getNormalizedProgressToNextEvolve() const;
  bool isAtMaxLevel() const;
  bool canEvolve() const;
};

// For each skill the player can select one runestone, and his pet can bring another one.
struct Runestones {
  std::deque<RunestoneInstance> RunestoneInstances;    // in the order in which the player got them
  std::vector<RunestoneSelection> SelectedRunestones;  // in the order in which they were selected
};
}  // namespace GameLogic
