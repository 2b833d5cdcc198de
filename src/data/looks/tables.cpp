#include "data/looks/menus.h"
#include "data/tables/register.h"

namespace data {
namespace {
const bool registered = registerTables<MenuDatabase, CreditsDatabase>();
}  // namespace
}  // namespace data
