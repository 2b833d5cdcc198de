#pragma once
#include <optional>
#include <string>

#include "data/enums/menu_type.h"
#include "engine/scene/vector.h"

namespace DevTools {
// Looks for visible objects with these names, in this order. Returns the position of the first one in pixels,
// or none.
std::optional<Vector2> findFirstVisible(std::initializer_list<std::string> names);

// Chooses what TapBot taps in menus: for example, to learn skills, to summon or to claim rewards. All
// positions are in pixels.
class MenuBot {
 public:
  explicit MenuBot(double between) : m_between(between) {}

  // Returns the next tap towards a menu in which the player can do something. Returns none if the last visit
  // was less than m_between seconds ago.
  std::optional<Vector2> nextTapInStreet(double now);
  std::optional<Vector2> in(data::MenuType) const;

 private:
  double m_between, m_next = 0;
};
}  // namespace DevTools
