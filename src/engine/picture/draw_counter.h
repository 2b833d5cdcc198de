#pragma once

// Numbers that tell developers how much the graphics card had to draw.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  long textures = 0;  // bytes of all textures; 0 until a frame is drawn after the first totalDrawStatistics()
};
// Returns what was drawn since the first call. Before it, draw a frame to load OpenGL's functions.
DrawStatistics totalDrawStatistics();
