#pragma once
#include "engine/formats/json_records.h"
#include "online/requests.h"
#include "server/game/visit.h"

namespace server {
using namespace online;

// A request, and the function that returns its answer.
struct Route {
  Endpoint endpoint;
  std::function<std::string(const Json& arguments, Visit&)> answer;
};
std::vector<Route>& routes();

// Registers functions that answer requests to the game server. Each request has one function:
//
//   RewardResponseData evolveMonster(const requests::EvolveMonster&, Visit&) { … }
//   const Answers registeredAtStart{evolveMonster, …};
//
// A function throws a Refusal if the player may not have what he asks for. It subtracts prices without
// checking whether he can pay: the server learns only at the next save how much he has.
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
    // Only logins have OwnSession. Ignore invalid parts of a login: a refusal would lock the player out.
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
