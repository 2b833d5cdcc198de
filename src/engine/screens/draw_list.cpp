#include "engine/screens/draw_list.h"

void DrawList::clear() {
  vertices.clear();
  parts.clear();
}

ScreenVertex* DrawList::add(const Sheet* sheet, const std::optional<Rect>& clip, size_t quads) {
  const bool fits = !parts.empty() && parts.back().clip == clip && parts.back().sheet == sheet;
  if (!fits) parts.push_back({sheet, clip});
  parts.back().quads += quads;
  vertices.resize(vertices.size() + 4 * quads);
  return &vertices[vertices.size() - 4 * quads];
}
