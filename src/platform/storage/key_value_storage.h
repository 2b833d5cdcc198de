#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>

#include "engine/scene/event.h"
#include "platform/storage/entries.h"

namespace platform {
// What the game keeps by key: accounts, caches, counters, small flags. Each change is a record at the end of
// the journal file, which is rewritten as a whole at the start and at every pause.
//
// A change is safe from the end of the process once Flush() has returned. What must survive damage to the
// file as well, as the account, is followed by Compact(): from then on it stands in two files.
class KeyValueStorage {
 public:
  using Collection = std::map<std::string, std::shared_ptr<KeyValue>, std::less<>>;
  Event<> OnBeforeFlushed;  // the last chance to change what Flush() writes

  static KeyValueStorage& Instance();  // that of the server on which he plays: persistentPath()

  KeyValueStorage(std::filesystem::path journal, std::string key);  // throws if the journal cannot be read
  ~KeyValueStorage();

  // A value that is set replaces whatever stood below the key.
  std::shared_ptr<SingleValue> SetValue(const std::string& key, Value);
  std::shared_ptr<ListValue> SetList(const std::string& key, std::vector<Value>);
  std::shared_ptr<DictionaryValue> SetDictionary(const std::string& key, DictionaryValue::Items);
  // Entries of another store, whatever their kinds. All of them reach the disk or, if this throws, none.
  void setCopies(const std::vector<std::shared_ptr<KeyValue>>&);

  // Of a single value; the fallback also if the key holds a list or dictionary.
  Value GetValue(std::string_view key, Value fallback = {}) const;
  // Only if the value has just this kind.
  template <class T>
  std::optional<T> TryGetValue(std::string_view key) const {
    const auto entry = TryGetKeyValue<SingleValue>(key);
    const T* data = entry ? entry->Get().template as<T>() : nullptr;
    return data ? std::optional(*data) : std::nullopt;
  }
  // None if there is no such entry, or one of another kind.
  template <class Entry>
  std::shared_ptr<Entry> TryGetKeyValue(std::string_view key) const {
    const auto found = m_collection.find(key);
    return found == m_collection.end() ? nullptr : std::dynamic_pointer_cast<Entry>(found->second);
  }

  const Collection& GetKeySpace() const { return m_collection; }
  bool Contains(std::string_view key) const { return m_collection.contains(key); }
  bool Remove(const std::string& key);  // false if there was none
  void Clear();

  void Flush();    // hands all changes to the system; a failure is logged, and the next flush tries again
  bool Compact();  // the same, to the disk and in two files

  const std::filesystem::path& file() const { return m_journalPath; }

 private:
  friend class KeyValue;

  void load();
  void apply(const Command&);
  void put(std::shared_ptr<KeyValue>);
  void write(const Command&);
  std::string wholeJournal(int32_t& records) const;

  const std::filesystem::path m_journalPath;
  const std::string m_key;
  Collection m_collection;
  std::ofstream m_journal;      // closed when it could not be written: then the next flush writes all anew
  int32_t m_commandNumber = 0;  // of the next record
  Subscription m_onPause;
};
inline KeyValueStorage& storage() { return KeyValueStorage::Instance(); }
// That of the device, on whatever server he plays: the ways into his accounts, how often the game was opened.
KeyValueStorage& deviceStorage();
}  // namespace platform
