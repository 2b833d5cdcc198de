#include "engine/screens/letters.h"

#include <algorithm>

namespace {
constexpr int smallest = 1024, largest = 4096, gap = 2 * Letters::rim;

Letters::Place around(const Letters::Place& letter, int edge, int sheet) {
  const int x = std::max(letter.x - edge, 0), y = std::max(letter.y - edge, 0);
  return {.x = x,
          .y = y,
          .width = std::min(letter.x + letter.width + edge, sheet) - x,
          .height = std::min(letter.y + letter.height + edge, sheet) - y};
}
}  // namespace

Letters& letters() {
  static Letters letters;
  return letters;
}

const Letters::Sheet& Letters::sheet() {
  if (m_sheet.width == 0) begin(smallest);
  return m_sheet;
}

void Letters::begin(int size) {
  m_sheet.width = size;
  m_sheet.opacity.assign(size_t(size) * size_t(size), 0);
  m_places.clear();
  m_shelves = {{0, 4, 4}};
  m_bottom = 4;
  for (int y = 0; y < 3; ++y) std::fill_n(m_sheet.row(y), 3, 255);
  m_changes = {{.width = 4, .height = 4}};
  ++m_generation;
}

bool Letters::findRoom(int width, int height, int& x, int& y) {
  Shelf* best = nullptr;
  for (Shelf& shelf : m_shelves) {
    const bool fits =
        shelf.height >= height && shelf.height <= height + height / 4 + 2 && shelf.x + width <= m_sheet.width;
    if (fits && (!best || shelf.height < best->height)) best = &shelf;
  }
  if (!best) {
    if (width > m_sheet.width || m_bottom + height > m_sheet.width) return false;
    best = &m_shelves.emplace_back(Shelf{m_bottom, height, 0});
    m_bottom += height;
  }
  x = best->x;
  y = best->y;
  best->x += width;
  return true;
}

void Letters::drawAhead(const Font& font, uint32_t glyph, const Font::Look& look) {
  const Key key{&font, glyph, look};
  if (m_places.contains(key)) return;
  const auto [drawn, isNew] = m_drawn.try_emplace(key);
  if (isNew) m_drawing.add([&font, glyph, look, &to = drawn->second] { to = font.draw(glyph, look); });
}

const Letters::Place& Letters::find(const Font& font, uint32_t glyph, const Font::Look& look) {
  if (m_sheet.width == 0) begin(smallest);
  const Key key{&font, glyph, look};
  if (const auto known = m_places.find(key); known != m_places.end()) return known->second;

  if (m_drawn.contains(key)) m_drawing.finish();
  const auto ahead = m_drawn.extract(key);
  const Font::Drawn drawn = ahead ? std::move(ahead.mapped()) : font.draw(glyph, look);
  Place place{drawn.left, drawn.top, 0, 0, drawn.width, drawn.height};
  const int tallest = largest - 4 - gap;  // below the white corner
  if (std::max(drawn.width, drawn.height) > tallest) place.width = place.height = 0;
  // Once makes room for what is to be seen now. If that is not enough, the sheet has to grow.
  for (; place.width > 0 && !findRoom(drawn.width + gap, drawn.height + gap, place.x, place.y);
       m_restless = true)
    begin(m_restless ? std::min(m_sheet.width * 2, largest) : m_sheet.width);
  place.x += rim;
  place.y += rim;
  for (int y = 0; y < place.height; ++y) {
    std::copy_n(drawn.opacity.data() + static_cast<size_t>(y) * drawn.width, place.width,
                m_sheet.row(place.y + y) + place.x);
  }
  if (place.width > 0) m_changes.push_back(around(place, 2 * rim, m_sheet.width));
  return m_places.emplace(key, place).first->second;
}
