#include "engine/screens/draw_list.h"

void DrawList::clear() {
  vertices.clear();
  parts.clear();
}

ScreenVertex* DrawList::add(std::shared_ptr<const Sheet> sheet, const std::optional<Rect>& clip, size_t quads,
                            bool plain) {
  const bool fits = !parts.empty() && parts.back().clip == clip && parts.back().sheet == sheet &&
                    parts.back().plain == plain;
  if (!fits) parts.push_back({std::move(sheet), clip, plain});
  parts.back().quads += quads;
  vertices.resize(vertices.size() + 4 * quads);
  return &vertices[vertices.size() - 4 * quads];
}
