#include "data/tables/remote_balancing.h"

#include <stdexcept>

#include "data/looks/menus.h"
#include "data/tables/archive.h"
#include "data/tables/ids.h"
#include "engine/content/check.h"
#include "engine/system/log.h"

namespace data {
namespace {
Version loadedVersion;

constexpr std::string_view folder = "Data/";
// Their rows lie in profiles: without them players would lose what they have.
constexpr std::string_view owned[] = {MonsterId::whatItNames(),
                                      PetId::whatItNames(),
                                      PerkId::whatItNames(),
                                      "Data/DatabaseObjects/ItemsWeaponDatabase",
                                      "Data/DatabaseObjects/ItemsArmorDatabase",
                                      "Data/DatabaseObjects/ItemsCloakDatabase",
                                      "Data/DatabaseObjects/PrestigeBuffOrderDatabase"};

void expectAllRows(Resources& before, Resources& after, std::string_view table) {
  const auto now = namesIn(after, table);
  for (auto& name : namesIn(before, table)) {
    if (!now.contains(name)) throw std::runtime_error(std::string(table) + " lacks " + name);
  }
}
}  // namespace

std::unique_ptr<Resources> mergeTables(Resources& builtIn, std::string_view archive) {
  Archive tables = readArchive(archive);
  tables.erase(std::string(MenuDatabase::table));
  std::erase_if(tables, [](auto& table) { return !table.first.starts_with(folder); });
  auto merged = std::make_unique<Resources>(builtIn, tables);
  for (const auto table : owned) {
    if (tables.contains(std::string(table))) expectAllRows(builtIn, *merged, table);
  }
  if (const auto problems = checkContent(*merged, folder); !problems.empty())
    throw std::runtime_error(problems.front());
  return merged;
}

Version RemoteBalancingManager::version() { return loadedVersion; }

void RemoteBalancingManager::LoadRemoteBalancingData(std::string_view archive, std::string_view version) {
  m_downloaded.reset();
  const auto newVersion = Version::read(version);
  try {
    if (!version.empty() && !newVersion) throw std::runtime_error(std::string(version) + " is no version");
    m_downloaded = mergeTables(m_builtIn, archive);
  } catch (const std::exception& error) {
    return logError("The downloaded tables are not used: " + std::string(error.what()));
  }
  if (newVersion) loadedVersion = *newVersion;
  OnBalancingDataUpdated();
}
}  // namespace data
