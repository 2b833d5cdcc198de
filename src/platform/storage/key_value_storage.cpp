#include "platform/storage/key_value_storage.h"

#include <algorithm>

#include "core/files/io_util.h"
#include "engine/device/application.h"
#include "engine/system/files.h"
#include "engine/system/secrets.h"
#include "platform/storage/debug_journal.h"

namespace platform {
namespace {
// Compact() sets this key to false before all entries, and to true after them: this reveals a file whose end
// is missing.
const std::string compactionMark = "JournalWasCompactedKey";

std::filesystem::path pathWithAddedEnding(const std::filesystem::path& file, const char* ending) {
  return file.string() + ending;
}

constexpr auto name = "Shared.storage";

KeyValueStorage& storageFor(std::unique_ptr<KeyValueStorage>& storage, const std::filesystem::path& file) {
  if (!storage || storage->file() != file) {
    storage.reset();
    storage = std::make_unique<KeyValueStorage>(file, installationSecret("journal", journalKeySize));
  }
  return *storage;
}
}  // namespace

KeyValueStorage& KeyValueStorage::Instance() {
  static std::unique_ptr<KeyValueStorage> instance;
  return storageFor(instance, perServerPath(name));
}
KeyValueStorage& deviceStorage() {
  static std::unique_ptr<KeyValueStorage> instance;
  return storageFor(instance, homeFolder() / name);
}

KeyValueStorage::KeyValueStorage(std::filesystem::path journal, std::string key)
    : m_journalPath(std::move(journal)), m_key(std::move(key)) {
  load();
  Compact(true);
  m_onPause = application().paused.connect([this](bool paused) {
    if (!paused) return;
    Flush();
    Compact();
  });
}

KeyValueStorage::~KeyValueStorage() {
  for (auto& [key, entry] : m_collection) entry->detachFromStore();
}

// Reads the stored values. If the journal is damaged or missing, uses the copies that Compact() keeps.
void KeyValueStorage::load() {
  Value mark;
  const auto replay = [this, &mark](const std::string& bytes) {
    return readJournal(bytes, m_key, [this, &mark](const Command& command) {
      try {
        if (command.Key == compactionMark)
          mark = command.Arguments.at(0);
        else
          apply(command);
      } catch (const std::exception&) {
        // Ignore a record that cannot be applied: the item that it changes may have been in a damaged record.
      }
    });
  };
  // Compact() was interrupted if there is still a complete backup, which then has the newest values.
  if (const auto backup = pathWithAddedEnding(m_journalPath, "backup");
      std::filesystem::is_regular_file(backup)) {
    const bool isDamaged = replay(readFile(backup)).damagedBytes > 0;
    if (!isDamaged && mark == Value(true)) return;
    m_collection.clear();
    mark = {};
  }
  const auto journal = readFileIfAny(m_journalPath);
  JournalReading reading;
  if (journal) reading = replay(*journal);
  // Repair nothing if the journal is complete. The mark `true` proves that: Compact() writes it after all
  // entries.
  if (journal && !reading.damagedBytes && mark == Value(true)) return;
  if (mark == Value(false)) {
    DebugJournal::LogCustomException(CustomExceptionType::LoadCompactedFailed,
                                     "Profile contains starting compaction marker, but not ending");
  }
  const auto previous = readFileIfAny(pathWithAddedEnding(m_journalPath, "previous"));
  if (previous) {
    if (!journal) {
      DebugJournal::LogCustomException(CustomExceptionType::RestoredFromPrevious,
                                       "Journal file was missing, restoring from previous");
    }
    m_collection.clear();
    replay(*previous);
    if (journal) replay(*journal);
  }
  if (!journal) return;
  // Compact() writes a new journal, and keeps the damaged one as "previous". Rename the damaged one: the next
  // Compact() would overwrite it.
  const auto kept =
      Compact(true) ? renameDamaged(pathWithAddedEnding(m_journalPath, "previous")) : m_journalPath;
  const std::string damage = reading.damagedBytes
                                 ? " is damaged in " + std::to_string(reading.damagedBytes) + " of " +
                                       std::to_string(journal->size()) + " bytes, from byte " +
                                       std::to_string(reading.firstDamage) + " on"
                                 : " is incomplete: its end is missing";
  DebugJournal::LogCustomException(CustomExceptionType::ReadCommandsEndStateFailure,
                                   m_journalPath.string() + damage +
                                       ". What could be read is kept, and the damaged file is now " +
                                       kept.string());
}

void KeyValueStorage::apply(const Command& command) {
  const auto& arguments = command.Arguments;
  if (command.Name == "SSET" && !arguments.empty()) {
    putEntry(std::make_shared<SingleValue>(this, command.Key, arguments[0]));
  } else if (command.Name == "LBLK") {
    putEntry(std::make_shared<ListValue>(this, command.Key, arguments));
  } else if (command.Name == "DBLK") {
    DictionaryValue::Items items;
    for (size_t i = 0; i + 1 < arguments.size(); i += 2)
      items[arguments[i].to<std::string>()] = arguments[i + 1];
    putEntry(std::make_shared<DictionaryValue>(this, command.Key, std::move(items)));
  } else if (command.Name == "REM") {
    const auto found = m_collection.find(command.Key);
    if (found == m_collection.end()) return;
    found->second->detachFromStore();
    m_collection.erase(found);
  } else if (command.Name == "CLR") {
    for (auto& [key, entry] : m_collection) entry->detachFromStore();
    m_collection.clear();
  } else if (const auto entry = TryGetKeyValue<KeyValue>(command.Key)) {
    entry->apply(command);
  }
}

void KeyValueStorage::putEntry(std::shared_ptr<KeyValue> entry) {
  auto& place = m_collection[entry->Key()];
  if (place) place->detachFromStore();
  place = std::move(entry);
}

std::shared_ptr<SingleValue> KeyValueStorage::SetValue(const std::string& key, Value value) {
  appendAndApply({"SSET", key, {std::move(value)}});
  return TryGetKeyValue<SingleValue>(key);
}

std::shared_ptr<ListValue> KeyValueStorage::SetList(const std::string& key, std::vector<Value> values) {
  appendAndApply(ListValue(nullptr, key, std::move(values)).creationCommand());
  return TryGetKeyValue<ListValue>(key);
}

std::shared_ptr<DictionaryValue> KeyValueStorage::SetDictionary(const std::string& key,
                                                                DictionaryValue::Items items) {
  appendAndApply(DictionaryValue(nullptr, key, std::move(items)).creationCommand());
  return TryGetKeyValue<DictionaryValue>(key);
}

void KeyValueStorage::copyEntriesToDisk(const std::vector<std::shared_ptr<KeyValue>>& entries) {
  for (auto& entry : entries) apply(entry->creationCommand());
  if (!Compact()) throw std::runtime_error("cannot write " + m_journalPath.string());
}

Value KeyValueStorage::GetValue(std::string_view key, Value fallback) const {
  const auto entry = TryGetKeyValue<SingleValue>(key);
  return entry ? entry->Get() : fallback;
}

bool KeyValueStorage::Remove(const std::string& key) {
  if (!Contains(key)) return false;
  appendAndApply({"REM", key, {}});
  return true;
}

void KeyValueStorage::Clear() { appendAndApply({"CLR", "", {}}); }

void KeyValueStorage::appendAndApply(const Command& command) {
  appendToJournal(command);
  apply(command);
}

void KeyValueStorage::appendToJournal(const Command& command) {
  // Create the record before anything changes, because journalRecord() can throw.
  const std::string record = journalRecord(command, m_commandNumber, m_key);
  if (!m_journal.is_open()) return;
  m_journal << record;
  ++m_commandNumber;
}

void KeyValueStorage::Flush() {
  OnBeforeFlushed();
  if (m_journal.is_open() && m_journal.flush()) return;
  m_journal.close();
  Compact();
}

std::string KeyValueStorage::journalOfCurrentValues(int32_t& recordCount) const {
  std::string bytes = journalHeader();
  const auto add = [&](const Command& command) { bytes += journalRecord(command, recordCount++, m_key); };
  add({"SSET", compactionMark, {false}});
  for (auto& [key, entry] : m_collection) add(entry->creationCommand());
  add({"SSET", compactionMark, {true}});
  return bytes;
}

bool KeyValueStorage::Compact(bool duringInit) {
  const auto backup = pathWithAddedEnding(m_journalPath, "backup"),
             previous = pathWithAddedEnding(m_journalPath, "previous");
  auto failure = CustomExceptionType::CompactionFailed;
  std::string what = " Writing to backup failed, compaction did not occur";
  int32_t records = 0;
  try {
    if (m_journal.is_open()) m_journal.flush();
    // Write `backup` before the journal is renamed, so that there is always one complete file.
    writeFile(backup, journalOfCurrentValues(records));
    m_journal.close();
    failure = CustomExceptionType::CompactionMovedBackupFailed;
    what = " Moving backup failed, potential total profile loss. ";
    if (std::filesystem::exists(m_journalPath)) std::filesystem::rename(m_journalPath, previous);
    std::filesystem::rename(backup, m_journalPath);
    m_journal = std::ofstream(m_journalPath, std::ios::binary | std::ios::app);
    m_commandNumber = records;
    return true;
  } catch (const std::exception& e) {
    const auto total = static_cast<int32_t>(m_collection.size());
    const int32_t written = std::clamp(records - 1, 0, total);  // the first record is the compaction mark
    DebugJournal::LogCustomException(failure, (duringInit ? "During Init" : "Not Init") + what +
                                                  std::to_string(written) + "/" + std::to_string(total) +
                                                  "values" + "Has exception: " + e.what());
    return false;
  }
}
}  // namespace platform
