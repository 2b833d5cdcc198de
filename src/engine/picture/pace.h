#pragma once

// Draws the world coarser while the graphics card cannot keep up, down to half, and finer again once it can.
// Smooth edges, which take four times the memory, wait until it has shown that it can do more than the rest.
class Pace {
 public:
  float scale() const { return m_scale; }
  bool smooth() const { return m_smooth; }
  void count(bool drawn);  // once a frame: no if it had to be left out

 private:
  float m_scale = 1;
  bool m_smooth = false;
  int m_frames = 0, m_late = 0;    // of the second that is running
  int m_calm = 0, m_patience = 2;  // seconds without trouble, and how many it takes to try a finer picture
};
