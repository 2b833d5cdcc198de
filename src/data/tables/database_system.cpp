#include "data/tables/database_system.h"

#include <stdexcept>
#include <string>

#include "engine/content/resources.h"

namespace data {
namespace {
struct Known {
  size_t slot;
  TableReader read;
};
std::vector<Known>& tableReaders() {
  static std::vector<Known> readers;
  return readers;
}
}  // namespace

size_t DatabaseSystem::newSlot() {
  static size_t slots = 0;
  return slots++;
}
void DatabaseSystem::add(size_t slot, TableReader read) { tableReaders().push_back({slot, read}); }

const void* DatabaseSystem::tableAt(size_t slot, std::string_view nameForErrors) const {
  if (slot < m_tables.size()) return m_tables[slot].get();
  throw std::logic_error("no tables.cpp registers " + std::string(nameForErrors));
}

// Reads all tables. Built-in tables that are already in memory are shared, for example with the local server.
DatabaseSystem::DatabaseSystem(Resources& content) {
  static std::vector<std::weak_ptr<const void>> builtIn;
  const bool isBuiltIn = &content == &resources();
  builtIn.resize(tableReaders().size());
  m_tables.resize(tableReaders().size());
  for (auto& [slot, read] : tableReaders()) {
    if (isBuiltIn) m_tables.at(slot) = builtIn.at(slot).lock();
    if (!m_tables.at(slot)) m_tables[slot] = read(content);
    if (isBuiltIn) builtIn[slot] = m_tables[slot];
  }
}
}  // namespace data
