#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/config/dungeon_modifiers.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace data {
struct MapData;
}

namespace GameLogic {
// What a boss paid, for whoever shows it.
struct VisualBossRewards {
  int CoinDropCount = 0;
  double CoinsPerDrop = 0;
  double Tokens = 0;
  int FrenzyPotions = 0;
};

// A run through one district.
class ActiveDungeon : public Referable {
 public:
  int Floor = 0;                                // the district's number
  const data::MapData* DistrictData = nullptr;  // who defends it
  std::string DungeonId;
  std::string BossId;        // of the district; empty if it has none
  bool HasCityBoss = false;  // who holds the city
  std::shared_ptr<Room> ActiveRoom;
  GameplayState CurrentGameplayState{}, PreviousGameplayState{};
  int BossesKilled = 0;
  // Where the last one fell, and what that paid
  std::optional<Vector3> LastBossKillWorldPt;
  std::optional<VisualBossRewards> VisualizableBossRewards;
  std::vector<data::DungeonModifierType> Modifiers;  // special rules, of the dungeon or of an event

  std::string DistrictType;         // what stands there
  std::string MoodId;               // in which light
  bool SeamlessTransition = false;  // nobody has seen the run begin: it goes on where another one ended
  // ---- since the boss came
  bool SecondChanceUsed = false;
  int NumberOfPaidRevivesUsed = 0, NumberOfRevivesUsed = 0;

  // Goes on in another district: who defends it, who holds it, in which light.
  void enterDistrict(int floor);

  int GetNumberOfEnemiesKilledToProgress() const;
  int getRemainingMinionKillsUntilFloorCompletion() const;
  bool isBossFloor() const;
  bool isEliteBossFloor() const;
  bool canManuallySummonFloorBoss() const;  // his defenders have fallen
  bool isTutorialDungeon() const { return DungeonId == "T1"; }
  bool hasDungeonModifier(data::DungeonModifierType) const;
  double getCurrentRevivePrice() const;           // gems; free ones do not raise it
  bool IsDead() const;                            // nobody of the player's squad lives
  bool roomCompletionConditionSatisfied() const;  // won or lost
};

// Whether there is a run, and in it the fight itself.
bool isFighting();
// A special rule, if it holds in the current run.
const App::ConfigDungeonModifiers::DungeonModifier* activeModifier(data::DungeonModifierType);
}  // namespace GameLogic
