#include "ui/widgets/icon_with_text.h"

namespace PlayerView {
DEFINE_COMPONENT(IconWithText)

void IconWithText::show(const ::Sprite& icon, const std::string& text) {
  if (Icon) {
    Icon->object().setActive(!icon.empty());
    Icon->sprite = icon;
  }
  if (Text) {
    Text->object().setActive(!text.empty());
    Text->text = text;
  }
}

void fillSlots(std::span<const Ref<IconWithText>> slots, std::span<const IconAndText> all) {
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i]->object().setActive(i < all.size());
    if (i < all.size()) slots[i]->show(all[i].icon, all[i].text);
  }
}
}  // namespace PlayerView
