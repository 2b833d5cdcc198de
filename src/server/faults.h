#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

namespace server {
// Simulates faults of the server or the network, for tests. `byName` says which request gets which kind of
// fault. The name is a path or its end, such as "user/save" or "time"; * stands for all other requests.
// "refuse:2" means that only the first two requests are refused.
class Faults {
 public:
  ENUM_MEMBER(Kind, None,
              refuse,    // refuses the request without carrying it out
              fail,      // answers with status 500, and does not carry out the request
              logout,    // closes the player's session, so that he has to log in again
              outdated,  // refuses the request because the game is too old; only for the backend platform
              drop,      // carries out the request, but never answers
              delay,     // answers after five seconds
              garble,    // answers with damaged bytes
              train)     // like the network in a train: slow, and one request in ten is lost

  // Throws if `byName` has an unknown kind of fault, or names a request that is not in `paths`, the paths of
  // all requests. Names that end with ".json" stand for downloads, and are not checked.
  Faults(const std::map<std::string, std::string>& byName, const std::vector<std::string_view>& paths);
  Kind next(std::string_view path);  // returns the fault for this request; None if there is none

 private:
  struct Fault {
    std::string name;
    Kind kind;
    int left;
  };
  std::vector<Fault> m_faults;
};
}  // namespace server
