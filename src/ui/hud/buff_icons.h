#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// A buff or status effect of a monster, as its icon shows it.
struct BuffSign {
  // The id stays the same in every frame, so that the effect keeps its icon.
  std::string id;
  Sprite icon;
  // The number of equal effects, such as "x2", or the strength, such as "+20%"; can be empty.
  std::string text;
  // The text for a tap on the icon, such as "Attack +20%". Empty: a tap does nothing.
  std::string meaning;
  // How much of the icon is dark: the share of a status effect's duration that is left, or that of a buff's
  // that has passed.
  float fill = 0;
  // Seconds until the effect ends. 0: the effect has no end, or the icon does not show when it ends.
  float remaining = 0;
  bool hinders = false;
};
// Returns the signs for status effects, then those for buffs, then one each for being frozen, poisoned and
// stunned.
std::vector<BuffSign> buffSignsOf(const GameLogic::CharacterInstance&);

// Shows a BuffSign as an icon. A tap on the icon shows the sign's `meaning`, if there is one.
class GameplayBuffIcon : public Component {
 public:
  Ref<Image> IconActive, CoolDownImage;
  Ref<SmartText> MultiplierText;
  // An arrow on icons with a red tint, for players who cannot see the colour red.
  Ref<SceneObject> Hinders;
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

// Shows the BuffSigns of the active monster, at most as many as this object has children.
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
