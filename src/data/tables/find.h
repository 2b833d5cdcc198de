#pragma once

namespace data {
// Returns the first entry whose member `key` has this value; null if there is none.
template <class Entries, class Entry, class Key, class Wanted>
const Entry* findBy(const Entries& entries, Key Entry::*key, const Wanted& wanted) {
  for (auto& entry : entries) {
    if (entry.*key == wanted) return &entry;
  }
  return nullptr;
}
}  // namespace data
