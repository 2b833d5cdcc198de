#include "engine/screens/line_breaks.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/screens/smart_text_generator.h"

bool mustBreakWords(const SmartTextGenerator& text, int size, float width) {
  return std::ranges::any_of(text.lines(size, width), [&text](const TextLine& line) {
    if (line.first == line.end || line.end == text.letters.size()) return false;
    const Letter &last = text.letters[line.end - 1], &next = text.letters[line.end];
    return !last.isBlank() && !next.isBlank() && !next.opens;
  });
}

// Lines with Thai letters are farther apart, because their marks stand high above and deep below them.
float stepFromLineAbove(const SmartTextGenerator& text, const TextLine& line, bool first, float spacing) {
  if (first) return line.height;
  const auto isThai = [](const Letter& letter) {
    return letter.character >= 0xe00 && letter.character < 0xe80;
  };
  const auto letters = std::span(text.letters).subspan(line.first, line.end - line.first);
  return std::round(line.height * spacing * (std::ranges::any_of(letters, isThai) ? 1.2f : 1));
}
