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

// Leads the monster quickly through many districts: it cannot be hurt, and each kill brings it nearer to the
// last one. Nothing in the game starts this yet.
class SuperFrenzySystem : public Component {
 public:
  // Whether a super frenzy is running. Set this, IsAfterPrestige and UnlockedItemInstances before the run
  // enters the phase SUPER_FRENZY_START.
  bool Active = false;
  // Whether the super frenzy follows a prestige. It then leads through districts that were won before, so
  // HeroStats does not count its bosses as killed.
  bool IsAfterPrestige = false;
  int StartFloor = 0, TargetFloor = 0;
  // Items that the player gets at the start of the super frenzy. The squad equips them one after the other
  // while the super frenzy lasts.
  std::vector<Ref<ItemInstance>> UnlockedItemInstances;

  float progress() const { return m_progress; }  // 0 at the start, 1 at the last district
  float shownFloor() const { return float(StartFloor) + float(TargetFloor - StartFloor) * m_progress; }

 private:
  void enabled() override;
  void fixedStep() override;
  void onStateChanged(GameplayState from, GameplayState to);
  void onKilled(const Kill&);
  void onSkillActivated(const SkillUse&);
  void onHordeSpawned(const Spawnpoint&, bool isBoss);
  void onQuit();
  void equipFirstItems(size_t items);
  void finish();

  float m_progress = 0;
  size_t m_equippedCount = 0;
  std::vector<data::SkillType> m_activeSkillTypesAtStart;
};

bool isSuperFrenzyActive();
}  // namespace GameLogic
