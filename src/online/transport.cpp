#include "online/transport.h"

#include <optional>

namespace online {
using Now = std::chrono::steady_clock;

struct Exchange::Way {
  std::optional<HttpCall> call;
  std::optional<HttpResponse> reply;
  Now::time_point lost = Now::time_point::max();  // when a reply is no longer waited for
  HttpResponse response;
  bool done = false, timedOut = false;

  void update() {
    if (call && call->done()) reply = call->response();
    if (!reply && Now::now() >= lost) {
      timedOut = true;
      reply = HttpResponse{.error = "no answer in time"};
      call.reset();
    }
    if (!reply) return;
    response = std::move(*reply);
    done = true;
  }
};

bool Exchange::done() const { return !m_way || m_way->done; }
const HttpResponse& Exchange::response() const { return m_way->response; }
bool Exchange::timedOut() const { return m_way && m_way->timedOut; }

Exchange Transport::send(HttpRequest request) {
  Exchange exchange;
  exchange.m_way = std::make_shared<Exchange::Way>();
  m_open.push_back(exchange.m_way);
  if (request.timeout > 0) exchange.m_way->lost = Now::now() + std::chrono::seconds(request.timeout);
  request.timeout = 0;
  if (!m_server || !request.address.starts_with(m_address)) {
    exchange.m_way->call.emplace(std::move(request));
    return exchange;
  }
  m_server(request, [asked = std::weak_ptr(exchange.m_way)](HttpResponse response) {
    const auto way = asked.lock();
    if (way && !way->done && !way->reply) way->reply = std::move(response);
  });
  return exchange;
}

void Transport::update() {
  updateHttp();
  std::erase_if(m_open, [](auto& open) {
    const auto way = open.lock();
    if (way) way->update();
    return !way || way->done;
  });
}

bool Transport::settled() const {
  return std::ranges::all_of(m_open, [](auto& open) { return open.expired(); });
}
}  // namespace online
