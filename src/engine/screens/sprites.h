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

// A sheet of pixels from which one or several images are cut.
class Sheet : public std::enable_shared_from_this<Sheet> {
 public:
  // Opens an image file, but does not load its pixels yet.
  explicit Sheet(std::filesystem::path png);
  // Makes an empty sheet into which the graphics card draws, the lowest row first.
  Sheet(int width, int height);

  const unsigned id = ++s_made;

  int width = 0, height = 0;
  // Returns pixels with premultiplied alpha; without `wait`, null while they load.
  const Pixels* pixels(bool wait) const;
  bool hasFile() const { return !m_file.empty(); }
  bool canLoadWithinFrame() const { return width * height <= 320 * 320; }
  // Whether the sheet can be drawn at once. If not, starts to load its pixels.
  bool isLoadedOrStartLoading() const;
  // True in runs that have no window or must repeat exactly: loading times would make them differ.
  static inline bool neverWaitsForImages = false;
  // Moves the pixels to the caller. Call it only after pixels() has returned them.
  Pixels takePixels() const;
  // Call this when the graphics card has freed the image.
  void markUnloaded() const { m_opacity.clear(); }
  // Returns the opacity at a point: `share` is (0, 0) in the upper left corner.
  uint8_t opacity(Vector2 share) const;

 private:
  static inline unsigned s_made = 0;
  std::filesystem::path m_file;
  mutable std::future<Pixels> m_reading;
  mutable std::optional<Pixels> m_pixels;
  // Every fourth pixel's opacity, which remains after takePixels().
  mutable std::vector<uint8_t> m_opacity;
};

// A part of a sheet that shows one image.
struct SheetRegion {
  std::shared_ptr<const Sheet> sheet;
  Rect place;    // in pixels from the upper left corner of the sheet
  Vector2 size;  // in design pixels (a phone is 1242 wide)
  Edges edges;   // widths of the borders that do not stretch, in design pixels
  Colour tint;   // the image is always multiplied by this colour

  Rect textureRect() const;  // `place` as shares of the sheet's width and height
};

// Returns the image with this name, such as an icon; null if there is none.
std::shared_ptr<const SheetRegion> findSprite(std::string_view name);
std::shared_ptr<const Sheet> iconSheet();  // the sheet with all small drawings of art/icons/frames
