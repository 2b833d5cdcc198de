#pragma once
#include <vector>

#include "online/connection_config.h"
#include "online/platform/request.h"
#include "online/transport.h"

namespace backend {
// Signs requests to the backend platform, sends them, and parses the answers.
class WWWRequestManager {
 public:
  int RequestTimeout = 40;     // seconds until a request without an answer fails
  std::string AcceptLanguage;  // value of the header Accept-Language in each request; empty: no such header

  WWWRequestManager(online::Transport& transport, online::ConnectionConfig connection, std::string appVersion)
      : m_transport(transport), m_connection(std::move(connection)), m_appVersion(std::move(appVersion)) {}

  void SendRequest(const Request&, OnAnswer);
  void resendUnanswered();  // sends all requests again that have no answer yet
  // Passes each answer that has arrived to the callback of its request, in the order of the requests.
  void UpdateRequests();

  const std::string& address() const { return m_connection.address; }
  void setAddress(std::string address) { m_connection.address = std::move(address); }
  online::Transport& transport() { return m_transport; }

 private:
  struct Active {
    Request request;
    online::Exchange exchange;
    OnAnswer onAnswer;
  };
  std::string envelope(const Request&) const;
  online::Exchange send(const Request&) const;

  online::Transport& m_transport;
  online::ConnectionConfig m_connection;
  std::string m_appVersion;
  std::vector<Active> m_activeRequests;
};

Answer readAnswer(const online::Exchange&);
}  // namespace backend
