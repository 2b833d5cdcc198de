#pragma once

class ShapedText;
struct TextLine;

// Whether some word does not fit into a line of that width and is cut.
bool cutsWords(const ShapedText&, int size, float width);

// How far down a line reaches from the one above it; the first is as high as its letters are.
float lineStep(const ShapedText&, const TextLine&, bool first, float spacing);
