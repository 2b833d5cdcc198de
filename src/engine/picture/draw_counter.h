#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  // Bytes that all textures take, also those that are drawn into. They are counted when something is drawn
  // after a call of drawStatistics(), so the first call returns 0.
  long textures = 0;
};
// Returns the draw calls and triangles since the first call, shadows and screens included, and the present
// size of all textures. Make the first call after a frame has been drawn.
DrawStatistics drawStatistics();
