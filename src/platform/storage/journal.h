#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/storage/value.h"

// The file behind the key-value store: a header, then a record for each change, back to back. Each record is
// signed together with its number in the file, so that damage and foreign records are noticed.
namespace platform {
struct Command {
  std::string Name, Key;
  std::vector<Value> Arguments;
};

constexpr size_t journalKeySize = 11;
std::string journalHeader();
std::string journalRecord(const Command&, int32_t number, std::string_view key);

struct JournalReading {
  int32_t records = 0;                       // the number of the next one
  size_t damagedBytes = 0, firstDamage = 0;  // what is no record, and where it begins
};
// Hands over every record that is whole, also those behind damage.
JournalReading readJournal(std::string_view file, std::string_view key,
                           const std::function<void(const Command&)>& replay);
}  // namespace platform
