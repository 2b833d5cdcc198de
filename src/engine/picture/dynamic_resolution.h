#pragma once

// Lowers the resolution of the world, down to half, while the graphics card cannot keep up, and raises it
// again later. It begins low, behind the title: each resolution needs memory of its own, which is only freed
// 30 frames later. Smooth edges need four times the memory, so they wait until full resolution has worked for
// some time.
class DynamicResolution {
 public:
  float scale() const { return m_scale; }
  bool hasSmoothEdges() const { return m_smooth; }
  void countFrame(bool drawn);  // call it once a frame; `drawn` is false if the frame was skipped

 private:
  static constexpr float coarsest = 0.5f;
  float m_scale = coarsest;
  bool m_isNew = true;  // true until the graphics card has kept up for a second
  bool m_smooth = false;
  int m_frames = 0, m_late = 0;  // frames of the current second, and how many of them were skipped
  // `m_calm`: seconds in a row without a skipped frame. `m_patience`: how many of them are needed before a
  // higher resolution is tried.
  int m_calm = 0, m_patience = 2;
};
