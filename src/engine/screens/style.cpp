#include "engine/screens/style.h"

#include <map>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/fields/fields.h"
#include "engine/fields/numbers.h"
#include "engine/formats/utf8.h"
#include "engine/screens/sprite_resources.h"
#include "engine/system/log.h"

namespace {
struct ColourRow {
  FreeText name;
  Colour colour;
  WORDS(name, colour)
  FIELDS(name, colour)
};
std::map<std::string, float, std::less<>>& namedSizes() {
  static std::map<std::string, float, std::less<>> sizes;
  return sizes;
}
struct Sizes {
  bool addExtraValue(std::string_view name, std::string_view value) {
    TextSize size;
    if (!size.parse(value)) return false;
    namedSizes()[std::string(name)] = size.pixels;
    return true;
  }
  FIELDS()
};
struct FontRow {
  FreeText name, file, other;
  float share = 1;
  std::vector<FreeText> rest;
  WORDS(name, file)
  FIELDS(name, file, other, share, rest)
};
struct Edge {
  Colour colour;
  float width = 0;
  WORDS(colour, width)
  FIELDS(colour, width)
};
struct Drop {
  Colour colour;
  float x = 0, y = 0;
  WORDS(colour, x, y)
  FIELDS(colour, x, y)
};
struct TextRow {
  FreeText name, font;
  TextSize size;
  Colour colour;
  Edge outline;
  Drop shadow;
  bool bold = false, italic = false, resizeTextForBestFit = false;
  FreeText behind;
  WORDS(name)
  FIELDS(name, font, size, colour, outline, shadow, bold, italic, resizeTextForBestFit, behind)
};
struct PictureRow {
  FreeText key;
  Sprite sprite;
  float size = 1.2f;
  bool tinted = false;
  WORDS(key, sprite)
  FIELDS(key, sprite, size, tinted)
};
struct StyleFile {
  std::vector<ColourRow> colours;
  Sizes sizes;
  std::vector<FontRow> fonts;
  std::vector<TextRow> texts;
  std::vector<PictureRow> pictures;
  FIELDS(colours, sizes, fonts, texts, pictures)
};

struct Style {
  std::map<std::string, FontFamily, std::less<>> fonts;
  std::map<std::string, TextStyle, std::less<>> texts;
  std::map<std::string, InlineImageInfo> pictures;  // by their keys in small letters
};
Style& loadedStyle() {
  static Style style;
  return style;
}

const bool registeredAtStart = registerRecordToCheck<StyleFile>("style") && registerNames("text style", [] {
                                 if (loadedStyle().texts.empty()) loadStyle();
                                 std::vector<std::string> names;
                                 for (auto& [name, text] : loadedStyle().texts) names.push_back(name);
                                 return names;
                               });

// Returns the font of this file. It stays open for ever, because letters on the letter sheet belong to it.
std::shared_ptr<const Font> openFont(const std::string& file) {
  static std::map<std::string, std::shared_ptr<const Font>> open;
  auto& font = open[file];
  if (!font) {
    const auto dot = file.rfind('.');
    const auto path = resources().file(file.substr(0, dot), file.substr(dot));
    if (path.empty())
      throw std::runtime_error("content/style.txt names a font file that does not exist: " + file);
    font = std::make_shared<Font>(path);
  }
  return font;
}

template <class Map>
auto& findOrThrow(Map& all, const std::string& name, const std::string& row) {
  const auto found = all.find(name);
  if (found == all.end())
    throw std::runtime_error("content/style.txt: " + row + " names '" + name +
                             "', which is not defined above it");
  return found->second;
}
}  // namespace

void loadStyle() {
  const auto file = resources().load<StyleFile>("style");
  Style& s = loadedStyle();
  for (auto& row : file.fonts) {
    FontFamily& family = s.fonts[row.name];
    family = {openFont(row.file), row.share, nullptr, {}};
    if (!row.other.empty()) family.other = &findOrThrow(s.fonts, row.other, row.name);
    for (auto& rest : row.rest) family.fallbacks.push_back(&findOrThrow(s.fonts, rest, row.name));
  }
  for (auto& row : file.texts) {
    TextStyle& text = s.texts[row.name];
    text = {&findOrThrow(s.fonts, row.font, row.name),
            row.size.pixels,
            row.colour,
            row.outline.width,
            row.outline.colour,
            {row.shadow.x, -row.shadow.y},
            row.shadow.colour,
            row.bold,
            row.italic,
            row.resizeTextForBestFit,
            row.behind.empty() ? nullptr : &findOrThrow(s.texts, row.behind, row.name)};
  }
  for (auto& row : file.pictures) s.pictures[lowerCase(row.key)] = {row.sprite, row.size, row.tinted};
}

bool TextSize::parse(std::string_view text) {
  if (const auto named = namedSizes().find(text); named != namedSizes().end()) {
    pixels = named->second;
    return true;
  }
  return parseNumber(text, pixels);
}

std::string TextSize::print() const { return numberText(pixels); }

const TextStyle& textStyle(std::string_view name) {
  auto& texts = loadedStyle().texts;
  const auto found = texts.find(name.empty() ? "body" : name);
  if (found != texts.end()) return found->second;
  logError("there is no text style '" + std::string(name) + "' in content/style.txt");
  const auto body = texts.find("body");
  // Store the style "body" under the unknown name, so that the error is logged only once.
  return texts[std::string(name)] = body == texts.end() ? TextStyle() : body->second;
}

const InlineImageInfo* InlineImageSet::GetByKey(std::string_view key) {
  auto& pictures = loadedStyle().pictures;
  const std::string small = lowerCase(key);
  if (const auto found = pictures.find(small); found != pictures.end()) return &found->second;
  if (!SpriteResources::getSprite(key)) return nullptr;
  return &(pictures[small] = {std::string(key)});
}
