#pragma once
#include <vector>

namespace data {
// The first entry whose `key` is this; none if there is no such entry.
template <class Entry, class Key, class Wanted>
const Entry* findBy(const std::vector<Entry>& entries, Key Entry::*key, const Wanted& wanted) {
  for (auto& entry : entries) {
    if (entry.*key == wanted) return &entry;
  }
  return nullptr;
}
}  // namespace data
