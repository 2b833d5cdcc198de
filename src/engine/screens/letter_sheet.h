#pragma once
#include <map>
#include <utility>

#include "engine/scene/vector.h"
#include "engine/screens/font.h"
#include "engine/system/other_threads.h"

// All glyphs that texts have needed so far, on one sheet. When it is full, it is cleared and gets another
// generation(). Every text that was made before then has to be made again.
class LetterSheet {
 public:
  struct Place {
    int left = 0, top = 0;                    // from the pen's position to the upper left corner, in pixels
    int x = 0, y = 0, width = 0, height = 0;  // where the glyph lies on the sheet, in pixels
  };
  const Place& find(const Font&, uint32_t glyph, const Font::Look&);
  // Draws a glyph on another thread, because find() will soon ask for it. When a screen opens, whole texts
  // are new.
  void drawInBackground(const Font&, uint32_t glyph, const Font::Look&);
  unsigned generation() const { return m_generation; }
  void settle() { m_restless = false; }  // call it when all visible texts have been made
  int width(), height();                 // of the sheet, in pixels
  // The pixels of a glyph with its empty border, in rows from the top. They are not kept: only the graphics
  // card has the whole sheet.
  struct Painted {
    int x = 0, y = 0, width = 0;  // where the glyph lies on the sheet, in pixels
    std::vector<uint8_t> opacity;
    bool operator==(const Painted&) const = default;
  };
  // Returns the glyphs that are new since the last call. If the sheet was cleared, its other pixels may still
  // be the old ones.
  std::vector<Painted> takeChanges() { return std::exchange(m_changes, {}); }

  // Width in pixels of the empty border around a glyph. It makes the edges of turned texts smooth.
  static constexpr int rim = 1;
  // The upper left corner of the sheet is white. What is drawn in plain colours uses this place.
  static constexpr Vector2 white{1e-4f, 1e-4f};

 private:
  struct Shelf {
    int y, height, x;
  };
  using Key = std::tuple<const Font*, uint32_t, Font::Look>;
  void clearSheet();
  bool findSpace(int width, int height, int& x, int& y);

  std::map<Key, Place> m_places;
  std::map<Key, Font::Drawn> m_drawn;  // drawn in advance, and not on the sheet yet
  std::vector<Shelf> m_shelves;
  std::vector<Painted> m_changes;
  int m_width = 0, m_height = 0, m_bottom = 0;
  unsigned m_generation = 0;
  bool m_restless = false;  // whether the sheet was cleared since the last settle()
  TaskGroup m_drawing;
};

LetterSheet& letterSheet();
