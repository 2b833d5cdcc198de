#pragma once

class ShapedText;
struct TextLine;

// Whether a word has to be broken if the letters have this size and the lines this width, both in pixels.
bool mustBreakWords(const ShapedText&, int size, float width);

// Returns the distance in pixels from the line above to this one. For the first line it is the line's height,
// without the factor `spacing`.
float lineStep(const ShapedText&, const TextLine&, bool first, float spacing);
