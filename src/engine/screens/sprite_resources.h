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

// Pixels from which images are cut. iconSheet() has many images; every other sheet has only one.
class Sheet : public std::enable_shared_from_this<Sheet> {
 public:
  // Opens an image file. This reads only the size of the image; its pixels are loaded when they are needed.
  explicit Sheet(std::filesystem::path png);
  // Makes an empty sheet into which the graphics card draws. Only the card has its pixels, with the lowest
  // row first.
  Sheet(int width, int height);

  const unsigned id = ++s_made;

  int width = 0, height = 0;
  // Returns the pixels, with colours multiplied by their opacity. Without `wait`: null until they are loaded.
  const Pixels* pixels(bool wait) const;
  bool hasFile() const { return !m_file.empty(); }
  // Whether the sheet is so small that it can be loaded within a frame, without another thread.
  bool canLoadWithinFrame() const { return width * height <= 320 * 320; }
  // Whether the sheet can be drawn without a delay. If not, begins to load its pixels on another thread.
  bool isLoadedOrStartLoading() const;
  // If true, screens open even if their images are not loaded yet. In repeatable runs, a wait for images
  // would take a different time in each run.
  static inline bool neverWaitsForImages = false;
  // Moves the pixels to the caller, after pixels() has loaded them. The next pixels() reads the file again.
  Pixels takePixels() const;
  // Call this when the graphics card has freed the image: isLoadedOrStartLoading() then loads it again.
  void markUnloaded() const { m_opacity.clear(); }
  // Returns the sheet's opacity, from 0 to 255, at a point: (0, 0) is its upper left corner, (1, 1) its lower
  // right one.
  uint8_t opacity(Vector2 share) const;

 private:
  static inline unsigned s_made = 0;
  std::filesystem::path m_file;
  mutable std::future<Pixels> m_reading;
  mutable std::optional<Pixels> m_pixels;
  // Opacity of every fourth pixel in every fourth row, for opacity() after takePixels() has moved the pixels
  // away.
  mutable std::vector<uint8_t> m_opacity;
};

// A part of a sheet that shows one image.
struct SheetRegion {
  std::shared_ptr<const Sheet> sheet;
  Rect place;    // in pixels from the upper left corner of the sheet
  Vector2 size;  // in design pixels (a phone is 1242 wide)
  Edges edges;   // widths of the borders that do not stretch, in design pixels
  Colour tint;   // colour by which an Image component multiplies the pixels

  Rect uvRect() const;  // `place` as shares of the sheet's width and height
};

namespace SpriteResources {
// Returns the icon, portrait or other image with this name, or null. content/sprites.txt adds more names.
std::shared_ptr<const SheetRegion> getSprite(std::string_view name);
std::shared_ptr<const Sheet> iconSheet();  // the sheet with all small drawings of art/icons/frames
}  // namespace SpriteResources
