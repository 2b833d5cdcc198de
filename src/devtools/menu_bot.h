#pragma once
#include <optional>
#include <string>

#include "data/enums/menu_type.h"
#include "engine/scene/vector.h"

namespace DevTools {
// The first of these that can be seen, as a point of the screen
std::optional<Vector2> findFirstVisible(std::initializer_list<std::string> names);

// What somebody with thumbs does besides fighting: his monsters grow, learn and change places, the toy
// machine is fed, and what waits for him is collected. Each answer is his next tap, or nothing.
class MenuBot {
 public:
  explicit MenuBot(double between) : m_between(between) {}

  std::optional<Vector2> nextTapInStreet(double now);  // opens the screen in which something can be done
  std::optional<Vector2> in(data::MenuType) const;

 private:
  double m_between, m_next = 0;
};
}  // namespace DevTools
