#pragma once
#include "data/enums/characters.h"
#include "engine/screens/image.h"
#include "engine/screens/mesh_effects.h"
#include "engine/screens/smart_text.h"
#include "player/characters/monster_instance_data.h"

// The panels of a monster's profile that show its name, stats and skills.
namespace PlayerView {
using OwnedMonsters = std::vector<Ref<GameLogic::MonsterInstanceData>>;
// Returns the player's monsters in the order in which arrows lead from one to the next.
OwnedMonsters ownedMonstersSortedByFamily();
// Returns the monster after this one for the direction 1, and the one before it for -1. After the last
// monster comes the first.
Ref<GameLogic::MonsterInstanceData> monsterBeside(const GameLogic::MonsterInstanceData&, int direction,
                                                  const OwnedMonsters&);

// The monster's name, family and bonuses, the player's snacks, and arrows to the previous and next monster.
class MonsterProfileOverview : public Component {
 public:
  Ref<SmartText> m_xpPotionsText, m_categoryText, m_logoImageHandler;
  Ref<Image> m_categoryIcon;
  Ref<GradientColor> m_categoryGradient;
  Ref<SceneObject> m_squadBonusToggle, m_cityBonusToggle, m_eventsBonusToggle;
  FIELDS(m_xpPotionsText, m_categoryText, m_logoImageHandler, m_categoryIcon, m_categoryGradient,
         m_squadBonusToggle, m_cityBonusToggle, m_eventsBonusToggle)

  void Initialise(Ref<GameLogic::MonsterInstanceData>, bool forceResetSortedMonsters);
  void CleanUp() { m_sortedMonsters.clear(); }
  void _GetNextMonster(int direction);  // 1: the next monster; -1: the previous one
  CALLS(_GetNextMonster)

 private:
  OwnedMonsters m_sortedMonsters;
  Ref<GameLogic::MonsterInstanceData> m_data;
  COMPONENT(MonsterProfileOverview)
};

// Returns the value as text, such as "12", "1.10/s", "x1.50" or "5%", depending on the stat.
std::string formatStat(data::BaseStat, double value);

// One stat of the monster. An arrow marks the stat when a level or a step of evolution has raised it.
class StatField : public Component {
 public:
  data::BaseStat Stat{};
  Ref<SmartText> Value;
  Ref<SceneObject> StatUpToggle;
  WORDS(Stat)
  FIELDS(Stat, Value, StatUpToggle)

  void SetValue(const GameLogic::MonsterInstanceData&, bool marksRise);

 private:
  // An arrow shows that the stat has risen from `m_prevValue` to `m_value`.
  double m_value = 0, m_prevValue = 0;
  COMPONENT(StatField)
};

// The monster's stats. Most are hidden until the player opens `m_moreStatsPanel`.
class MonsterProfileStats : public Component {
 public:
  Ref<SceneObject> m_moreStatsButton, m_moreStatsPanel;
  FIELDS(m_moreStatsButton, m_moreStatsPanel)

  void Initialise(const GameLogic::MonsterInstanceData&, bool marksRise);
  void CloseExtendedPanel() { expand(false); }
  void _ToggleExpansion() { expand(!m_moreStatsPanel->isSwitchedOn()); }
  CALLS(_ToggleExpansion)

 private:
  void expand(bool);
  COMPONENT(MonsterProfileStats)
};

// The monster's skills and its unused skill points.
class MonsterProfileSkillsInformation : public Component {
 public:
  Ref<SmartText> m_skillPointsText;
  Ref<SceneObject> Skills;
  FIELDS(m_skillPointsText, Skills)

  void Initialise(Ref<GameLogic::MonsterInstanceData>);
  void _OnSkillInspect(int index);
  CALLS(_OnSkillInspect)

 private:
  Ref<GameLogic::MonsterInstanceData> m_data;
  COMPONENT(MonsterProfileSkillsInformation)
};
}  // namespace PlayerView
