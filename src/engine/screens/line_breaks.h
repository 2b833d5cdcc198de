#pragma once

class ShapedText;
struct TextLine;

// Whether a word must be broken at this letter size and line width, in pixels.
bool mustBreakWords(const ShapedText&, int size, float width);

// Returns how much height this line adds to the text, in pixels.
float lineStep(const ShapedText&, const TextLine&, bool first, float spacing);
