#pragma once
#include <optional>
#include <string>

#include "data/enums/menu_type.h"
#include "engine/scene/vector.h"

namespace DebugView {
// Returns the position, in pixels, of the first of these objects that is visible; none if all are hidden.
std::optional<Vector2> findFirstVisible(std::initializer_list<std::string> names);

// Chooses what TapBot taps in menus, for example to learn skills or to summon. All positions are in pixels.
class MenuBot {
 public:
  explicit MenuBot(double between) : m_between(between) {}

  // Returns the next tap towards a menu in which the player can do something; none for some time after each
  // visit.
  std::optional<Vector2> nextTapTowardsMenu(double now);
  std::optional<Vector2> nextTapIn(data::MenuType) const;

 private:
  double m_between, m_next = 0;
};
}  // namespace DebugView
