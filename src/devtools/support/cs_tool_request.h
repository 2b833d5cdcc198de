#pragma once
#include <functional>
#include <optional>

#include "engine/formats/json.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/connection_config.h"
#include "online/transport.h"

namespace DebugView {
// Sends the support tool's requests to a game server. A failed request is not repeated automatically.
class CSToolRequest : public Referable {
 public:
  CSToolRequest(online::Transport& home, std::string homeAddress);

  // Chooses the server for all later requests: by its name in support.json, or "local" for the one that this
  // program uses.
  void chooseServer(const std::string& server);
  // The operator's credential, which each request needs. Never write it to a file or log.
  std::string credential;

  // Called when a request has failed, with the reason as a text for the operator.
  std::function<void(const std::string&)> onFailed;
  Switch busy;

  static std::string newRequestId();

  // The body of the answer. None if there was no answer, or the server has refused.
  using Body = std::optional<std::string>;
  // Sends a POST request, and returns the answer. Requests with the same `number` count only once.
  Routine<Body> post(std::string path, std::string body, std::string number = newRequestId());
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
}  // namespace DebugView
