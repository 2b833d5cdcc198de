#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/storage/journal.h"

// The entries of the key-value store. Changes of an entry that was removed or replaced are not saved.
namespace platform {
class KeyValueStorage;

class KeyValue {
 public:
  KeyValue(KeyValueStorage* storage, std::string key) : m_storage(storage), m_key(std::move(key)) {}
  virtual ~KeyValue() = default;

  const std::string& Key() const { return m_key; }
  bool isInStore() const { return m_storage; }
  void detachFromStore() { m_storage = nullptr; }
  void Remove();  // removes this entry from the store

  // Changes this entry as the command says. Ignores commands for other kinds of entries.
  virtual void apply(const Command&) = 0;
  virtual Command creationCommand() const = 0;

 protected:
  void change(std::string_view command, std::vector<Value> arguments);

 private:
  KeyValueStorage* m_storage;
  std::string m_key;
};

class SingleValue : public KeyValue {
 public:
  SingleValue(KeyValueStorage* storage, std::string key, Value value)
      : KeyValue(storage, std::move(key)), m_value(std::move(value)) {}

  const Value& Get() const { return m_value; }
  void Set(Value);

  void apply(const Command&) override;
  Command creationCommand() const override;

 private:
  Value m_value;
};

// Several values under one key, in a fixed order. Nothing in the game stores such a list yet.
class ListValue : public KeyValue {
 public:
  ListValue(KeyValueStorage* storage, std::string key, std::vector<Value> values)
      : KeyValue(storage, std::move(key)), m_collection(std::move(values)) {}

  const std::vector<Value>& Items() const { return m_collection; }
  void Add(Value item);
  void Insert(int index, Value item);  // throws if the index is below 0 or above the number of items
  void RemoveAt(int index);            // throws if the index is outside the list
  bool Remove(const Value& item);      // removes the first equal item; returns false if there is none
  void Clear();

  void apply(const Command&) override;
  Command creationCommand() const override;

 private:
  void check(int index, size_t end) const;
  std::vector<Value> m_collection;
};

class DictionaryValue : public KeyValue {
 public:
  using Items = std::map<std::string, Value, std::less<>>;
  DictionaryValue(KeyValueStorage* storage, std::string key, Items items)
      : KeyValue(storage, std::move(key)), m_collection(std::move(items)) {}

  const Items& All() const { return m_collection; }
  const Value* Find(std::string_view name) const;
  Value Get(std::string_view name, Value fallback = {}) const;
  // Adds a value. Throws if the name already has a different value. Nothing in the game uses this yet.
  void Add(const std::string& name, Value value);
  void Set(const std::string& name, Value value);  // writes nothing if the value is the same
  bool Remove(const std::string& name);
  void Clear();

  void apply(const Command&) override;
  Command creationCommand() const override;

 private:
  Items m_collection;
};
}  // namespace platform
