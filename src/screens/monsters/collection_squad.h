#pragma once
#include <array>

#include "engine/motion/animator.h"
#include "engine/screens/text.h"
#include "ui/widgets/monster_stars.h"

namespace PlayerView {
// One of the squad. A tap leads to its profile; or somebody takes its place.
class MonsterCollectionSquadIconTall : public Component {
 public:
  Ref<MonsterEvoLvlStats> m_evoLvlStats;
  Ref<SceneObject> Swap;
  FIELDS(m_evoLvlStats, Swap)

  void Initialise(const GameLogic::MonsterInstanceData*, bool swapping);  // or a free place
  void ProfileView();
  int PanelId() const;

 private:
  Ref<GameLogic::MonsterInstanceData> m_data;
  bool m_swapping = false;
  CALLS(ProfileView)
  COMPONENT(MonsterCollectionSquadIconTall)
};

// The squad on its stage, and how much better its families make everybody in it.
class MonsterCollectionSquadPanel : public Component {
 public:
  Ref<SceneObject> m_squadUI, m_stageFrame;  // which the squad's picture fills
  FIELDS(m_squadUI, m_stageFrame)

  void InitialiseSquad(bool swapping);
  void leaveStage();
  Routine<> greet();  // one after another
  std::string GetMonsterInSlot(size_t) const;  // none: the place is free
  SceneObject& slot(size_t index) const { return *m_squadUI->children()[index]; }
  COMPONENT(MonsterCollectionSquadPanel)
};

// What the families in the squad make of everybody in it. What has changed since the player looked last is
// green or red until he looks again.
class SquadBonus : public Component {
 public:
  Ref<Text> Attack, Skill, Health;
  FIELDS(Attack, Skill, Health)
  void Refresh(bool looksAgain);

 private:
  void _Explain();
  std::array<double, 3> m_last{-1, -1, -1};
  CALLS(_Explain)
  COMPONENT(SquadBonus)
};
}  // namespace PlayerView
