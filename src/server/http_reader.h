#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/system/http.h"

namespace server {
// Returns how many bytes of memory the request occupies.
size_t memoryOf(const HttpRequest&);

// Splits the bytes that a client sends into HTTP/1.1 requests, whose size is limited.
class HttpReader {
 public:
  void add(std::string_view bytes) { m_bytes += bytes; }
  size_t memoryUsed() const { return m_bytes.capacity() + m_headRoom; }
  bool isEmpty() const { return m_bytes.empty() && !m_headIsRead; }

  // Returns the next request; none until all of it has arrived, or after an error.
  std::optional<HttpRequest> next();
  // Returns the HTTP status for an error in the request; 0 if there is none.
  int error() const { return m_error; }
  bool isLastRequest() const { return m_isLast; }  // whether the client sends no more requests after this one
  // Whether the client waits for "100 Continue"; true once for each request.
  bool takeExpectContinue() { return std::exchange(m_asksFirst, false); }

 private:
  int readHead(std::string_view);
  int readField(std::string_view name, std::string_view value);

  std::string m_bytes;
  size_t m_searched = 0;  // how many bytes have been searched for the end of the head
  size_t m_headRoom = 0;  // memory of the request's head in bytes, while the body is still arriving
  HttpRequest m_request;
  std::optional<size_t> m_bodySize;
  bool m_headIsRead = false, m_isLast = false, m_asksFirst = false;
  int m_error = 0;
};
}  // namespace server
