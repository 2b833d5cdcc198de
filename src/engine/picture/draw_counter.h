#pragma once

// What the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  long textures = 0;  // bytes that all textures take now, with those that are drawn into
};
// Returns the counts since the first call. Make the first call after a frame has been drawn. Shadows and
// screens count, too.
DrawStatistics drawStatistics();
