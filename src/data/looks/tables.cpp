#include <algorithm>

#include "data/looks/menus.h"
#include "data/tables/register.h"
#include "engine/system/log.h"

namespace data {
namespace {
const bool registeredAtStart = registerTables<MenuDatabase, CreditsDatabase>();
}  // namespace

bool CreditsDatabase::DeleteDuplicates() {
  std::vector<CreditsData> lines;
  for (auto& line : *this) {
    if (!std::ranges::count(lines, line)) lines.push_back(line);
  }
  if (std::ssize(lines) == Count()) return false;
  *this = CreditsDatabase(std::move(lines));
  logInfo("duplicates deleted");
  return true;
}
}  // namespace data
