#pragma once

class SmartTextGenerator;
struct TextLine;

// Whether a word has to be broken if the letters have this size and the lines this width, both in pixels.
bool mustBreakWords(const SmartTextGenerator&, int size, float width);

// Returns the distance in pixels from the line above to this one; for the first line, its height without
// `spacing`.
float stepFromLineAbove(const SmartTextGenerator&, const TextLine&, bool first, float spacing);
