#include "server/http_reader.h"

#include <algorithm>
#include <charconv>

#include "engine/formats/utf8.h"

namespace server {
namespace {
constexpr size_t largestHead = 16 << 10, maxFields = 100, largestBody = 512 << 10;
constexpr int ok = 0, badRequest = 400, tooLarge = 413, headTooLarge = 431, notImplemented = 501;

std::string lowerCaseAscii(std::string_view text) {
  std::string result(text);
  std::ranges::transform(result, result.begin(), [](unsigned char c) { return std::tolower(c); });
  return result;
}

// Whether a header can have this name. Others are refused: a proxy might read them differently from this
// server.
bool isHeaderName(std::string_view text) {
  return !text.empty() && std::ranges::all_of(text, [](unsigned char c) {
    return std::isalnum(c) ||
           std::string_view("!#$%&'*+-.^_`|~").find(static_cast<char>(c)) != std::string_view::npos;
  });
}
bool isHeaderValue(std::string_view text) {
  return std::ranges::none_of(text, [](unsigned char c) { return (c < ' ' && c != '\t') || c == 127; });
}

std::string_view takeLine(std::string_view& text) {
  const size_t end = text.find("\r\n");
  const std::string_view line = text.substr(0, end);
  text.remove_prefix(std::min(line.size() + 2, text.size()));
  return line;
}
}  // namespace

size_t memoryOf(const HttpRequest& request) {
  size_t room = request.address.capacity() + request.body.capacity();
  for (auto& [name, value] : request.headers)
    room += sizeof request.headers[0] + name.capacity() + value.capacity();
  return room;
}

std::optional<HttpRequest> HttpReader::next() {
  constexpr std::string_view endOfHead = "\r\n\r\n";
  if (m_error) return {};
  if (!m_headIsRead) {
    const size_t end = m_bytes.find(endOfHead, m_searched);
    m_searched = std::max(m_bytes.size(), endOfHead.size()) - endOfHead.size();
    if (std::min(end, m_bytes.size()) > largestHead) m_error = headTooLarge;
    if (m_error || end == m_bytes.npos) return {};
    m_error = readHead(std::string_view(m_bytes).substr(0, end + 2));
    if (m_error) return {};
    m_bytes.erase(0, end + endOfHead.size());
    m_headIsRead = true;
    m_headRoom = memoryOf(m_request);
  }
  const size_t size = m_bodySize.value_or(0);
  if (m_bytes.size() < size) return {};
  std::string next = m_bytes.substr(size);
  m_bytes.resize(size);
  m_request.body = std::exchange(m_bytes, std::move(next));  // moves the body into the request without a copy
  m_headIsRead = m_asksFirst = false;
  m_searched = m_headRoom = 0;
  return std::move(m_request);
}

HttpReader::ErrorStatus HttpReader::readHead(std::string_view head) {
  const std::string_view first = takeLine(head);
  const size_t path = first.find(' ') + 1, version = first.rfind(' ') + 1;
  if (path == 0 || version <= path + 1 || !first.substr(version).starts_with("HTTP/1.")) return badRequest;
  m_request = {.address = std::string(first.substr(path, version - 1 - path)),
               .method = std::string(first.substr(0, path - 1)),
               .headers = {},
               .body = {}};
  m_bodySize.reset();
  // The answer to a HEAD must have no body: a proxy could take the body for the answer to another request.
  if (m_request.method != "GET" && m_request.method != "POST") return notImplemented;
  const auto isVisible = [](unsigned char c) { return c > ' ' && c != 127; };
  if (m_request.address[0] != '/' || !std::ranges::all_of(m_request.address, isVisible)) return badRequest;
  while (!head.empty()) {
    // Limit the number of headers, not only their length: many short ones need more memory than a few long
    // ones.
    if (m_request.headers.size() == maxFields) return headTooLarge;
    const std::string_view line = takeLine(head);
    const size_t colon = line.find(':');
    if (colon == line.npos || !isHeaderName(line.substr(0, colon))) return badRequest;
    const std::string name = lowerCaseAscii(line.substr(0, colon));
    const std::string_view value = trimmed(line.substr(colon + 1), " \t");
    if (!isHeaderValue(value)) return badRequest;
    if (const int error = readField(name, value)) return error;
    m_request.headers.emplace_back(name, value);
  }
  return ok;
}

// Reads and checks a header. Returns `ok` or the HTTP status of an error.
HttpReader::ErrorStatus HttpReader::readField(std::string_view name, std::string_view value) {
  // Refuse a second host: a proxy in front of this server might use the other one.
  const auto isHost = [](auto& field) { return field.first == "host"; };
  if (name == "host" && std::ranges::any_of(m_request.headers, isHost)) return badRequest;
  if (name == "transfer-encoding") return notImplemented;
  if (name == "connection" && lowerCaseAscii(value) == "close") m_isLast = true;
  if (name == "expect") m_asksFirst = true;
  if (name != "content-length") return ok;
  size_t size = 0;
  const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
  // Refuse a second or malformed length: a proxy might see the end of the request elsewhere.
  if (m_bodySize || error == std::errc::invalid_argument || end != value.data() + value.size())
    return badRequest;
  if (error != std::errc() || size > largestBody) return tooLarge;
  m_bodySize = size;
  return ok;
}
}  // namespace server
