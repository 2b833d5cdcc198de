#pragma once
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

// A message between a phone's process and the main process.
struct Message {
  enum Kind : char {
    // ---- Messages to a simulated phone
    Go,    // run at most until the clock shows `time`
    Line,  // run the command in `parts`, such as "network off". `number` identifies it
    // The server's answer to request `number`. The field `time` holds the HTTP status; `parts`: body, error,
    // headers.
    Answer,

    // ---- Messages from a simulated phone
    Stands,  // the simulated phone has stopped its game until the next message `Go`
    // A request to the server. `parts`: time of the last save, address, method, body, "yes" if a profile is
    // loaded, headers.
    Asks,
    // The command with this `number` has ended. `parts`: its result, such as "refused", and what it has
    // changed; for the command "look", what the player owns.
    Ended,
    Won,         // the player's rank, district or coins have increased. `parts` has the new values
    Kept,        // the game has written the profile to a file on the phone
    ShowsError,  // an error message is shown. `number` is 1 if the player can try again, otherwise 0
    LogsError,   // the game has written an error to its log
    Stuck,       // the fight has stood still for a minute. `parts` has a text about the reason
    Quits        // the game has ended by itself
  };
  Kind kind = Go;
  double time = 0;
  uint64_t number = 0;
  std::vector<std::string> parts;
};

class Wire {
 public:
  explicit Wire(int end) : m_end(end) {}
  ~Wire() { ::close(m_end); }
  Wire(const Wire&) = delete;

  void say(const Message& message) {
    std::string bytes;
    const auto add = [&bytes](const auto& value) {
      bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    };
    add(message.kind), add(message.time), add(message.number), add(message.parts.size());
    for (auto& part : message.parts) add(part.size()), bytes += part;
    for (size_t sent = 0; sent < bytes.size();) {
      const ssize_t more = ::send(m_end, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
      if (more <= 0) return;  // the other end is closed; the caller notices when receive() returns nothing
      sent += size_t(more);
    }
  }
  std::optional<Message> receive() {
    Message message;
    size_t parts = 0;
    if (!read(&message.kind, 1) || !read(&message.time, 8) || !read(&message.number, 8) || !read(&parts, 8))
      return {};
    for (; parts > 0; --parts) {
      size_t size = 0;
      if (!read(&size, 8)) return {};
      std::string part(size, '\0');
      if (!read(part.data(), size)) return {};
      message.parts.push_back(std::move(part));
    }
    return message;
  }

 private:
  bool read(void* to, size_t size) {
    for (char* next = static_cast<char*>(to); size > 0;) {
      if (m_from == m_to) {
        const ssize_t got = ::read(m_end, m_buffer, sizeof m_buffer);
        if (got <= 0) return false;
        m_from = 0, m_to = size_t(got);
      }
      const size_t part = std::min(size, m_to - m_from);
      std::memcpy(next, m_buffer + m_from, part);
      m_from += part, next += part, size -= part;
    }
    return true;
  }

  int m_end;
  size_t m_from = 0, m_to = 0;
  char m_buffer[1 << 16];
};
