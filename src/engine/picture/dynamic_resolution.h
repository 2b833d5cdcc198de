#pragma once

// Lowers the world's resolution while the graphics card is too slow.
class DynamicResolution {
 public:
  float scale() const { return m_scale; }
  bool hasSmoothEdges() const { return m_smooth; }
  // Call this for each frame that shows the world, even if it was not drawn.
  void recordFrameAndAdapt(bool drawn);

 private:
  static constexpr float coarsest = 0.5f;
  // Starts low, so that a slow graphics card never needs the memory for a higher resolution.
  float m_scale = coarsest;
  bool m_isNew = true;  // true until the graphics card is fast enough for the first time
  // Smooth edges need much memory, so full resolution must work well first.
  bool m_smooth = false;
  int m_frames = 0,    // frames since the last check, which comes every 30 frames
      m_late = 0;      // frames that were skipped since the last check
  int m_calm = 0,      // number of checks in a row that found no skipped frame
      m_patience = 2;  // value of m_calm at which a higher resolution is tried
};
