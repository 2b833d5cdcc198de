#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

namespace server {
// Simulates faults of the server or the network, for tests.
class Faults {
 public:
  ENUM_MEMBER(Kind, None,
              refuse,    // refuses the request without carrying it out
              fail,      // answers with status 500, and does not carry out the request
              logout,    // closes the player's session, so that the game has to log in again
              outdated,  // answers that the game is too old; only works for requests to the backend platform
              drop,      // carries out the request, but never answers
              delay,     // answers after five seconds
              garble,    // answers with damaged bytes
              train)     // simulates a bad network: slow, and one request in ten gets no answer

  // `byName` gives requests a fault: {"user/save", "refuse:2"} refuses the first two requests to "user/save".
  // "*" stands for all requests that get no other fault. `paths` contains the paths of all requests, to find
  // mistyped names.
  Faults(const std::map<std::string, std::string>& byName, const std::vector<std::string_view>& paths);
  // Returns the fault to simulate for this request, or None. Each call counts as one request.
  Kind next(std::string_view path);

 private:
  struct Fault {
    std::string name;
    Kind kind;
    int left;
  };
  std::vector<Fault> m_faults;
};
}  // namespace server
