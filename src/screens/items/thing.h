#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// How the component Thing shows a pet, an item or a monster.
struct ThingLook {
  Sprite picture;    // empty: an empty slot, which cannot be tapped
  std::string name;  // hidden if it is empty, or while there is a progress bar
  Colour colour;     // colour of the frame, which can show the rarity or family
  int stars = 0;
  std::string level;
  bool isGrey = false, isWorn = false, isNew = false;
  float progress = -1;  // 0 to 1; below 0: no progress bar
  std::string progressText;
};
Colour colourOfRarity(int rarity);  // `rarity` counts from 0, which is common

// Draws a ThingLook, such as the card of a pet or item. Its object must be made like the template UI/Thing.
class Thing : public Component {
 public:
  Ref<SceneObject> Worn, Well, Stars, Progress, Level, New;
  Ref<Image> Frame, Icon;
  Ref<SmartText> Name;
  FIELDS(Worn, Well, Stars, Progress, Level, New, Frame, Icon, Name)

  std::function<void()> ClickCallback;
  void show(const ThingLook&);
  void _Click();
  CALLS(_Click)
  COMPONENT(Thing)
};
}  // namespace PlayerView
