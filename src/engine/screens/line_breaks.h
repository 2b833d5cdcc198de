#pragma once

class ShapedText;
struct TextLine;

// Whether lines of this width are so short that a word is broken.
bool breaksWords(const ShapedText&, int size, float width);

// Returns the distance in pixels from the line above to this one. For the first line it is the line's height.
float lineStep(const ShapedText&, const TextLine&, bool first, float spacing);
