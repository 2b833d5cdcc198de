#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// What can be seen of something that is owned, collected or bought: a pet, a piece of equipment, a champion.
struct ThingLook {
  Sprite picture;    // none: an empty place, which cannot be tapped
  std::string name;  // none: it is not shown
  Colour colour;     // of its rarity
  int stars = 0;
  std::string level;
  bool isGrey = false, isWorn = false, isNew = false;
  float progress = -1;  // below 0: there is no bar
  std::string progressText;
};
Colour colourOfRarity(int rarity);  // from 0, which is common

// Shows it: UI/Thing, and all that is made like it.
class Thing : public Component {
 public:
  Ref<SceneObject> Worn, Well, Stars, Progress, Level, New;
  Ref<Image> Frame, Icon;
  Ref<Text> Name;
  FIELDS(Worn, Well, Stars, Progress, Level, New, Frame, Icon, Name)

  std::function<void()> ClickCallback;
  void show(const ThingLook&);
  void _Click();
  CALLS(_Click)
  COMPONENT(Thing)
};
}  // namespace PlayerView
