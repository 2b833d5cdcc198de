#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/ref.h"
#include "player/events/gameplay_state.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class ItemInstance;
struct Kill;
struct SkillExecutionStats;
struct Spawnpoint;

// Runs a super frenzy: the monster cannot be hurt, and the HUD counts up districts. So far, only developers
// can start it.
class SuperFrenzySystem : public Component {
 public:
  // Whether a super frenzy is running. To start one, call CmdStartSuperFrenzy().
  bool Active = false;
  // Whether the super frenzy follows a prestige. If so, HeroStats counts its bosses only as killed enemies,
  // not as bosses.
  bool IsAfterPrestige = false;
  int StartFloor = 0, TargetFloor = 0;
  // Items that the squad equips one after the other while the super frenzy lasts.
  std::vector<Ref<ItemInstance>> UnlockedItemInstances;

  float progress() const { return m_progress; }  // 0 at the start, 1 at the end
  float shownDistrict() const { return float(StartFloor) + float(TargetFloor - StartFloor) * m_progress; }

 private:
  void enabled() override;
  void fixedStep() override;
  void resetWhenSuperFrenzyStarts(GameplayState from, GameplayState to);
  void onKilled(const Kill&);
  void replaceUsedSkill(const SkillExecutionStats&);
  void equipSquadWithDueItems(const Spawnpoint& ofEnemies, bool isBoss);
  void equipAllItems();
  void equipFirstItems(size_t items);
  void finish();

  float m_progress = 0;
  size_t m_equippedCount = 0;
  std::vector<data::SkillType> m_activeSkillTypesAtStart;
};

bool isSuperFrenzyActive();
}  // namespace GameLogic
