#include "data/tables/database_system.h"

#include <stdexcept>
#include <string>

namespace data {
namespace {
struct Known {
  size_t slot;
  TableReader read;
};
std::vector<Known>& known() {
  static std::vector<Known> known;
  return known;
}
}  // namespace

size_t DatabaseSystem::newSlot() {
  static size_t slots = 0;
  return slots++;
}
void DatabaseSystem::add(size_t slot, TableReader read) { known().push_back({slot, read}); }

const void* DatabaseSystem::find(size_t slot, std::string_view table) const {
  if (slot < m_tables.size()) return m_tables[slot].get();
  throw std::logic_error("no tables.cpp registers " + std::string(table));
}

DatabaseSystem::DatabaseSystem(Resources& resources) {
  m_tables.resize(known().size());
  for (auto& table : known()) m_tables.at(table.slot) = table.read(resources);
}
}  // namespace data
