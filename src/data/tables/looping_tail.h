#pragma once

namespace data {
// Returns the list index for `number`, which counts from 0 without end. After the last entry, the list goes
// on at index `loop`. If `loop` is -1, the whole list repeats, with one -1 before each repetition.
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
