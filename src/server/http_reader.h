#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/system/http.h"

namespace server {
size_t memoryOf(const HttpRequest&);  // bytes in memory, where headers need more than on the network

// Splits the bytes that a client sends into HTTP/1.1 requests. The sizes of head and body are limited, since
// no client can be trusted.
class HttpReader {
 public:
  void add(std::string_view bytes) { m_bytes += bytes; }
  size_t memoryUsed() const { return m_bytes.capacity() + m_headRoom; }
  bool isEmpty() const { return m_bytes.empty() && !m_headIsRead; }

  // Returns the next request, with an address that begins with the path. None until all of the request has
  // arrived.
  std::optional<HttpRequest> next();
  int error() const { return m_error; }     // HTTP status of the refusal, after which reading stops; 0: none
  bool isLast() const { return m_isLast; }  // the client closes the connection after this request
  // Whether the client waits for permission to send the body ("Expect: 100-continue"). Returns true once.
  bool takeExpectContinue() { return std::exchange(m_asksFirst, false); }

 private:
  int readHead(std::string_view);
  int readField(std::string_view name, std::string_view value);

  std::string m_bytes;
  // How many of m_bytes have been searched for the end of the head. Otherwise each small part of a long head
  // would cause a search from the beginning.
  size_t m_searched = 0;
  size_t m_headRoom = 0;  // memory of a request whose body is still arriving
  HttpRequest m_request;
  std::optional<size_t> m_bodySize;
  bool m_headIsRead = false, m_isLast = false, m_asksFirst = false;
  int m_error = 0;
};
}  // namespace server
