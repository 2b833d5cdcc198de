#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  // Bytes of all textures. 0: not known, as in the first result of drawnSinceFirstCall().
  long textures = 0;
};
// Returns what was drawn since the first call. Only call it after a frame has been drawn, which loads
// OpenGL's functions.
DrawStatistics drawnSinceFirstCall();
