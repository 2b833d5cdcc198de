#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/system/http.h"

namespace server {
size_t roomOf(const HttpRequest&);  // in memory, where each line of its head costs more than on the road

// Cuts HTTP/1.1 requests out of what a client sends. It trusts nobody: head and body have a largest size.
class HttpReader {
 public:
  void add(std::string_view bytes) { m_bytes += bytes; }
  size_t room() const { return m_bytes.capacity() + m_headRoom; }
  bool isEmpty() const { return m_bytes.empty() && !m_headIsRead; }

  // The next request, its address from the path on; none until all of it has come.
  std::optional<HttpRequest> next();
  int error() const { return m_error; }     // a status to refuse with; then nothing follows
  bool isLast() const { return m_isLast; }  // the client wants no answer after this one
  bool takeExpectContinue() { return std::exchange(m_asksFirst, false); }  // whether it may send the body

 private:
  int readHead(std::string_view);
  int readField(std::string_view name, std::string_view value);

  std::string m_bytes;
  size_t m_searched = 0;  // of them for the head's end: who sends half a head is looked at again and again
  size_t m_headRoom = 0;  // of the request whose body is still coming
  HttpRequest m_request;
  std::optional<size_t> m_bodySize;
  bool m_headIsRead = false, m_isLast = false, m_asksFirst = false;
  int m_error = 0;
};
}  // namespace server
