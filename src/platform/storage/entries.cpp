#include "platform/storage/entries.h"

#include <algorithm>

#include "platform/storage/key_value_storage.h"

namespace platform {
void KeyValue::change(std::string_view name, std::vector<Value> arguments) {
  const Command command{std::string(name), m_key, std::move(arguments)};
  if (m_storage) m_storage->appendToJournal(command);
  apply(command);
}

void KeyValue::Remove() {
  // Pass a copy of m_key: the storage can destroy this entry, and m_key with it, before its Remove() returns.
  if (m_storage) m_storage->Remove(std::string(m_key));
}

void SingleValue::Set(Value value) { change("SSET", {std::move(value)}); }

void SingleValue::apply(const Command& command) {
  if (command.Name == "SSET" && !command.Arguments.empty()) m_value = command.Arguments[0];
}

Command SingleValue::creationCommand() const { return {"SSET", Key(), {m_value}}; }

void ListValue::check(int index, size_t end) const {
  if (index >= 0 && static_cast<size_t>(index) < end) return;
  throw std::out_of_range("the stored list '" + Key() + "' has no index " + std::to_string(index));
}

void ListValue::Add(Value item) { change("LADD", {std::move(item)}); }
void ListValue::Insert(int index, Value item) {
  check(index, m_collection.size() + 1);
  change("LINS", {index, std::move(item)});
}
void ListValue::RemoveAt(int index) {
  check(index, m_collection.size());
  change("LRAT", {index});
}
bool ListValue::Remove(const Value& item) {
  const size_t before = m_collection.size();
  change("LREM", {item});
  return m_collection.size() < before;
}
void ListValue::Clear() { change("LCLR", {}); }

void ListValue::apply(const Command& command) {
  const auto& arguments = command.Arguments;
  const auto place = [&](size_t end) {
    const int index = arguments.at(0).to<int>();
    check(index, end);
    return m_collection.begin() + index;
  };
  if (command.Name == "LADD")
    m_collection.push_back(arguments.at(0));
  else if (command.Name == "LINS")
    m_collection.insert(place(m_collection.size() + 1), arguments.at(1));
  else if (command.Name == "LRAT")
    m_collection.erase(place(m_collection.size()));
  else if (command.Name == "LCLR")
    m_collection.clear();
  else if (command.Name == "LREM") {
    const auto found = std::ranges::find(m_collection, arguments.at(0));
    if (found != m_collection.end()) m_collection.erase(found);
  }
}

Command ListValue::creationCommand() const { return {"LBLK", Key(), m_collection}; }

const Value* DictionaryValue::Find(std::string_view name) const {
  const auto found = m_collection.find(name);
  return found == m_collection.end() ? nullptr : &found->second;
}

Value DictionaryValue::Get(std::string_view name, Value fallback) const {
  const Value* value = Find(name);
  return value ? *value : fallback;
}

void DictionaryValue::Set(const std::string& name, Value value) {
  const Value* now = Find(name);
  if (!now || *now != value) change("DADD", {name, std::move(value)});
}

void DictionaryValue::Add(const std::string& name, Value value) {
  const Value* now = Find(name);
  if (now && *now != value)
    throw std::invalid_argument("the stored dictionary '" + Key() + "' already has a '" + name + "'");
  Set(name, std::move(value));
}

bool DictionaryValue::Remove(const std::string& name) {
  if (!Find(name)) return false;
  change("DREM", {name});
  return true;
}

void DictionaryValue::Clear() { change("DCLR", {}); }

void DictionaryValue::apply(const Command& command) {
  const auto& arguments = command.Arguments;
  if (command.Name == "DADD")
    m_collection[arguments.at(0).to<std::string>()] = arguments.at(1);
  else if (command.Name == "DREM")
    m_collection.erase(arguments.at(0).to<std::string>());
  else if (command.Name == "DCLR")
    m_collection.clear();
}

Command DictionaryValue::creationCommand() const {
  Command command{"DBLK", Key(), {}};
  for (auto& [name, value] : m_collection) {
    command.Arguments.emplace_back(name);
    command.Arguments.push_back(value);
  }
  return command;
}
}  // namespace platform
