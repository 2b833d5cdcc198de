#pragma once
#include "engine/formats/json_records.h"
#include "online/requests.h"
#include "server/game/visit.h"

// What the game server does for each request: a function in one of the files beside this one, by subject,
// which the list below them makes known. Whoever may not have what he asks for gets a Refusal. The player's
// amounts are never checked: he earns and spends on his own telephone, often before a save.
//   RewardResponseData evolveMonster(const requests::EvolveMonster&, Visit&) { … }
//   const Answers answers{evolveMonster, …};
namespace server {
using namespace online;

// A request, and how its answer is made.
struct Route {
  Endpoint endpoint;
  std::function<std::string(const Json& arguments, Visit&)> answer;
};
std::vector<Route>& routes();

class Answers {
 public:
  template <class... Requests, class... Records>
  explicit Answers(Records (*... functions)(const Requests&, Visit&)) {
    (routes().push_back({Requests::endpoint, asPackets(functions)}), ...);
  }

 private:
  template <class Request, class Record>
  static auto asPackets(Record (*function)(const Request&, Visit&)) {
    return [function](const Json& arguments, Visit& visit) -> std::string {
      const auto request = read<Request>(arguments);
      if constexpr (!requires { Request::answer; }) {
        function(request, visit);
        return {};
      } else if constexpr ((Request::endpoint.options & RawBytes) != 0) {
        return toMessagePack(function(request, visit));
      } else {
        return writePacket(Request::answer, function(request, visit));
      }
    };
  }
  template <class Request>
  static Request read(const Json& arguments) {
    // A login that is refused locks the player out: whatever else his game brings along is left aside.
    if constexpr ((Request::endpoint.options & OwnSession) != 0)
      return fromJsonLenient<Request>(arguments, "the login", [](const std::string&) {});
    try {
      return fromJson<Request>(arguments, "the request");
    } catch (const std::runtime_error& e) {
      throw Refusal(e.what());
    }
  }
};
}  // namespace server
