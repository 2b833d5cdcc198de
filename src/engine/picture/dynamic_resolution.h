#pragma once

// Lowers the resolution of the world, down to half, while the graphics card is too slow for more.
class DynamicResolution {
 public:
  float scale() const { return m_scale; }
  bool hasSmoothEdges() const { return m_smooth; }
  // Adapts the resolution to the share of skipped frames. Call this in each frame, but only while the world
  // is visible.
  void adaptToFrame(bool drawn);

 private:
  static constexpr float coarsest = 0.5f;
  // Starts at half resolution, which needs less memory. The resolution rises only if the graphics card is
  // fast enough.
  float m_scale = coarsest;
  // True until at least 25 of 30 frames are drawn in time. Until then, the resolution stays at half.
  bool m_isNew = true;
  // Smooth edges need four times the memory, so they wait until full resolution has worked for some time.
  bool m_smooth = false;
  int m_frames = 0,    // frames since the last check, which comes every 30 frames
      m_late = 0;      // number of skipped frames since the last check
  int m_calm = 0,      // counts checks in a row without a skipped frame, up to m_patience
      m_patience = 2;  // the resolution can rise after this many checks in a row without a skipped frame
};
