#include "bench.h"
#include "platform/storage/key_value_storage.h"

BENCH(Storage) {
  using namespace platform;
  const auto folder = std::filesystem::temp_directory_path() / "ironpace-bench-storage";
  const std::string key(journalKeySize, 'k');
  std::string journal = journalHeader();
  for (int i = 0; i < 100'000; ++i) {
    journal += journalRecord({"SSET", "counter" + std::to_string(i % 500), {i}}, i, key);
  }
  measure("100,000 records of the journal, replayed", 300ms,
          [&] { readJournal(journal, key, [](const Command&) {}); });
  {
    KeyValueStorage store(folder / "Shared.storage", key);
    int count = 0;
    measure(
        "a change, written to the journal", 6us,
        [&] {
          for (int i = 0; i < 1000; ++i) store.SetValue("counter", ++count);
        },
        1000);
    measure(
        "a change, flushed", 8us,
        [&] {
          for (int i = 0; i < 1000; ++i) {
            store.SetValue("counter", ++count);
            store.Flush();
          }
        },
        1000);
    for (int i = 0; i < 500; ++i) store.SetValue("counter" + std::to_string(i), i);
    measure("500 values rewritten at a pause", 4ms, [&] { store.Compact(); });
  }
  std::filesystem::remove_all(folder);
}
