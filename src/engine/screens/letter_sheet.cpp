#include "engine/screens/letter_sheet.h"

#include <algorithm>

namespace {
constexpr int smallest = 1024, largest = 4096, gap = 2 * LetterSheet::rim, corner = 4;

// Returns the pixels of a glyph with an empty border around it, as they are copied to the sheet.
LetterSheet::Painted withEmptyBorder(const LetterSheet::Place& place, const std::vector<uint8_t>& letter) {
  constexpr int edge = 2 * LetterSheet::rim;
  const int width = place.width + 2 * edge, height = place.height + 2 * edge;
  LetterSheet::Painted painted{place.x - edge, place.y - edge, width,
                               std::vector<uint8_t>(size_t(width) * height)};
  for (int y = 0; y < place.height; ++y)
    std::copy_n(&letter[size_t(y) * place.width], place.width,
                &painted.opacity[size_t(y + edge) * width + edge]);
  return painted;
}
}  // namespace

LetterSheet& letterSheet() {
  static LetterSheet sheet;
  return sheet;
}

int LetterSheet::width() {
  if (m_width == 0) clearSheet();
  return m_width;
}
int LetterSheet::height() {
  if (m_height == 0) clearSheet();
  return m_height;
}

void LetterSheet::clearSheet() {
  if (m_width == 0) m_width = m_height = smallest;
  m_places.clear();
  m_shelves.clear();
  m_bottom = corner;
  m_changes = {{.width = corner, .opacity = std::vector<uint8_t>(corner * corner, 255)}};
  ++m_generation;
}

bool LetterSheet::reserveSpace(int width, int height, int& x, int& y) {
  Shelf* best = nullptr;
  for (Shelf& shelf : m_shelves) {
    const bool fits =
        shelf.height >= height && shelf.height <= height + height / 4 + 2 && shelf.x + width < m_width;
    if (fits && (!best || shelf.height < best->height)) best = &shelf;
  }
  if (!best) {
    if (rim + width >= m_width || m_bottom + height >= m_height) return false;
    best = &m_shelves.emplace_back(Shelf{m_bottom, height, rim});
    m_bottom += height;
  }
  x = best->x;
  y = best->y;
  best->x += width;
  return true;
}

void LetterSheet::drawInBackground(const Font& font, uint32_t glyph, const Font::Look& look) {
  const Key key{&font, glyph, look};
  if (m_places.contains(key)) return;
  const auto [drawn, isNew] = m_drawn.try_emplace(key);
  if (isNew) m_drawing.add([&font, glyph, look, &to = drawn->second] { to = font.draw(glyph, look); });
}

const LetterSheet::Place& LetterSheet::findOrDraw(const Font& font, uint32_t glyph, const Font::Look& look) {
  if (m_width == 0) clearSheet();
  const Key key{&font, glyph, look};
  if (const auto known = m_places.find(key); known != m_places.end()) return known->second;

  if (m_drawn.contains(key)) m_drawing.finish();
  const auto ahead = m_drawn.extract(key);
  const Font::Drawn drawn = ahead ? std::move(ahead.mapped()) : font.draw(glyph, look);
  Place place{drawn.left, drawn.top, 0, 0, drawn.width, drawn.height};
  // Glyphs that are wider or higher than this, in pixels, are not drawn: they do not fit even on the largest
  // sheet.
  const int tallest = largest - corner - gap - rim;
  if (std::max(drawn.width, drawn.height) > tallest) place.width = place.height = 0;
  // Clear a full sheet: some glyphs may be unused by now. If the visible texts fill it again, make it larger.
  while (place.width > 0 && !reserveSpace(drawn.width + gap, drawn.height + gap, place.x, place.y)) {
    int& shorter = m_height > m_width ? m_width : m_height;
    if (std::exchange(m_wasCleared, true)) shorter = std::min(shorter * 2, largest);
    clearSheet();
  }
  place.x += rim;
  place.y += rim;
  if (place.width > 0) m_changes.push_back(withEmptyBorder(place, drawn.opacity));
  return m_places.emplace(key, place).first->second;
}
