#pragma once

class ShapedText;

// Whether some word does not fit into a line of that width and is cut.
bool cutsWords(const ShapedText&, int size, float width);
