#include "engine/screens/smart_text.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "engine/screens/letter_sheet.h"
#include "engine/screens/rect.h"
#include "engine/screens/set_if_different.h"

DEFINE_COMPONENT(SmartText)

bool SmartText::showsSamples = false;

Translation& translation() {
  static Translation translation;
  return translation;
}

bool TextAlignment::parse(std::string_view text) {
  TextAlignment place;
  while (!text.empty()) {
    const size_t dash = std::min(text.find('-'), text.size());
    const std::string_view word = text.substr(0, dash);
    if (word == "left")
      place.x = 0;
    else if (word == "right")
      place.x = 1;
    else if (word == "top")
      place.y = 1;
    else if (word == "bottom")
      place.y = 0;
    else if (word != "centre")
      return false;
    text.remove_prefix(std::min(dash + 1, text.size()));
  }
  *this = place;
  return true;
}

std::string TextAlignment::print() const {
  const std::string across = x == 0   ? "left"
                             : x == 1 ? "right"
                                      : "",
                    up = y == 1   ? "top"
                         : y == 0 ? "bottom"
                                  : "";
  if (across.empty() && up.empty()) return "centre";
  return up + (up.empty() || across.empty() ? "" : "-") + across;
}

// Shows the text from content, unless code has already set another one.
void SmartText::created() {
  if (text.empty()) text = showsSamples && label.text.empty() ? sample : label.text;
}

// Shows the text in the current language. Does nothing if code has set another text.
void SmartText::translate() {
  if (m_words) {
    if (text == m_translated) text = m_translated = withCapitalsIfSet(m_words());
    return;
  }
  if (!label.isKey || (text != label.text && text != m_translated) || !translation().find) return;
  text = m_translated = withCapitalsIfSet(translation().find(label.text));
}

// Returns the words in capitals if `capitals` is set, otherwise unchanged. Tags stay as they are.
std::string SmartText::withCapitalsIfSet(std::string words) const {
  if (!capitals) return words;
  std::string large;
  for (size_t at = 0; at < words.size();) {
    const size_t tag = std::min(words.find('<', at), words.size());
    const size_t behind = std::min(words.find('>', tag), words.size() - 1) + 1;
    large += upperCase(std::string_view(words).substr(at, tag - at)) + words.substr(tag, behind - tag);
    at = behind;
  }
  return large;
}

void SmartText::setTranslatedText(std::function<std::string()> words) {
  m_words = std::move(words);
  text = m_translated = withCapitalsIfSet(m_words());
}

void SmartText::copiedFrom(const Component& original) {
  const auto& other = static_cast<const SmartText&>(original);
  text = other.text;
  m_translated = other.m_translated;
  m_words = other.m_words;
}

void SmartText::enabled() {
  translate();
  on(translation().changed, &SmartText::translate);
}

const SmartTextGenerator& SmartText::shaped() {
  const TextStyle& look = textStyle(style);
  if (m_shapedStyle != &look || m_shapedFrom != text || m_shapedRichText != richText ||
      m_language != Font::language) {
    m_shapedStyle = &look;
    m_shapedFrom = text;
    m_shapedRichText = richText;
    m_language = Font::language;
    m_shaped.shape(text, look, richText);
    m_measured[0].size = m_measured[1].size = -1;
  }
  return m_shaped;
}

int SmartText::normalLetterSizeInPixels() const {
  const Canvas* c = canvas();
  return static_cast<int>((size.pixels > 0 ? size.pixels : textStyle(style).size) * (c ? c->scale() : 1) +
                          1e-3f);
}

Vector2 SmartText::measure(int pixelSize, std::optional<float> width) {
  const SmartTextGenerator& letters = shaped();
  Measure& known = m_measured[width.has_value()];
  if (known.size == pixelSize && known.width == width) return known.result;
  Vector2 sum;
  for (const TextLine& line : letters.lines(pixelSize, width)) {
    sum.x = std::max(sum.x, line.width);
    sum.y += letters.distanceFromLineAbove(line, sum.y == 0, lineSpacing);
  }
  known = {pixelSize, width, sum};
  return sum;
}

Vector2 SmartText::sizeWithoutWrapping() {
  const Canvas* c = canvas();
  return measure(normalLetterSizeInPixels(), {}) / (c ? c->scale() : 1);
}

int SmartText::shownLetterSize(Vector2 box) {
  return hasBestFit() ? CalculateBestFitFontSize(box) : normalLetterSizeInPixels();
}

int SmartText::characters() {
  return static_cast<int>(
      std::ranges::count_if(shaped().letters, [](const Letter& l) { return l.character != '\n'; }));
}

SizeRequest SmartText::sizeRequest(Axis axis) {
  const Canvas* c = canvas();
  const float scale = c ? c->scale() : 1;
  const bool narrow = wrap && axis == Axis::Up;
  const Vector2 needed = measure(normalLetterSizeInPixels(),
                                 narrow ? std::optional(ScreenPart::size().x * scale + 0.5f) : std::nullopt);
  return {.minimum = 0, .preferred = along(needed, axis) / scale};
}

bool SmartText::hasBestFit() const {
  return resizeTextForBestFit.value_or(textStyle(style).resizeTextForBestFit);
}

// Returns the letter size in pixels at which the text fills the box, but at most its normal size.
int SmartText::CalculateBestFitFontSize(Vector2 box) {
  const int most = normalLetterSizeInPixels();
  const Canvas* c = canvas();
  int low = static_cast<int>(resizeTextMinSize * (c ? c->scale() : 1)), high = most + 1;
  if (!wrap) {
    // Sizes of rectangles are not whole pixels: allow half a pixel.
    const auto share = [&](int size) {
      const Vector2 needed = measure(size, {});
      return std::min((box.x + 0.5f) / std::max(needed.x, 1.f), (box.y + 0.5f) / std::max(needed.y, 1.f));
    };
    if (share(most) >= 1) return most;
    const int middle = std::max(1, (low + high) / 2);
    return std::clamp(static_cast<int>(share(middle) * static_cast<float>(middle)), 0, most);
  }
  int best = low;
  while (low <= high) {
    const int middle = (low + high) / 2;
    if (measure(middle, box.x + 0.5f).y > box.y + 0.5f) {
      high = middle - 1;
      if (low >= middle) break;
    } else {
      low = middle + 1;
      best = std::max(best, middle);
      if (middle >= high) break;
    }
  }
  return best;
}

// Returns the scale for drawing glyphs. It stays the same while the text grows or shrinks: new glyphs would
// be slow.
float SmartText::updateGlyphScale(const ScreenNode& node) {
  const ScreenMatrix& m = node.matrix;
  const float stretch = std::sqrt(std::abs(m.a * m.d - m.b * m.c)) / node.canvas->scale();
  if (std::abs(stretch - m_lastStretch) < 1e-3f && stretch > 0.1f)
    m_sharpness = std::abs(stretch - 1) < 1e-3f ? 1 : stretch;
  m_lastStretch = stretch;
  return m_sharpness;
}

bool SmartText::hasLookChanged(const ScreenNode& node) {
  const Look look{&textStyle(style),
                  colour,
                  size.pixels,
                  resizeTextMinSize,
                  lineSpacing,
                  node.canvas->scale(),
                  updateGlyphScale(node),
                  node.size,
                  node.object.rect->pivot,
                  align,
                  wrap,
                  truncate,
                  hasBestFit(),
                  alignByGeometry,
                  richText,
                  visible,
                  letterSheet().generation()};
  const bool isOtherText = setIfDifferent(m_shownText, text);
  return setIfDifferent(m_shown, look) || isOtherText;
}

// One of the passes in which a text is drawn: a shadow, an outline or the letters themselves, which come
// last.
struct SmartText::Layer {
  Colour colour;
  float outline = 0;  // width in pixels
  Vector2 shift;
  bool letter = false;  // whether this layer is the text itself, not its outline or shadow
};

std::vector<SmartText::Layer> SmartText::layers(float shrunk) const {
  const TextStyle& look = textStyle(style);
  const Colour own = colour.value_or(look.colour);
  std::vector<Layer> layers;
  const auto surround = [&](const TextStyle& with) {
    const float outline = with.outline * shrunk;
    if (with.shadow != Vector2{}) {
      const Vector2 shift{std::round(with.shadow.x * shrunk), std::round(with.shadow.y * shrunk)};
      layers.push_back({with.shadowColour.faded(own.a), outline, shift});
    }
    if (outline > 0) layers.push_back({with.outlineColour.faded(own.a), outline, {}});
  };
  if (look.behind) surround(*look.behind);
  surround(look);
  layers.push_back({own, 0, {}, true});
  return layers;
}

std::pair<float, float> SmartText::emptyEdgesOf(const TextLine& line, int pixelSize) const {
  if (line.first == line.end) return {};
  // Returns where the visible part of a letter begins and ends, and the letter's whole width, all in pixels.
  const auto ink = [&](const Letter& letter) {
    const int size = m_shaped.fontSizeOf(letter, pixelSize);
    const float advance = m_shaped.advance(letter, pixelSize);
    if (letter.image || letter.glyphs == 0) return std::array{0.f, advance, advance};
    const LetterStyle& own = m_shaped.styles[letter.style];
    const auto& place = letterSheet().findOrDraw(*letter.font, m_shaped.glyphs[letter.firstGlyph].id,
                                                 {size, 0, own.bold, own.italic});
    return std::array{static_cast<float>(place.left), static_cast<float>(place.left + place.width), advance};
  };
  const auto first = ink(m_shaped.letters[line.first]), last = ink(m_shaped.letters[line.end - 1]);
  return {first[0], last[2] - last[1]};
}

static Font::Look lookOf(const LetterStyle& own, int size, float outline, float sharpness) {
  return {static_cast<int>(std::lround(static_cast<float>(size) * sharpness)),
          static_cast<int>(std::lround(outline * sharpness * 64)), own.bold, own.italic};
}

// Returns the whole pixel at which a glyph begins. `look.aside` becomes the rest, in 1/64 pixel.
static float splitAtWholePixel(float x, Font::Look& look) {
  const int steps = look.size >= SmartTextGenerator::smallestAtWholePixels       ? 1
                    : look.size >= SmartTextGenerator::smallestAtWholePixels / 2 ? 2
                                                                                 : 4;
  const float place = std::round(x * static_cast<float>(steps)) / static_cast<float>(steps),
              pixel = std::floor(place);
  look.aside = static_cast<int>((place - pixel) * 64);
  return pixel;
}

void SmartText::build(const ScreenNode& node, Mesh& mesh) {
  const float scale = node.canvas->scale();
  const Vector2 box = node.size * scale;
  const int fitted = shownLetterSize(box);
  const SmartTextGenerator& set = shaped();
  auto lines = set.lines(fitted, wrap ? std::optional(box.x + 0.5f) : std::nullopt);
  float total = 0;
  for (size_t i = 0; i < lines.size(); ++i) {
    const float next = total + set.distanceFromLineAbove(lines[i], i == 0, lineSpacing);
    if (truncate && next > box.y + 0.5f)
      lines.resize(i);
    else
      total = next;
  }

  mesh.unit = 1 / (scale * m_sharpness);
  mesh.sharp = true;
  const Vector2 corner = node.size * node.object.rect->pivot * -scale;
  const float upper = std::floor(corner.y + box.y - (1 - align.y) * (box.y - total));
  struct Placed {
    const Letter& letter;
    Vector2 pen;
  };
  std::vector<Placed> placed;
  float y = upper;
  for (const TextLine& line : lines) {
    y -= set.distanceFromLineAbove(line, &line == lines.data(), lineSpacing);
    const auto [before, behind] = alignByGeometry ? emptyEdgesOf(line, fitted) : std::pair(0.f, 0.f);
    Vector2 pen{std::floor(corner.x + (box.x - line.width + before + behind) * align.x - before),
                y + line.height - set.baseline(line.height)};
    for (size_t i = line.first; i < line.end; ++i) {
      placed.push_back({set.letters[i], pen});
      pen.x += set.advance(set.letters[i], fitted);
    }
  }
  const auto all = layers(static_cast<float>(fitted) / textStyle(style).size);
  for (const Layer& layer : all) {
    for (const auto& [letter, pen] : placed) {
      forEachGlyph(letter, pen, set.fontSizeOf(letter, fitted), layer,
                   [&font = letter.font](uint32_t glyph, const Font::Look& look, Vector2) {
                     letterSheet().drawInBackground(*font, glyph, look);
                   });
    }
  }
  mesh.characterCount = static_cast<int>(placed.size());
  const int shown = visible < 0 ? mesh.characterCount : std::min(visible, mesh.characterCount);
  for (const Layer& layer : all) {
    for (int i = 0; i < shown; ++i) {
      const auto& [letter, pen] = placed[static_cast<size_t>(i)];
      add(mesh, letter, pen, set.fontSizeOf(letter, fitted), layer, i);
    }
  }
}

void SmartText::add(Mesh& mesh, const Letter& letter, Vector2 pen, int size, const Layer& layer,
                    int character) {
  if (!letter.image)
    addGlyphs(mesh, letter, pen, size, layer, character);
  else if (layer.letter)
    addInlineImage(mesh, letter, pen, size, layer.colour, character);
}

// Calls `draw` for the glyphs of the letter and its accents, with each glyph's id, look and position in
// pixels.
template <class Draw>
void SmartText::forEachGlyph(const Letter& letter, Vector2 pen, int size, const Layer& layer,
                             Draw draw) const {
  const auto em = static_cast<float>(size);
  Font::Look look = lookOf(m_shaped.styles[letter.style], size, layer.outline, m_sharpness);
  for (uint32_t g = letter.firstGlyph; g < letter.firstGlyph + letter.glyphs; ++g) {
    const Font::Glyph& glyph = m_shaped.glyphs[g];
    const Vector2 at = (pen + Vector2{glyph.x, glyph.y} * em + layer.shift) * m_sharpness;
    const float left = splitAtWholePixel(at.x, look);
    draw(glyph.id, look, Vector2{left, std::round(at.y)});
    pen.x += glyph.advance * em;
  }
}

void SmartText::addGlyphs(Mesh& mesh, const Letter& letter, Vector2 pen, int size, const Layer& layer,
                          int character) {
  const LetterStyle& own = m_shaped.styles[letter.style];
  forEachGlyph(letter, pen, size, layer, [&](uint32_t glyph, const Font::Look& look, Vector2 at) {
    const LetterSheet::Place& place = letterSheet().findOrDraw(*letter.font, glyph, look);
    if (place.width == 0) return;
    constexpr int rim = LetterSheet::rim;
    const float left = at.x + static_cast<float>(place.left - rim),
                top = at.y + static_cast<float>(place.top + rim);
    const auto w = static_cast<float>(place.width + 2 * rim), h = static_cast<float>(place.height + 2 * rim);
    const Vector2 whole{static_cast<float>(letterSheet().width()),
                        static_cast<float>(letterSheet().height())};
    const Vector2 from{static_cast<float>(place.x - rim) / whole.x,
                       static_cast<float>(place.y - rim) / whole.y};
    ScreenVertex* v = mesh.add(nullptr);
    for (const Vector2 share : {Vector2{0, 0}, Vector2{1, 0}, Vector2{1, 1}, Vector2{0, 1}}) {
      v->at = {left + w * share.x, top - h * (1 - share.y)};
      v->uv = {from.x + w / whole.x * share.x, from.y + h / whole.y * (1 - share.y)};
      v->colour = (layer.letter ? own.colour.value_or(layer.colour) : layer.colour).bytes();
      v->look.flat = layer.letter ? 0 : 255;
      ++v;
    }
    mesh.characters.push_back(character);
  });
}

// Adds an image within the text. Its middle is as high as the middle of capital letters.
void SmartText::addInlineImage(Mesh& mesh, const Letter& letter, Vector2 pen, int size, Colour tint,
                               int character) {
  const auto cut = SpriteResources::getSprite(letter.image->sprite);
  if (!cut) return;
  const LetterStyle& own = m_shaped.styles[letter.style];
  const float height = static_cast<float>(size) * letter.image->size, width = height * letter.ratio;
  const float middle = pen.y + static_cast<float>(size) * 0.36f;
  const Rect uv = cut->uvRect();
  ScreenVertex* v = mesh.add(cut);
  for (const Vector2 share : {Vector2{0, 0}, Vector2{1, 0}, Vector2{1, 1}, Vector2{0, 1}}) {
    v->at = Vector2{pen.x + width * share.x, middle + height * (share.y - 0.5f)} * m_sharpness;
    v->uv = {uv.x + uv.width * share.x, uv.y + uv.height * (1 - share.y)};
    v->colour = (letter.image->tinted ? own.colour.value_or(tint) : Colour{1, 1, 1, tint.a}).bytes();
    ++v;
  }
  mesh.characters.push_back(character);
}
