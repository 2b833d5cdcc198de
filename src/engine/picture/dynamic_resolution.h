#pragma once

// Draws the world coarser while the graphics card cannot keep up, down to half, and finer again once it can.
// Each size takes memory of its own, and what was too fine lies there for 30 more pictures: so it begins
// coarse, behind the title, until the card has kept up for a second. Smooth edges, which take four times the
// memory, wait until it has shown that it can do more than the rest.
class DynamicResolution {
 public:
  float scale() const { return m_scale; }
  bool smooth() const { return m_smooth; }
  void count(bool drawn);  // once a frame: no if it had to be left out

 private:
  static constexpr float coarsest = 0.5f;
  float m_scale = coarsest;
  bool m_isNew = true;  // has not kept up yet
  bool m_smooth = false;
  int m_frames = 0, m_late = 0;    // of the second that is running
  int m_calm = 0, m_patience = 2;  // seconds without trouble, and how many it takes to try a finer picture
};
