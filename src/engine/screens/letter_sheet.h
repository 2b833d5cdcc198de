#pragma once
#include <map>
#include <utility>

#include "engine/scene/vector.h"
#include "engine/screens/font.h"
#include "engine/system/other_threads.h"

// The glyph atlas of all texts. When generation() changes, it was cleared: look up all glyphs again.
class LetterSheet {
 public:
  struct Place {
    // The glyph's upper left corner, in pixels from the letter's start on the baseline; y points up.
    int left = 0, top = 0;
    int x = 0, y = 0, width = 0, height = 0;  // where the glyph lies on the sheet, in pixels
  };
  const Place& findOrDraw(const Font&, uint32_t glyph, const Font::Look&);
  // Begins to draw a glyph on another thread, so that it is ready when findOrDraw() needs it.
  void drawInBackground(const Font&, uint32_t glyph, const Font::Look&);
  unsigned generation() const { return m_generation; }
  // Call this after all visible texts have been drawn. Otherwise the sheet can become larger than necessary.
  void markAllTextsDrawn() { m_wasCleared = false; }
  int width(), height();  // of the sheet, in pixels
  // Pixels that are new on the sheet, such as a glyph with its empty border, in rows from the top.
  struct Painted {
    int x = 0, y = 0, width = 0;  // upper left corner and width of the new area on the sheet, in pixels
    std::vector<uint8_t> opacity;
    bool operator==(const Painted&) const = default;
  };
  // Returns the pixels that are new on the sheet since the last call, so that they can be copied to the
  // graphics card.
  std::vector<Painted> takeChanges() { return std::exchange(m_changes, {}); }

  // Width in pixels of the empty border that is drawn around each glyph. It makes the edges of rotated texts
  // smooth.
  static constexpr int rim = 1;
  // A white point of the sheet, in shares of the sheet's size. Plain colours are drawn with it.
  static constexpr Vector2 white{1e-4f, 1e-4f};

 private:
  struct Shelf {
    int y, height, x;
  };
  using Key = std::tuple<const Font*, uint32_t, Font::Look>;
  void clearSheet();
  bool reserveSpace(int width, int height, int& x, int& y);

  std::map<Key, Place> m_places;
  std::map<Key, Font::Drawn> m_drawn;  // glyphs from drawInBackground() that are not on the sheet yet
  std::vector<Shelf> m_shelves;
  std::vector<Painted> m_changes;
  int m_width = 0, m_height = 0, m_bottom = 0;
  unsigned m_generation = 0;
  bool m_wasCleared = false;  // whether the sheet was cleared since the last markAllTextsDrawn()
  TaskGroup m_drawing;
};

LetterSheet& letterSheet();
