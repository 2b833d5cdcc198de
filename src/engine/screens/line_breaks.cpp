#include "engine/screens/line_breaks.h"

#include <algorithm>

#include "engine/screens/typesetting.h"

bool cutsWords(const ShapedText& text, int size, float width) {
  return std::ranges::any_of(text.lines(size, width), [&text](const TextLine& line) {
    if (line.first == line.end || line.end == text.letters.size()) return false;
    const Letter &last = text.letters[line.end - 1], &next = text.letters[line.end];
    return !last.breaks() && !next.breaks() && !next.opens;
  });
}
