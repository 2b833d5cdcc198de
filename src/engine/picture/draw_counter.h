#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  // Bytes of all textures. 0 in the first result of totalDrawStatistics(), because the first call only starts
  // the measurement.
  long textures = 0;
};
// Returns what was drawn since the first call, and the size of all textures. Do not call it before a frame
// has been drawn: until then, OpenGL's functions are not loaded.
DrawStatistics totalDrawStatistics();
