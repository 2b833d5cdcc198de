#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/system/http.h"

namespace server {
// Returns how many bytes of memory the request occupies. Its headers occupy more than their size on the
// network.
size_t memoryOf(const HttpRequest&);

// Splits the bytes that a client sends into HTTP/1.1 requests, whose size is limited.
class HttpReader {
 public:
  void add(std::string_view bytes) { m_bytes += bytes; }
  size_t memoryUsed() const { return m_bytes.capacity() + m_headRoom; }
  bool isEmpty() const { return m_bytes.empty() && !m_headIsRead; }

  // Returns the next request; none until all of it has arrived, or after an error.
  std::optional<HttpRequest> next();
  using ErrorStatus = int;  // the HTTP status that the client gets as an error; 0: no error
  // After an error, nothing more is read.
  ErrorStatus error() const { return m_error; }
  bool isLastRequest() const { return m_isLast; }  // whether the client sends no more requests after this one
  // Whether the client waits for "100 Continue" before it sends the body. Returns true at most once for each
  // request.
  bool takeExpectContinue() { return std::exchange(m_asksFirst, false); }

 private:
  ErrorStatus readHead(std::string_view);
  ErrorStatus readField(std::string_view name, std::string_view value);

  std::string m_bytes;
  // How many bytes of m_bytes have been searched for the head's end, so that the next search goes on there.
  size_t m_searched = 0;
  // Memory, in bytes, that the head of a request takes up while its body is still arriving.
  size_t m_headRoom = 0;
  HttpRequest m_request;
  std::optional<size_t> m_bodySize;
  bool m_headIsRead = false, m_isLast = false, m_asksFirst = false;
  ErrorStatus m_error = 0;
};
}  // namespace server
