#pragma once
#include <filesystem>
#include <future>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/formats/png.h"
#include "engine/scene/colour.h"
#include "engine/scene/vector.h"
#include "engine/screens/edges.h"

// Pixels that images are cut from: all frames together, a picture of its own, or what the screen showed.
class Sheet : public std::enable_shared_from_this<Sheet> {
 public:
  explicit Sheet(std::filesystem::path png);  // reads its size; the pixels when somebody wants them
  Sheet(int width, int height);  // drawn by the graphics card, which alone has it, with its rows from below

  const unsigned id = ++s_made;

  int width = 0, height = 0;
  // Colours are multiplied by their opacity, so that edges stay clean at every size. None while they are
  // still being read, unless told to wait.
  const Pixels* pixels(bool wait) const;
  bool hasFile() const { return !m_file.empty(); }
  // As icons are: a frame has time to read many. Whatever is larger is read beside the game, and screens stay
  // as they were until it is there.
  bool isSmall() const { return width * height <= 320 * 320; }
  bool isRead() const;  // also once the graphics card has them, and of what is small; begins to read them
  static inline bool loadsSynchronously = false;  // where nobody looks, or each run must be the same
  Pixels takePixels() const;  // for the graphics card: whoever wants them again reads the file again
  void forget() const { m_opacity.clear(); }  // the graphics card no longer has them
  uint8_t opacity(Vector2 share) const;       // at a place from its upper left corner

 private:
  static inline unsigned s_made = 0;
  std::filesystem::path m_file;
  mutable std::future<Pixels> m_reading;
  mutable std::optional<Pixels> m_pixels;
  mutable std::vector<uint8_t> m_opacity;  // stays when the pixels are taken: fingers ask for it
};

// One image on its sheet.
struct SheetRegion {
  std::shared_ptr<const Sheet> sheet;
  Rect place;    // in pixels from the sheet's upper left corner
  Vector2 size;  // in design pixels
  Edges edges;   // that do not stretch, in design pixels
  Colour tint;   // that it is always drawn in

  Rect shares() const;  // of the sheet
};

// An icon or frame of art/icons, a portrait, any other picture by its resource path, or what
// content/sprites.txt says that the name stands for; none if it is nothing of these. A picture's pixels go
// when nobody holds its cut any more.
std::shared_ptr<const SheetRegion> findSprite(std::string_view name);
std::shared_ptr<const Sheet> frameSheet();  // on which most frames lie
