#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  // Bytes of all textures, measured in the frame after the last call of drawStatistics(). So the first call
  // returns 0.
  long textures = 0;
};
// Returns what was drawn since the first call, and the size of all textures. Make the first call after a
// drawn frame.
DrawStatistics drawStatistics();
