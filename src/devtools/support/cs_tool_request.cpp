#include "devtools/support/cs_tool_request.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/utf8.h"
#include "engine/system/address.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "online/support.h"

namespace DebugView {
CSToolRequest::CSToolRequest(online::Transport& home, std::string homeAddress)
    : m_home(home), m_homeAddress(std::move(homeAddress)), m_address(m_homeAddress) {}

void CSToolRequest::chooseServer(const std::string& server) {
  m_name = lowerCase(server);
  // Clear the old address first: if support.json cannot be read, no request must go to the old server.
  m_address = m_name == "local" ? m_homeAddress : "";
  if (m_name == "local") return;
  const auto settings = readFileIfAny(homeFolder() / "support.json");
  const Json servers = settings ? readJson(*settings, "support.json") : Json();
  m_address = servers.get<std::string>(m_name).value_or("");
  m_address.erase(m_address.find_last_not_of('/') + 1);
}

Routine<CSToolRequest::Body> CSToolRequest::get(std::string path, Json::Object arguments) {
  return send({.address = m_address + path + urlQuery(arguments), .method = "GET", .headers = {}, .body = {}},
              newRequestId());
}
Routine<CSToolRequest::Body> CSToolRequest::post(std::string path, std::string body, std::string number) {
  return send({.address = m_address + path, .method = "POST", .headers = {}, .body = std::move(body)},
              std::move(number));
}
std::string CSToolRequest::newRequestId() { return toHex(randomBytes(16)); }

Routine<CSToolRequest::Body> CSToolRequest::send(HttpRequest request, std::string number) {
  const auto fail = [this](const std::string& why) {
    logWarning(why);
    if (onFailed) onFailed(why);
  };
  if (credential.empty()) {
    fail("Sign in first: type the credential that you have from the operator of the server.");
    co_return Body{};
  }
  if (m_address.empty()) {
    fail("support.json names no server '" + m_name + "'");
    co_return Body{};
  }
  request.headers = {
      {"Content-Type", "application/json; charset=utf-8"},
      {std::string(online::support::credentialHeader), online::support::authorizationHeaderOf(credential)},
      {"transaction-id", number}};
  request.timeout = 30;
  const std::string address = request.address;
  const Token shade = busy.hold();
  const online::Exchange exchange = (m_name == "local" ? m_home : m_network).send(std::move(request));
  co_await exchange;
  const HttpResponse& response = exchange.response();
  if (response.error.empty() && response.status == 200) co_return Body(response.body);
  // Show at most this many bytes of the server's answer: another kind of server may answer with a whole web
  // page.
  constexpr size_t most = 200;
  fail("Request Failed:\n" + std::to_string(response.status) + " - " +
       (response.error.empty() ? replaceInvalidUtf8(response.body.substr(0, most)) : response.error) + "\n" +
       address);
  co_return Body{};
}
}  // namespace DebugView
