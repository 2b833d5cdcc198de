#pragma once
#include "player/characters/monster_instance_data.h"
#include "ui/widgets/monster_stars.h"
#include "ui/widgets/super_button.h"

// The buttons in a monster's profile that buy levels and steps of evolution.
namespace PlayerView {
// Whether the player can buy the monster's next level, and its price.
struct LevelUpLook {
  ENUM_MEMBER(State,
              Locked,   // the player has not unlocked levels yet
              Last,     // the monster has the highest level of the game
              Capped,   // the player needs a higher rank
              TooDear,  // the player has too few snacks
              Ready)    // the player can buy the level
  State state{};
  int snacks = 0;  // price of the next level in snacks (XP potions); 0 if `state` is Locked, Last or Capped
};
LevelUpLook levelUpLook(const GameLogic::MonsterInstanceData&);

// The button that buys a level.
class MonsterProfileLvlInformation : public Component {
 public:
  Ref<SuperButton> m_levelUpButton;
  Ref<SmartText> m_monsterLevelText;
  Ref<SceneObject> m_monsterLevelGroup, m_monsterCappedText;
  FIELDS(m_levelUpButton, m_monsterLevelText, m_monsterLevelGroup, m_monsterCappedText)

  void Initialise(Ref<GameLogic::MonsterInstanceData>);
  void CheckIfCanLevelUp();
  // If the monster has the highest level, removes the level-up button at once, before the animation of the
  // new level.
  void refreshIfLevelIsLast();
  void _OnClick();
  CALLS(_OnClick)

 private:
  void enabled() override;
  void onClickRefused();
  Routine<> buyLevel();
  Ref<GameLogic::MonsterInstanceData> m_data;
  RoutineHandle m_buying;
  COMPONENT(MonsterProfileLvlInformation)
};

// Returns a function that makes the label of the evolution button, such as "Enhance x2" with the price.
std::function<std::string()> enhanceLabel(const GameLogic::MonsterInstanceData&);

// A monster's steps of evolution, and the button that buys more or, if parts are missing, opens the workshop.
class MonsterProfileEvoInformation : public Component {
 public:
  Ref<MonsterEvoTierContainer> m_evoTierContainer;
  Ref<SuperButton> m_button;
  Ref<SmartText>
      m_evolutionDescriptionText;  // shown in place of the button when the monster has the last tier
  FIELDS(m_evoTierContainer, m_button, m_evolutionDescriptionText)

  void Initialise(Ref<GameLogic::MonsterInstanceData>);
  void CheckIfCanEnhance();
  void ResetEvoTierContainer() { m_evoTierContainer->SetEvoTierHoldersToDefault(); }
  void _OnClick();
  CALLS(_OnClick)

 private:
  void enabled() override;
  void onClickRefused();
  void Craft();
  Routine<> Enhance();
  Ref<GameLogic::MonsterInstanceData> m_data;
  RoutineHandle m_buying;
  COMPONENT(MonsterProfileEvoInformation)
};
}  // namespace PlayerView
