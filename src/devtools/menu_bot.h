#pragma once
#include <optional>
#include <string>

#include "data/enums/menu_type.h"
#include "engine/scene/vector.h"

namespace DevTools {
// Looks for visible objects with these names, in this order. Returns the position of the first one in pixels,
// or none.
std::optional<Vector2> findFirstVisible(std::initializer_list<std::string> names);

// Taps in menus for TapBot, as a player would: monsters grow, learn skills and change places in the squad,
// the player summons, and claims his rewards. Each function returns the next tap in pixels, or none.
class MenuBot {
 public:
  explicit MenuBot(double between) : m_between(between) {}

  // Returns the next tap towards a menu in which the player can do something. Returns none if there is no
  // such menu, or if fewer than m_between seconds have passed since the last visit to one.
  std::optional<Vector2> nextTapInStreet(double now);
  std::optional<Vector2> in(data::MenuType) const;

 private:
  double m_between, m_next = 0;
};
}  // namespace DevTools
