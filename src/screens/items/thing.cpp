#include "screens/items/thing.h"

#include <algorithm>
#include <array>

#include "ui/widgets/rows.h"

namespace PlayerView {
DEFINE_COMPONENT(Thing)

Colour colourOfRarity(int rarity) {
  constexpr std::array colours{"common", "rare", "epic", "legendary", "mythic"};
  return Colour::named(colours[size_t(std::clamp(rarity, 0, int(colours.size()) - 1))]);
}

void Thing::show(const ThingLook& look) {
  const bool isEmpty = look.picture.empty();
  Frame->sprite = isEmpty ? "slot-empty" : "prize";
  Frame->colour = isEmpty ? Colour() : look.isGrey ? Colour::named("grey") : look.colour;
  Well->rect->alpha = isEmpty ? 0.f : 1.f;
  Icon->sprite = isEmpty ? Sprite("lock") : look.picture;
  Icon->grey = look.isGrey ? 1.f : 0.f;
  Icon->alpha = isEmpty ? 0.5f : 1.f;
  Name->object().setActive(!look.name.empty() && look.progress < 0);
  Name->text = look.name;
  Stars->setActive(look.stars > 0);
  fillStars(*Stars, look.stars);
  Level->setActive(!look.level.empty());
  Level->findWithin<SmartText>(true)->text = look.level;
  Worn->setActive(look.isWorn);
  New->setActive(look.isNew);
  Progress->setActive(look.progress >= 0);
  Progress->child("Fill")->findHere<Image>()->fill = std::clamp(look.progress, 0.f, 1.f);
  Progress->child("Text")->findHere<SmartText>()->text = look.progressText;
  object().findHere<Button>()->interactable = !isEmpty;
}

void Thing::_Click() {
  if (ClickCallback) ClickCallback();
}
}  // namespace PlayerView
