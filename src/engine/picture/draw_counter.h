#pragma once

// What the graphics card was asked for.
struct DrawStatistics {
  int calls = 0;
  long triangles = 0;
  long textures = 0;  // bytes that it holds in them now, and in what it draws on
};
// Since the first call, which must come after a picture has been drawn. Shadows and screens count, too.
DrawStatistics drawStatistics();
