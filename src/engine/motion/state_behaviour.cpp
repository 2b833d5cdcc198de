#include "engine/motion/state_behaviour.h"

#include <map>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/system/log.h"

namespace {
std::map<std::string_view, MakeStateBehaviour>& kinds() {
  static std::map<std::string_view, MakeStateBehaviour> kinds;
  return kinds;
}
}  // namespace

void registerStateBehaviour(std::string_view kind, MakeStateBehaviour make) {
  if (!kinds().emplace(kind, make).second) logError("two state behaviours are called " + std::string(kind));
}

Field addBehaviour(std::vector<std::unique_ptr<StateBehaviour>>& list, std::string_view kind) {
  const auto found = kinds().find(kind);
  if (found == kinds().end()) {
    throw std::runtime_error("there is no state behaviour '" + std::string(kind) + "'" +
                             didYouMean(kind, std::views::keys(kinds())));
  }
  StateBehaviour& made = *list.emplace_back(found->second());
  return {kind, dynamic_cast<void*>(&made), &made.type()};
}
