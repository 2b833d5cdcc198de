#pragma once

namespace data {
// Returns the index of entry `number` in a list that repeats from index `loop` on; can be -1 if `loop` is -1.
inline int wrapIndex(int number, int loop, int count) {
  return number < count || count <= loop ? number : loop + (number - loop) % (count - loop);
}

// Returns the index of the first row with m_loop; -1 if there is none.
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
