#pragma once
#include "logic/player/monster_instance_data.h"
#include "ui/widgets/monster_stars.h"
#include "ui/widgets/super_button.h"

// Where a monster's level and its steps of evolution are bought.
namespace PlayerView {
// What the player can do about a monster's level.
struct LevelUpLook {
  ENUM_MEMBER(State, Locked, Last, Capped, TooDear, Ready)  // Capped: his own rank comes first
  State state{};
  int snacks = 0;  // that the next one costs
};
LevelUpLook levelUpLook(const GameLogic::MonsterInstanceData&);

class MonsterProfileLvlInformation : public Component {
 public:
  Ref<SuperButton> m_levelUpButton;
  Ref<Text> m_monsterLevelText;
  Ref<SceneObject> m_monsterLevelGroup, m_monsterCappedText;
  FIELDS(m_levelUpButton, m_monsterLevelText, m_monsterLevelGroup, m_monsterCappedText)

  void Initialise(Ref<GameLogic::MonsterInstanceData>);
  void CheckIfCanLevelUp();
  void checkIfLevelIsLast();  // while it is still celebrated
  void _OnClick();
  CALLS(_OnClick)

 private:
  void enabled() override;
  void onRefused();
  Routine<> buy();
  Ref<GameLogic::MonsterInstanceData> m_data;
  RoutineHandle m_buying;
  COMPONENT(MonsterProfileLvlInformation)
};

// "Enhance x2", with the parts that it costs: what the player can pay at once.
std::function<std::string()> enhanceLabel(const GameLogic::MonsterInstanceData&);

// Enhances, evolves, or leads to the workshop.
class MonsterProfileEvoInformation : public Component {
 public:
  Ref<MonsterEvoTierContainer> m_evoTierContainer;
  Ref<SuperButton> m_button;
  Ref<Text> m_evolutionDescriptionText;  // in its place at the last tier
  FIELDS(m_evoTierContainer, m_button, m_evolutionDescriptionText)

  void Initialise(Ref<GameLogic::MonsterInstanceData>);
  void CheckIfCanEnhance();
  void ResetEvoTierContainer() { m_evoTierContainer->SetEvoTierHoldersToDefault(); }
  void _OnClick();
  CALLS(_OnClick)

 private:
  void enabled() override;
  void onRefused();
  void Craft();
  Routine<> Enhance();
  Ref<GameLogic::MonsterInstanceData> m_data;
  RoutineHandle m_buying;
  COMPONENT(MonsterProfileEvoInformation)
};
}  // namespace PlayerView
