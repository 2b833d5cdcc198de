#pragma once

namespace data {
// The first entry whose `key` is this; none if there is no such entry.
template <class Entries, class Entry, class Key, class Wanted>
const Entry* findBy(const Entries& entries, Key Entry::*key, const Wanted& wanted) {
  for (auto& entry : entries) {
    if (entry.*key == wanted) return &entry;
  }
  return nullptr;
}
}  // namespace data
