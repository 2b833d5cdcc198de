#pragma once
#include <span>

#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// An icon and a text, for example a tab, a price or a missing material.
class IconWithText : public Component {
 public:
  Ref<Image> Background, Icon;
  Ref<::Text> Text;
  FIELDS(Background, Icon, Text)

  // Shows the icon and the text, but hides either of them if it is empty.
  void show(const ::Sprite& icon, const std::string& text);
  COMPONENT(IconWithText)
};

struct IconAndText {
  Sprite icon;
  std::string text;
};
// Shows each entry in a slot, and hides the slots that are left over.
void fillSlots(std::span<const Ref<IconWithText>> slots, std::span<const IconAndText>);
}  // namespace PlayerView
