#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  // Memory of all textures in bytes, including those that are drawn into. It is measured in the frame after
  // each call of drawStatistics(), for the next call. So the first call returns 0.
  long textures = 0;
};
// Returns the number of draw calls and triangles since this function was first called, and the present size
// of all textures. What is drawn for shadows and menus counts, too. Call it for the first time after a frame
// has been drawn.
DrawStatistics drawStatistics();
