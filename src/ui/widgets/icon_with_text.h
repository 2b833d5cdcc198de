#pragma once
#include <span>

#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// An icon and a text, for example a tab, a price or a missing material.
class IconWithText : public Component {
 public:
  Ref<Image> Background, Icon;
  Ref<SmartText> Text;
  FIELDS(Background, Icon, Text)

  void show(const ::Sprite& icon, const std::string& text);  // shows both, but hides one that is empty
  COMPONENT(IconWithText)
};

struct IconAndText {
  Sprite icon;
  std::string text;
};
// Shows one entry in each slot. Hides slots that are left over; ignores entries for which there is no slot.
void fillSlots(std::span<const Ref<IconWithText>> slots, std::span<const IconAndText>);
}  // namespace PlayerView
