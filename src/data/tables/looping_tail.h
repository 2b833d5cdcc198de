#pragma once

namespace data {
// Returns the index of an entry in a list whose last entries repeat.
inline int wrapIndex(int number, int repeatsFrom, int count) {
  if (number < count || count <= repeatsFrom) return number;
  // If nothing repeats, `repeatsFrom` is -1, and the result can be -1 too.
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
