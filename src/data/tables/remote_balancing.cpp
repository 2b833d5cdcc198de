#include "data/tables/remote_balancing.h"

#include "data/looks/menus.h"
#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "engine/system/log.h"

namespace data {
namespace {
Version loadedVersion;
}

Version RemoteBalancingManager::version() { return loadedVersion; }

void RemoteBalancingManager::LoadRemoteBalancingData(std::string_view archive, std::string_view version) {
  m_downloaded.reset();
  const auto newVersion = Version::read(version);
  try {
    if (!version.empty() && !newVersion) throw std::runtime_error(std::string(version) + " is no version");
    Archive tables = readArchive(archive);
    tables.erase(std::string(MenuDatabase::table));
    std::erase_if(tables, [](auto& table) { return !table.first.starts_with("Data/"); });
    auto downloaded = std::make_unique<Resources>(m_builtIn, tables);
    DatabaseSystem{*downloaded};
    m_downloaded = std::move(downloaded);
  } catch (const std::exception& error) {
    return logError("The downloaded tables are not used: " + std::string(error.what()));
  }
  if (newVersion) loadedVersion = *newVersion;
  OnBalancingDataUpdated();
}
}  // namespace data
