#include "engine/screens/sprite_resources.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/damage.h"
#include "engine/content/pattern.h"
#include "engine/content/resources.h"
#include "engine/screens/smart_text.h"
#include "engine/system/log.h"
#include "engine/system/other_threads.h"

namespace {
struct IconRow {
  Sprite name;
  // Left, top, width and height on the sheet, in pixels: `right` holds the width, and `bottom` the height.
  Edges place;
  Vector2 size;
  Edges edges;
  bool alone = false;  // whether the icon has a file of its own
  WORDS(name)
  FIELDS(name, place, size, edges, alone)
};

using Cuts = std::map<std::string, std::shared_ptr<const SheetRegion>, std::less<>>;

struct Icons {
  std::shared_ptr<const Sheet> sheet;
  Cuts cuts;
  std::map<std::string, IconRow, std::less<>> alone;
};

Icons readIcons() {
  Icons all;
  const auto picture = resources().file("Icons", ".png");
  if (picture.empty()) {
    logError("Icons.png, the sheet with all frames, is missing: run tools/build, which draws it");
    return all;
  }
  all.sheet = std::make_shared<Sheet>(picture);
  for (auto& row : resources().table<IconRow>("Icons")) {
    if (row.alone) {
      all.alone[row.name] = row;
      continue;
    }
    all.cuts[row.name] = std::make_shared<SheetRegion>(
        SheetRegion{all.sheet,
                    {row.place.left, row.place.top, row.place.right, row.place.bottom},
                    row.size,
                    row.edges,
                    {}});
  }
  return all;
}

const Icons& icons() {
  static const Icons icons = [] {
    try {
      return readIcons();
    } catch (...) {
      logFailure(std::current_exception());
      return Icons();
    }
  }();
  return icons;
}

// Only every fourth pixel's opacity is kept, across and down: enough to tell whether a finger hits the image.
constexpr int grain = 4;

// Reads an image, and multiplies its colours by their opacity. A damaged file gives a transparent image.
Pixels readPremultipliedOrBlank(const std::filesystem::path& png, int width, int height) {
  Pixels pixels;
  try {
    pixels = readPng(png);
  } catch (...) {
    logCaughtFileError(png);
    pixels = Pixels(width, height);
  }
  // Multiply colours by their opacity, so that edges are clean at every size.
  for (size_t i = 0; i < pixels.rgba.size(); i += 4) {
    const unsigned alpha = pixels.rgba[i + 3];
    if (alpha == 255) continue;
    for (size_t j = i; j < i + 3; ++j)
      pixels.rgba[j] = static_cast<uint8_t>((pixels.rgba[j] * alpha + 127) / 255);
  }
  return pixels;
}

// Reads width and height of a PNG file from its 17th to 24th byte, without decoding the pixels.
Vector2 sizeInFile(const std::filesystem::path& png) {
  std::array<unsigned char, 24> head{};
  std::ifstream(png, std::ios::binary).read(reinterpret_cast<char*>(head.data()), head.size());
  const auto number = [&](size_t at) { return static_cast<float>(head[at + 2] << 8 | head[at + 3]); };
  const Vector2 size{number(16), number(20)};
  if (head[1] != 'P' || head[2] != 'N' || head[3] != 'G' || size.x == 0 || size.y == 0)
    throw std::runtime_error(png.string() + ": not a PNG picture");
  return size;
}
}  // namespace

Sheet::Sheet(std::filesystem::path png) : m_file(std::move(png)) {
  const Vector2 size = sizeInFile(m_file);
  width = static_cast<int>(size.x);
  height = static_cast<int>(size.y);
}
Sheet::Sheet(int w, int h) : width(w), height(h) {}

const Pixels* Sheet::pixels(bool wait) const {
  if (m_pixels) return &*m_pixels;
  if (!wait && !m_reading.valid()) {
    m_reading = onAnotherThread(
        [png = m_file, w = width, h = height] { return readPremultipliedOrBlank(png, w, h); });
  }
  const bool isReady =
      m_reading.valid() && m_reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  if (!wait && !isReady) return nullptr;
  // Read a small image on this thread: the worker threads may have to read many large images first.
  const bool isRead = isReady || (m_reading.valid() && !canLoadWithinFrame());
  m_pixels = isRead ? m_reading.get() : readPremultipliedOrBlank(m_file, width, height);
  m_reading = {};
  return &*m_pixels;
}

bool Sheet::isLoadedOrStartLoading() const {
  return neverWaitsForImages || !hasFile() || this == SpriteResources::iconSheet().get() ||
         !m_opacity.empty() || pixels(false) || canLoadWithinFrame();
}

Pixels Sheet::takePixels() const {
  m_opacity.clear();
  for (int y = 0; y < height; y += grain) {
    const uint8_t* row = m_pixels->row(y);
    for (int x = 0; x < width; x += grain) m_opacity.push_back(row[x * 4 + 3]);
  }
  return *std::exchange(m_pixels, {});
}

uint8_t Sheet::opacity(Vector2 share) const {
  const auto at = [](float share, int length) {
    return size_t(std::clamp(int(share * float(length)), 0, length - 1));
  };
  const size_t x = at(share.x, width), y = at(share.y, height);
  if (m_opacity.empty()) return pixels(true)->row(int(y))[x * 4 + 3];
  return m_opacity[y / grain * size_t((width + grain - 1) / grain) + x / grain];
}

Rect SheetRegion::uvRect() const {
  const auto w = static_cast<float>(sheet->width), h = static_cast<float>(sheet->height);
  return {place.x / w, place.y / h, place.width / w, place.height / h};
}

std::shared_ptr<const Sheet> SpriteResources::iconSheet() { return icons().sheet; }

namespace {
std::shared_ptr<const Sheet> openPicture(std::string_view name, bool isIcon) {
  // Names without a file. They are stored, because searching for files is slow.
  static std::set<std::string, std::less<>> none;
  if (none.contains(name)) return {};
  auto file = resources().file((isIcon ? "Icons/" : "Portraits/") + std::string(name), ".png");
  if (file.empty()) file = resources().file(name, ".png");
  if (file.empty()) {
    // In a preview, search again each time: somebody may add the missing file while the preview runs.
    if (!SmartText::showsSamples) none.emplace(name);
    return {};
  }
  try {
    return std::make_shared<Sheet>(file);
  } catch (...) {
    logCaughtFileError(file);
    return {};
  }
}

std::shared_ptr<const SheetRegion> findPicture(std::string_view name) {
  static std::map<std::string, std::weak_ptr<const Sheet>, std::less<>> sheets;
  const auto icon = icons().alone.find(name);
  const bool isIcon = icon != icons().alone.end();
  const auto known = sheets.find(name);
  auto sheet = known == sheets.end() ? nullptr : known->second.lock();
  if (!sheet) {
    sheet = openPicture(name, isIcon);
    if (!sheet) return {};
    sheets.insert_or_assign(std::string(name), sheet);
  }
  const Vector2 pixels{static_cast<float>(sheet->width), static_cast<float>(sheet->height)};
  const Vector2 size = isIcon ? icon->second.size : pixels;
  const Edges edges = isIcon ? icon->second.edges : Edges();
  return std::make_shared<const SheetRegion>(
      SheetRegion{std::move(sheet), {0, 0, pixels.x, pixels.y}, size, edges, {}});
}

// A line of content/sprites.txt: names the picture for sprites that have none of their own.
struct StandIn {
  FreeText sprite;  // pattern for names of sprites; * stands for any text
  Sprite picture;
  Colour tint;
  WORDS(sprite, picture, tint)
  FIELDS(sprite, picture, tint)
};

std::shared_ptr<const SheetRegion> findStandIn(std::string_view name) {
  static const auto lines =
      resources().has("sprites") ? resources().table<StandIn>("sprites") : std::vector<StandIn>();
  for (const StandIn& line : lines) {
    if (!matchPattern(name, line.sprite) || line.picture == name) continue;
    const auto picture = SpriteResources::getSprite(line.picture);
    if (!picture) return {};
    auto tinted = std::make_shared<SheetRegion>(*picture);
    tinted->tint = picture->tint * line.tint;
    return tinted;
  }
  return {};
}

std::vector<std::string> allPictures() {
  std::vector<std::string> names;
  for (auto& [name, _] : icons().cuts) names.push_back(name);
  for (auto& [name, _] : icons().alone) names.push_back(name);
  for (auto& path : resources().all("Portraits")) names.push_back(path.substr(path.rfind('/') + 1));
  return names;
}

// Registers sprites for the content check. If content misspells one, the check suggests a name from
// allPictures().
const bool registeredAtStart =
    registerNames("sprite", allPictures) &&
    registerNameCheck("sprite",
                      [](std::string_view name) { return bool(SpriteResources::getSprite(name)); }) &&
    registerTableToCheck<IconRow>("Icons") && registerTableToCheck<StandIn>("sprites");
}  // namespace

std::shared_ptr<const SheetRegion> SpriteResources::getSprite(std::string_view name) {
  if (name.empty()) return {};
  const auto icon = icons().cuts.find(name);
  if (icon != icons().cuts.end()) return icon->second;
  if (auto picture = findPicture(name)) return picture;
  return findStandIn(name);
}
