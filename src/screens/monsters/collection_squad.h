#pragma once
#include <array>

#include "engine/motion/animator.h"
#include "engine/screens/smart_text.h"
#include "ui/widgets/monster_stars.h"

namespace PlayerView {
// A place in the squad. A tap opens the monster's profile or, during an exchange, puts the new monster here.
class MonsterCollectionSquadIconTall : public Component {
 public:
  Ref<MonsterEvoLvlStats> m_evoLvlStats;
  Ref<SceneObject> Swap;
  FIELDS(m_evoLvlStats, Swap)

  // Shows the monster in this place of the squad. Null: the place is free.
  void Initialise(const GameLogic::MonsterInstanceData*, bool swapping);
  void ProfileView();
  int PanelId() const;  // index of this place in the squad

 private:
  Ref<GameLogic::MonsterInstanceData> m_data;
  bool m_swapping = false;
  CALLS(ProfileView)
  COMPONENT(MonsterCollectionSquadIconTall)
};

// The squad on its 3D stage, with a button for each member.
class MonsterCollectionSquadPanel : public Component {
 public:
  Ref<SceneObject> m_squadUI, m_stageFrame;  // m_stageFrame: where the screen shows the squad in 3D
  FIELDS(m_squadUI, m_stageFrame)

  void InitialiseSquad(bool swapping);
  void clearStage();
  Routine<> letSquadCheer();                   // lets the monsters cheer, one after another
  std::string GetMonsterInSlot(size_t) const;  // id of the monster; empty if the place is free
  SceneObject& slot(size_t index) const { return *m_squadUI->children()[index]; }
  COMPONENT(MonsterCollectionSquadPanel)
};

// Shows the squad's bonuses for attack, skills and health, in green or red if they have just changed.
class SquadBonus : public Component {
 public:
  Ref<SmartText> Attack, Skill, Health;
  FIELDS(Attack, Skill, Health)
  void Refresh(bool clearsOldColours);

 private:
  void _Explain();
  std::array<double, 3> m_last{-1, -1, -1};
  CALLS(_Explain)
  COMPONENT(SquadBonus)
};
}  // namespace PlayerView
