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
  // Makes a sheet that the graphics card draws. Only the graphics card has its pixels, and the first row is
  // the lowest.
  Sheet(int width, int height);

  const unsigned id = ++s_made;

  int width = 0, height = 0;
  // Returns the pixels, with colours multiplied by their opacity. Without `wait`, returns null while another
  // thread is still loading them.
  const Pixels* pixels(bool wait) const;
  bool hasFile() const { return !m_file.empty(); }
  // Whether the sheet is as small as an icon, and so can be loaded within a frame. Larger sheets are loaded
  // on another thread.
  bool isSmall() const { return width * height <= 320 * 320; }
  // Whether the sheet can be drawn without a delay: it is small, or its pixels are loaded. If they are not
  // loaded yet, this call begins to load them.
  bool isLoadedOrStartLoading() const;
  // True in runs without a window, and in repeatable runs: waiting for images that other threads are loading
  // takes a different time in each run.
  static inline bool neverWaitsForImages = false;
  // Moves the pixels to the caller, which gives them to the graphics card. If they are needed again, the file
  // is read again.
  Pixels takePixels() const;
  // Forgets that the image was loaded. Call this when the graphics card has freed it:
  // isLoadedOrStartLoading() then loads it again.
  void markUnloaded() const { m_opacity.clear(); }
  // Returns the image's opacity, from 0 to 255, at a point: (0, 0) is its upper left corner, (1, 1) its lower
  // right one.
  uint8_t opacity(Vector2 share) const;

 private:
  static inline unsigned s_made = 0;
  std::filesystem::path m_file;
  mutable std::future<Pixels> m_reading;
  mutable std::optional<Pixels> m_pixels;
  // Opacity of the image at some of its pixels. Touches need it after takePixels() has given the pixels away.
  mutable std::vector<uint8_t> m_opacity;
};

// A part of a sheet that shows one image.
struct SheetRegion {
  std::shared_ptr<const Sheet> sheet;
  Rect place;    // in pixels from the upper left corner of the sheet
  Vector2 size;  // in design pixels
  Edges edges;   // widths of the borders that do not stretch, in design pixels
  Colour tint;   // the image is always multiplied by this colour

  Rect textureRect() const;  // `place` as shares of the sheet's width and height
};

// Returns the image with this name, or null. Names are those of drawings in art/icons, portraits, resource
// paths, and those in content/sprites.txt.
std::shared_ptr<const SheetRegion> findSprite(std::string_view name);
std::shared_ptr<const Sheet> iconSheet();  // the sheet with all small drawings of art/icons/frames
