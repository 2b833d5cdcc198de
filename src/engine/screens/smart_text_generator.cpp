#include "engine/screens/smart_text_generator.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <span>
#include <string_view>

#include "engine/formats/utf8.h"
#include "engine/screens/smart_text_parser.h"
#include "engine/screens/sprite_resources.h"

using SmartTextParser::Tag;

namespace {
constexpr float leading = 1.18f;  // distance between lines, as a share of the letter size

bool isInvisible(uint32_t c) { return c < 0x20 || c == 0x7f || c == 0xfeff || (c >= 0x200b && c <= 0x200f); }

// Whether this is an accent or another mark on the character before it. It gets the same font as that
// character.
bool isCombiningMark(uint32_t c) {
  return (c >= 0x300 && c < 0x370) ||
         (c >= 0xe31 && c <= 0xe4e && c != 0xe32 && c != 0xe33 && (c < 0xe3f || c > 0xe46));
}

// Returns the scale that a tag names, or `otherwise` if it names none.
float parseScale(std::string_view text, float otherwise) {
  float scale = 0;
  const auto read = std::from_chars(text.data(), text.data() + text.size(), scale);
  if (read.ec != std::errc() || !std::isfinite(scale)) return otherwise;
  // Limit the scale, because texts also come from servers and players.
  return std::clamp(scale, 0.1f, 5.f);
}

void applyTag(const Tag& tag, std::vector<LetterStyle>& openStyles) {
  if (tag.mode == Tag::SelfClosing) return;
  if (tag.mode == Tag::Closing) {
    openStyles.pop_back();
    return;
  }
  LetterStyle style = openStyles.back();
  switch (tag.kind) {
    case Tag::Bold: style.bold = true; break;
    case Tag::Italic: style.italic = true; break;
    case Tag::Scale: style.scale = parseScale(tag.value, style.scale); break;
    case Tag::Color:
    case Tag::ColorRichText:
      if (Colour colour; colour.parse(tag.value)) style.colour = colour;
      break;
    default: break;
  }
  openStyles.push_back(style);
}
}  // namespace

// Splits a text into letters, and adds their Unicode values to `characters`. With `tags`, obeys tags such as
// <b>.
void SmartTextGenerator::splitIntoLetters(const std::string& text, bool tags,
                                          std::vector<uint32_t>& characters) {
  const auto found = tags ? SmartTextParser::Parse(text) : std::vector<Tag>();
  std::vector<LetterStyle> open{{}};
  styles = open;
  auto tag = found.begin();
  const auto add = [&](Letter letter) {
    letter.style = static_cast<uint16_t>(styles.size() - 1);
    letters.push_back(letter);
    characters.push_back(letter.character);
  };
  for (size_t at = 0; at < text.size();) {
    if (tag == found.end() || at != tag->start) {
      const uint32_t c = nextUtf8(text, at);
      if (c == '\n' || c == '\t' || !isInvisible(c)) add({.character = c});
      continue;
    }
    applyTag(*tag, open);
    styles.push_back(open.back());
    if (tag->kind == Tag::LessThan) add({.character = '<'});
    if (tag->kind == Tag::GreaterThan) add({.character = '>'});
    if (tag->kind == Tag::Image) {
      const InlineImageInfo* image = InlineImageSet::GetByKey(tag->value);
      const auto cut = image ? SpriteResources::getSprite(image->sprite) : nullptr;
      if (cut) add({.image = image, .ratio = cut->size.x / cut->size.y});
    }
    at = tag->end;
    ++tag;
  }
}

void SmartTextGenerator::findFont(Letter& letter, const Letter* before) const {
  letter.font = nullptr;
  if (before && before->font && isCombiningMark(letter.character)) {
    letter.font = before->font;
    letter.ratio = before->ratio;
  } else if (letter.isBlank() || m_family->font->has(letter.character)) {
    letter.font = m_family->font.get();
  } else {
    for (const FontFamily* family : m_family->fallbacks) {
      if (letter.font || !family->font->has(letter.character)) continue;
      letter.font = family->font.get();
      letter.ratio = family->share;
    }
  }
}

void SmartTextGenerator::shape(const std::string& text, const TextStyle& style, bool tags) {
  letters.clear();
  glyphs.clear();
  m_family = style.font;
  m_share = 1;
  if (!m_family) return;
  std::vector<uint32_t> characters;
  splitIntoLetters(text, tags, characters);
  for (LetterStyle& one : styles) {
    one.bold |= style.bold;
    one.italic |= style.italic;
  }
  const auto lacksSome = [this](const Letter& l) {
    return l.character && !l.isBlank() && !m_family->font->has(l.character);
  };
  if (m_family->other && std::ranges::any_of(letters, lacksSome)) {
    m_family = m_family->other;
    m_share = m_family->share;
  }

  for (size_t i = 0; i < letters.size(); ++i) {
    if (letters[i].character) findFont(letters[i], i ? &letters[i - 1] : nullptr);
  }
  // Choose the glyphs of neighbours together: a letter's glyph can depend on the letters beside it.
  for (size_t first = 0; first < letters.size();) {
    size_t end = first + 1;
    const auto same = [&](const Letter& l) {
      return l.character && !l.isBlank() && l.font == letters[first].font && l.style == letters[first].style;
    };
    if (same(letters[first])) {
      while (end < letters.size() && same(letters[end])) ++end;
    }
    if (letters[first].font && letters[first].character != '\n') {
      if (letters[first].character == '\t') characters[first] = ' ';
      shapeRun({&characters[first], end - first}, first, letters[first].font);
    }
    first = end;
  }
  // Make blanks wider by the outline, which covers a part of them: otherwise words would run together.
  for (Letter& letter : letters) {
    if (letter.character == ' ') letter.advance += style.outline / style.size;
  }
  // Remove letters without a glyph: no font has them, or they were joined with the letter before them.
  std::erase_if(letters, [](const Letter& l) { return !l.image && l.character != '\n' && l.glyphs == 0; });
}

void SmartTextGenerator::shapeRun(std::span<const uint32_t> characters, size_t first, const Font* font) {
  const size_t from = glyphs.size();
  font->shape(characters, glyphs);
  for (size_t i = from; i < glyphs.size(); ++i) {
    Letter& letter = letters[first + glyphs[i].characterIndex];
    if (letter.glyphs++ == 0) letter.firstGlyph = static_cast<uint32_t>(i);
    letter.advance += glyphs[i].advance;
  }
}

int SmartTextGenerator::fontSizeOf(const Letter& letter, int size) const {
  const auto scaled =
      static_cast<float>(static_cast<int>(styles[letter.style].scale * static_cast<float>(size)));
  return static_cast<int>(std::lround(letter.image ? scaled : scaled * m_share * letter.ratio));
}

float SmartTextGenerator::advance(const Letter& letter, int size) const {
  const auto own = static_cast<float>(fontSizeOf(letter, size));
  if (letter.image) return std::round(own * letter.image->size * letter.ratio);
  const float width = letter.advance * own;
  // Rounded widths make a large letter look the same in every line. Between small letters, rounding would
  // leave visible gaps.
  return own < smallestAtWholePixels ? width : std::round(width);
}

float SmartTextGenerator::height(int size) const { return std::round(leading * static_cast<float>(size)); }

// Lines with Thai letters are farther apart, because their marks stand high above and deep below them.
float SmartTextGenerator::distanceFromLineAbove(const TextLine& line, bool first, float lineSpacing) const {
  if (first) return line.height;
  const auto isThai = [](const Letter& letter) {
    return letter.character >= 0xe00 && letter.character < 0xe80;
  };
  const auto own = std::span(letters).subspan(line.first, line.end - line.first);
  return std::round(line.height * lineSpacing * (std::ranges::any_of(own, isThai) ? 1.2f : 1));
}

float SmartTextGenerator::baseline(float lineHeight) const {
  const float capitals = m_family ? m_family->font->capitalHeight() * m_share : 0.7f;
  return std::round((1 + capitals / leading) / 2 * lineHeight);
}

std::vector<TextLine> SmartTextGenerator::lines(int size, std::optional<float> width) const {
  std::vector<TextLine> lines;
  const float most = width.value_or(1e9f);
  TextLine line{0, 0, 0, 0};  // the current line, up to the last place where it can be broken
  TextLine word{0, 0, 0, 0};  // the word after `line`, which begins a new line if it does not fit
  const auto report = [&](const TextLine& one) {
    lines.push_back(one);
    if (one.height == 0) lines.back().height = height(size);
  };
  const auto joined = [](const TextLine& a, const TextLine& b) {
    return TextLine{a.first, b.end, a.width + b.width, std::max(a.height, b.height)};
  };
  // Returns `moved`, a word that begins a new line, without the blank before it.
  const auto withoutBlank = [&](TextLine moved) {
    if (moved.first < moved.end && letters[moved.first].isBlank())
      moved.width -= advance(letters[moved.first++], size);
    return moved;
  };
  const auto settle = [&] {
    if (line.width + word.width > most) {
      report(line);
      line = withoutBlank(word);
    } else {
      line = joined(line, word);
    }
  };
  for (size_t i = 0; i < letters.size(); ++i) {
    const Letter& letter = letters[i];
    if (letter.isBlank()) {
      settle();
      word = {i, i, 0, 0};
      if (letter.character == '\n') {
        report(line);
        line = word = {i + 1, i + 1, 0, 0};
        continue;
      }
    }
    const float step = advance(letter, size);
    // Break a word that is too long for a whole line: this letter, which no longer fits, begins the next
    // line.
    if (word.width + step > most && i > word.first) {
      if (line.width > 0) {
        report(line);
        word = withoutBlank(word);
      } else {
        word = joined(line, word);
      }
      report(word);
      line = word = {i, i, 0, 0};
    }
    word.end = i + 1;
    word.width += step;
    word.height = std::max(word.height,
                           height(static_cast<int>(styles[letter.style].scale * static_cast<float>(size))));
  }
  settle();
  report(line);
  return lines;
}
