#pragma once
#include <map>
#include <utility>

#include "engine/scene/vector.h"
#include "engine/screens/font.h"
#include "engine/system/other_threads.h"

// All letters that have been drawn so far, on one sheet. A letter comes when a text first needs it. When the
// sheet is full, it begins anew, and every text that was made from it has to be made again.
class LetterSheet {
 public:
  struct Place {
    int left = 0, top = 0;                    // from the pen to its upper left corner, in pixels
    int x = 0, y = 0, width = 0, height = 0;  // on the sheet
  };
  const Place& find(const Font&, uint32_t glyph, const Font::Look&);
  // Lets several threads draw what will be asked for next: whole texts are new when a screen opens.
  void drawAhead(const Font&, uint32_t glyph, const Font::Look&);
  unsigned generation() const { return m_generation; }
  void settle() { m_restless = false; }  // all texts that are to be seen have been made
  int width(), height();                 // of the sheet
  // A letter with what is empty round it: how far each pixel is covered, in rows from the top. Only the
  // graphics card keeps it.
  struct Painted {
    int x = 0, y = 0, width = 0;  // on the sheet
    std::vector<uint8_t> opacity;
    bool operator==(const Painted&) const = default;
  };
  // Since the last call. All else may still look as it did before the sheet began anew.
  std::vector<Painted> takeChanges() { return std::exchange(m_changes, {}); }

  // Round each letter nothing is painted, so that its edges are smooth when it is turned.
  static constexpr int rim = 1;
  // Its upper left corner is white, for what is drawn in plain colours.
  static constexpr Vector2 white{1e-4f, 1e-4f};

 private:
  struct Shelf {
    int y, height, x;
  };
  using Key = std::tuple<const Font*, uint32_t, Font::Look>;
  void begin();
  bool findRoom(int width, int height, int& x, int& y);

  std::map<Key, Place> m_places;
  std::map<Key, Font::Drawn> m_drawn;  // ahead, and not on the sheet yet
  std::vector<Shelf> m_shelves;
  std::vector<Painted> m_changes;
  int m_width = 0, m_height = 0, m_bottom = 0;
  unsigned m_generation = 0;
  bool m_restless = false;  // began anew while the texts of this frame were made
  TaskGroup m_drawing;
};

LetterSheet& letterSheet();
