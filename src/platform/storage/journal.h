#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/storage/value.h"

// The file of the key-value store: a header, then one record for each change, signed to reveal damage.
namespace platform {
struct Command {
  std::string Name, Key;
  std::vector<Value> Arguments;
};

constexpr size_t journalKeySize = 11;
std::string journalHeader();
std::string journalRecord(const Command&, int32_t number, std::string_view key);

struct JournalReading {
  int32_t records = 0;      // number that the next record of the file gets, from 0
  size_t damagedBytes = 0;  // how many bytes belong to no valid record
  size_t firstDamage = 0;   // position of the first damaged byte in the file
};
// Calls `replay` for each intact record in the content of a journal, also for those after damaged bytes.
JournalReading readJournal(std::string_view content, std::string_view key,
                           const std::function<void(const Command&)>& replay);
}  // namespace platform
