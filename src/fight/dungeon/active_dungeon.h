#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/config/dungeon_modifiers.h"
#include "data/config/tutorials.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/dungeon/room.h"
#include "player/events/gameplay_state.h"

namespace data {
struct MapData;
}

namespace GameLogic {
// What a defeated boss has paid. Nothing shows this to the player yet.
struct VisualBossRewards {
  int CoinDropCount = 0;
  double CoinsPerDrop = 0;
  double Tokens = 0;
  int FrenzyPotions = 0;
};

// The current run: the district in which the player fights, and how far the fight has come.
class ActiveDungeon : public Referable {
 public:
  int Floor = 0;                                // number of the district, from 0
  const data::MapData* DistrictData = nullptr;  // table row of the district
  std::string DungeonId;
  std::string BossId;        // the district's boss; empty if it has none
  bool HasCityBoss = false;  // whether the district's boss is the last one of its city
  std::shared_ptr<Room> ActiveRoom;
  GameplayState CurrentGameplayState{}, PreviousGameplayState{};
  int BossesKilled = 0;
  std::optional<Vector3> LastBossKillWorldPt;  // where the last boss has died; nothing reads it yet
  std::optional<VisualBossRewards> VisualizableBossRewards;
  // Special rules of the run, such as longer stuns. Only tests set any yet.
  std::vector<data::DungeonModifierType> Modifiers;

  std::string DistrictType;  // the type of the district's streets and houses
  std::string MoodId;        // row of MoodDatabase with the district's light and sky
  // Whether the run has changed or restarted its district since it began; false again when the run ends.
  bool SeamlessTransition = false;
  bool SecondChanceUsed = false;  // whether the squad has been revived for free in this boss fight
  // How often the squad has been revived in this boss fight: for a price, and in all. Nothing reads the
  // second number yet.
  int NumberOfPaidRevivesUsed = 0, NumberOfRevivesUsed = 0;

  // Makes this the run's district, and looks up its defenders, boss and light. Resets what belongs to the
  // previous district, such as BossesKilled and Modifiers.
  void setDistrict(int district);

  int GetNumberOfEnemiesKilledToProgress() const;
  int getRemainingMinionKillsUntilFloorCompletion() const;
  bool isBossFloor() const;  // whether a boss must be beaten to win the district
  bool isEliteBossFloor() const;
  // Whether the district has a boss, and enough defenders have died to call it.
  bool canManuallySummonFloorBoss() const;
  // Whether the boss comes without a call: in a frenzy, and if the player's settings say so.
  bool isBossUncalled() const;
  bool isTutorialDungeon() const { return DungeonId == App::ConfigTutorials::TUTORIAL_DUNGEON_ID; }
  bool hasDungeonModifier(data::DungeonModifierType) const;
  double getCurrentRevivePrice() const;  // the price of a revival in gems; each paid revival raises it
  bool IsDead() const;                   // whether the whole squad is dead
  bool roomCompletionConditionSatisfied() const;  // whether the fight has just been won or lost
};

Ref<ActiveDungeon> activeRun();  // the current run; empty between two runs
Ref<Room> activeRoom();
// Whether there is a run in the phase ACTION, in which the characters fight.
bool isFighting();
// Returns a special rule if the current run has it, and null otherwise.
const App::ConfigDungeonModifiers::DungeonModifier* activeModifier(data::DungeonModifierType);
}  // namespace GameLogic
