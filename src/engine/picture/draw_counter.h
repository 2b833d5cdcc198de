#pragma once

// Numbers that tell how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  long textures = 0;  // bytes that all textures take now, with those that are drawn into
};
// Returns how much has been drawn since the first call, shadows and screens included. Make the first call
// after a frame has been drawn.
DrawStatistics drawStatistics();
