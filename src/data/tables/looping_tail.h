#pragma once

namespace data {
// Where a number leads in a list whose tail, from `loop` on, repeats for ever. Without a tail, -1, the
// numbers past the end begin one before the first entry.
inline int wrapIndex(int number, int loop, int count) {
  return number < count || count <= loop ? number : loop + (number - loop) % (count - loop);
}

// The first row that loops, or -1.
template <class Rows>
int firstLooping(const Rows& rows) {
  int index = 0;
  for (auto& row : rows) {
    if (row.m_loop) return index;
    ++index;
  }
  return -1;
}
}  // namespace data
