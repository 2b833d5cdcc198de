#pragma once

namespace data {
// Returns the index of entry `number` in a list that repeats for ever from the index `repeatsFrom` on. If no
// entry repeats, `repeatsFrom` is -1. Then the first number after the end gives -1, which is no valid index,
// and the next ones start again at 0.
inline int wrapIndex(int number, int repeatsFrom, int count) {
  if (number < count || count <= repeatsFrom) return number;
  return repeatsFrom + (number - repeatsFrom) % (count - repeatsFrom);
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
