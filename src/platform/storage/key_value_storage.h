#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>

#include "engine/scene/event.h"
#include "platform/storage/entries.h"

namespace platform {
// Stores values such as accounts, caches and counters in a file, each under a key.
class KeyValueStorage {
 public:
  using Collection = std::map<std::string, std::shared_ptr<KeyValue>, std::less<>>;
  // Raised before Flush() writes, so that listeners can still change values. Only tests listen to it.
  Event<> OnBeforeFlushed;

  static KeyValueStorage& Instance();  // this device's store for the current server, in perServerPath()

  // Throws if the system cannot read the journal. A missing or damaged journal is no error.
  KeyValueStorage(std::filesystem::path journal, std::string key);
  ~KeyValueStorage();

  // SetValue(), SetList() and SetDictionary() replace the entry that the key has, of whatever kind it is.
  std::shared_ptr<SingleValue> SetValue(const std::string& key, Value);
  std::shared_ptr<ListValue> SetList(const std::string& key, std::vector<Value>);
  std::shared_ptr<DictionaryValue> SetDictionary(const std::string& key, DictionaryValue::Items);
  // Copies entries from another store, and writes either all or none of them to the disk. Throws if this
  // fails.
  void copyEntriesToDisk(const std::vector<std::shared_ptr<KeyValue>>&);

  // Returns the single value of a key; `fallback` if there is none, or if the key has a list or a dictionary.
  Value GetValue(std::string_view key, Value fallback = {}) const;
  // Returns the single value of a key if it has exactly this type, else none.
  template <class T>
  std::optional<T> TryGetValue(std::string_view key) const {
    const auto entry = TryGetKeyValue<SingleValue>(key);
    const T* data = entry ? entry->Get().template as<T>() : nullptr;
    return data ? std::optional(*data) : std::nullopt;
  }
  // Returns the entry of a key; null if there is none, or if it is of another kind.
  template <class Entry>
  std::shared_ptr<Entry> TryGetKeyValue(std::string_view key) const {
    const auto found = m_collection.find(key);
    return found == m_collection.end() ? nullptr : std::dynamic_pointer_cast<Entry>(found->second);
  }

  const Collection& GetKeySpace() const { return m_collection; }
  bool Contains(std::string_view key) const { return m_collection.contains(key); }
  bool Remove(const std::string& key);  // returns false if there was no such entry
  void Clear();

  void Flush();  // writes all changes to the file; if that fails, rewrites the whole file with Compact()
  // Rewrites the file with the current values, and keeps the old file as a reserve. Returns false if this
  // fails. `duringInit`: whether the game is starting, for the error's text.
  bool Compact(bool duringInit = false);

  const std::filesystem::path& file() const { return m_journalPath; }

 private:
  friend class KeyValue;

  void load();
  void apply(const Command&);
  void putEntry(std::shared_ptr<KeyValue>);
  void appendToJournal(const Command&);
  void appendAndApply(const Command&);
  std::string journalOfCurrentValues(int32_t& recordCount) const;

  const std::filesystem::path m_journalPath;
  const std::string m_key;
  Collection m_collection;
  // The file to which changes are appended. Closed after a failed write, until Flush() has written the whole
  // file anew.
  std::ofstream m_journal;
  int32_t m_commandNumber = 0;  // number that the next record in the journal gets
  Subscription m_onPause;
};
inline KeyValueStorage& storage() { return KeyValueStorage::Instance(); }
// Returns the store that the game uses with every server. It contains the player's accounts, for example.
KeyValueStorage& deviceStorage();
}  // namespace platform
