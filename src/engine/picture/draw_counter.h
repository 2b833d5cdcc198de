#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  long textures = 0;  // bytes of all textures; 0 in the first result of totalDrawStatistics()
};
// Returns what was drawn since the first call. Draw a frame before that call.
DrawStatistics totalDrawStatistics();
