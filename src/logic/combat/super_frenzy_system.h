#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/ref.h"
#include "logic/gameplay/gameplay_state.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class ItemInstance;
struct Kill;
struct SkillUse;
struct Spawnpoint;

// A stretch of play that carries the monster through many districts at once: it cannot be hurt, strikes
// faster and harder, and each kill brings it nearer to the end.
class SuperFrenzySystem : public Component {
 public:
  // Whoever begins it says where it leads, before the run goes into SUPER_FRENZY_START.
  bool Active = false;
  bool IsAfterPrestige = false;  // it leads back to where the player has been: its bosses count for nothing
  int StartFloor = 0, TargetFloor = 0;
  // Found on the way: the squad puts one after the other on, at equal distances
  std::vector<Ref<ItemInstance>> UnlockedItemInstances;

  float progress() const { return m_progress; }  // 0 to 1
  float shownFloor() const { return float(StartFloor) + float(TargetFloor - StartFloor) * m_progress; }

 private:
  void enabled() override;
  void fixedStep() override;
  void onStateChanged(GameplayState from, GameplayState to);
  void onKilled(const Kill&);
  void onSkillActivated(const SkillUse&);
  void onHordeSpawned(const Spawnpoint&, bool isBoss);
  void onQuit();
  void equipItems(size_t items);
  void finish();

  float m_progress = 0;
  size_t m_equippedCount = 0;
  std::vector<data::SkillType> m_activeSkillTypesAtStart;
};

bool isSuperFrenzyActive();
}  // namespace GameLogic
