#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

namespace server {
// What goes wrong with requests on purpose, by name. A name is a path or its end: "user/save", "time", or *
// for whatever no other name is said for. Behind the kind can stand how often it happens: "refuse:1".
class Faults {
 public:
  ENUM_MEMBER(Kind, None,
              refuse,    // does nothing, and says no
              fail,      // does nothing, and answers with the status 500
              logout,    // has forgotten who asks
              outdated,  // asks for a newer version of the game
              drop,      // does what is asked, but never answers
              delay,     // does it, and answers after five seconds
              garble,    // does it, and answers with damaged bytes
              train)     // answers after two to eight seconds, loses one in ten, and does some of those later

  // Throws if there is no such kind, or if none of these paths ends with a name.
  Faults(const std::map<std::string, std::string>& byName, const std::vector<std::string_view>& paths);
  Kind next(std::string_view path);  // what happens to this request

 private:
  struct Fault {
    std::string name;
    Kind kind;
    int left;
  };
  std::vector<Fault> m_faults;
};
}  // namespace server
