#pragma once
#include <span>

#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// A slot with a picture and a few words: a tab, a price, a part that is missing.
class IconWithText : public Component {
 public:
  Ref<Image> Background, Icon;
  Ref<::Text> Text;
  FIELDS(Background, Icon, Text)

  void show(const ::Sprite& icon, const std::string& text);  // what is empty is not seen
  COMPONENT(IconWithText)
};

struct IconAndText {
  Sprite icon;
  std::string text;
};
// One in each slot. Slots that are left over are hidden; what finds none is left out.
void fillSlots(std::span<const Ref<IconWithText>> slots, std::span<const IconAndText>);
}  // namespace PlayerView
