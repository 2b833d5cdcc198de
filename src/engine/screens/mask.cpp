#include "engine/screens/mask.h"

#include "engine/screens/rect.h"

DEFINE_COMPONENT(Mask)

Rect Mask::visibleRect() const {
  const Rect r = localRectOf(object());
  return {r.x - rim, r.y - rim, r.width + 2 * rim, r.height + 2 * rim};
}
