#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "logic/characters/fighter.h"

namespace PlayerView {
// One thing that strengthens or hinders a monster for a while.
struct BuffSign {
  std::string id;  // by which it is known again; equal ones add up
  Sprite icon;
  std::string text;     // how many, or how much
  std::string meaning;  // "Attack +20%", for whoever taps it; or nothing
  float elapsed = 0;    // the share of its time that has passed
  float remaining = 0;  // seconds; 0: nobody knows when it ends
  bool hinders = false;
};
// In the order in which they began: what skills and buffs do, then how often somebody is frozen, poisoned and
// stunned.
std::vector<BuffSign> buffSignsOf(const GameLogic::CharacterInstance&);

// Its icon. A tap says what it means.
class GameplayBuffIcon : public Component {
 public:
  Ref<Image> IconActive, CoolDownImage;
  Ref<Text> MultiplierText;
  Ref<SceneObject> Hinders;  // an arrow down: not everybody sees that the box is red
  FIELDS(IconActive, CoolDownImage, MultiplierText, Hinders)

  void begin(const BuffSign&);
  void show(const BuffSign&);

 private:
  void enabled() override;
  void onClicked();
  std::string m_meaning;
  bool m_ends = false;
  COMPONENT(GameplayBuffIcon)
};

// All of them, for the monster that fights: the children of its object. What finds none free is not shown.
class GameplayBuffSystemUI : public Component {
 public:
  FIELDS()

 private:
  void update() override;
  GameLogic::Fighter m_owner;
  std::map<std::string, Ref<GameplayBuffIcon>> m_activeBuffs;
  COMPONENT(GameplayBuffSystemUI)
};
}  // namespace PlayerView
