#pragma once
#include <functional>
#include <optional>

#include "engine/formats/json.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/connection.h"
#include "online/transport.h"

namespace DevTools {
// The way of the support tool to a game server. Each question is sent once, and only in the name of an
// operator; his credential stands in memory alone, and in no log.
class AdminRequests : public Referable {
 public:
  AdminRequests(online::Transport& home, std::string homeAddress);

  // Addresses by name, from support.json in the home folder: {"prod": "https://…", "staging": …, "test": …}.
  // "local" is the server that this program was started with.
  void choose(const std::string& server);
  std::string credential;

  std::function<void(const std::string&)> onFailed;  // in words for the operator
  Switch busy;

  static std::string newNumber();

  // The answer's body; none if there is no answer, or a refusal.
  using Body = std::optional<std::string>;
  // What is sent again under the same number counts once.
  Routine<Body> post(std::string path, std::string body, std::string number = newNumber());
  Routine<Body> post(std::string path, Json::Object arguments) {
    return post(std::move(path), Json(std::move(arguments)).text());
  }
  Routine<Body> get(std::string path, Json::Object arguments);

  void update() { m_network.update(); }

 private:
  Routine<Body> send(HttpRequest, std::string number);

  online::Transport& m_home;
  online::Transport m_network;
  const std::string m_homeAddress;
  std::string m_name = "local", m_address;
};

// "?a=1&b=x%26y"; empty without arguments
std::string queryText(const Json::Object&);
}  // namespace DevTools
