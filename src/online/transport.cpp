#include "online/transport.h"

#include <chrono>
#include <limits>
#include <optional>

namespace online {
struct Exchange::State {
  std::optional<HttpCall> call;
  std::optional<HttpResponse> reply;
  Transport::Time time;
  // When the request times out, by the clock `time`. Infinity: never.
  double lost = std::numeric_limits<double>::infinity();
  HttpResponse response;
  bool done = false, timedOut = false;

  void update() {
    if (call && call->done()) reply = call->response();
    if (!reply && time() >= lost) {
      timedOut = true;
      reply = HttpResponse{.error = "no answer in time"};
      call.reset();
    }
    if (!reply) return;
    response = std::move(*reply);
    done = true;
  }
};

bool Exchange::done() const { return !m_state || m_state->done; }
const HttpResponse& Exchange::response() const { return m_state->response; }
bool Exchange::timedOut() const { return m_state && m_state->timedOut; }

double Transport::monotonicSeconds() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

Exchange Transport::send(HttpRequest request) {
  Exchange exchange;
  exchange.m_state = std::make_shared<Exchange::State>();
  m_open.push_back(exchange.m_state);
  const bool isFar = !m_server || !request.address.starts_with(m_address);
  exchange.m_state->time = isFar ? monotonicSeconds : m_time;
  if (request.timeout > 0) exchange.m_state->lost = exchange.m_state->time() + double(request.timeout);
  request.timeout = 0;
  if (isFar) {
    exchange.m_state->call.emplace(std::move(request));
    return exchange;
  }
  m_server(request, [asked = std::weak_ptr(exchange.m_state)](HttpResponse response) {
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

bool Transport::hasNoOpenHttp() const {
  return std::ranges::all_of(m_open, [](auto& open) {
    const auto way = open.lock();
    return !way || !way->call;
  });
}
}  // namespace online
