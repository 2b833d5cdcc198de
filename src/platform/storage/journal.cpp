#include "platform/storage/journal.h"

#include <cstring>
#include <optional>

#include "engine/formats/cryptography.h"
#include "engine/formats/utf8.h"

namespace platform {
namespace {
constexpr char recordMark = '&', textMark = '$', typedMark = '%', randomMark = '@', hashMark = '#',
               endMark = '\n';
constexpr size_t randomSize = 8, hashSize = 20;
constexpr int16_t version = 1;

// The number that stands for each kind of value in the file, in the order of Value::Data.
constexpr uint8_t codes[] = {0, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 18};
static_assert(std::size(codes) == std::variant_size_v<Value::Data>);

// Returns the bytes of a number as they are in the file, lowest byte first.
template <class T>
std::string_view bytesOf(const T& data) {
  return {reinterpret_cast<const char*>(&data), sizeof data};
}

// Writes a number with seven bits in each byte, the lowest first. The top bit is set if another byte follows.
void addSize(std::string& to, uint32_t size) {
  for (; size >= 0x80; size >>= 7) to += static_cast<char>(size | 0x80);
  to += static_cast<char>(size);
}

void appendText(std::string& to, std::string_view text) {
  to += textMark;
  addSize(to, static_cast<uint32_t>(text.size()));
  to += text;
}

void addItem(std::string& to, const Value& value) {
  if (const auto* text = value.as<std::string>()) return appendText(to, *text);
  std::string payload(1, static_cast<char>(codes[value.data().index()]));
  if (const auto* letter = value.as<char16_t>()) {
    if (*letter >= 0xD800 && *letter < 0xE000)
      throw std::runtime_error("cannot store a char16_t that is only half of a character");
    appendUtf8(payload, *letter);
  } else {
    std::visit(
        [&](const auto& data) {
          using T = std::decay_t<decltype(data)>;
          if constexpr (std::is_trivially_copyable_v<T> && !std::is_same_v<T, std::monostate>)
            payload += bytesOf(data);
        },
        value.data());
  }
  to += typedMark;
  addSize(to, static_cast<uint32_t>(payload.size()));
  to += payload;
}

// Reads values from bytes that can be damaged. When a value is not valid, `good` becomes false and stays so.
struct ByteReader {
  std::string_view rest;
  bool good = true;

  std::string_view take(size_t count) {
    if (count > rest.size()) good = false;
    if (!good) return {};
    const auto taken = rest.substr(0, count);
    rest.remove_prefix(count);
    return taken;
  }
  char readMark() {
    const auto byte = take(1);
    return byte.empty() ? '\0' : byte[0];
  }
  void checkMark(char wanted) { good &= readMark() == wanted; }
  uint32_t size() {
    uint64_t size = 0;
    for (int shift = 0; shift < 35; shift += 7) {
      const auto byte = static_cast<uint8_t>(readMark());
      size |= uint64_t{byte & 0x7Fu} << shift;
      if (byte < 0x80) {
        good &= size <= UINT32_MAX;
        return good ? static_cast<uint32_t>(size) : 0;
      }
    }
    good = false;
    return 0;
  }
};

template <size_t I = 0>
Value valueOf(uint8_t code, std::string_view payload) {
  if constexpr (I < std::size(codes)) {
    using T = std::variant_alternative_t<I, Value::Data>;
    if (code != codes[I]) return valueOf<I + 1>(code, payload);
    if constexpr (std::is_same_v<T, char16_t>) {
      size_t at = 0;
      return payload.empty() ? Value() : Value(static_cast<char16_t>(nextUtf8(payload, at)));
    } else if constexpr (std::is_same_v<T, bool>) {
      return payload.empty() ? Value() : Value(payload[0] != 0);
    } else if constexpr (std::is_trivially_copyable_v<T> && !std::is_same_v<T, std::monostate>) {
      T data{};
      if (payload.size() < sizeof data) return {};
      std::memcpy(&data, payload.data(), sizeof data);
      return data;
    }
  }
  return {};
}

// Bytes that have the structure of a record. Their signature has yet to be checked.
struct UncheckedRecord {
  std::string_view signedPart, items, hash;
  uint32_t count;
  size_t size;
};

std::optional<UncheckedRecord> recordAt(std::string_view bytes) {
  ByteReader walk{bytes};
  walk.checkMark(recordMark);
  const uint32_t count = walk.size();
  const auto items = walk.rest;
  for (uint32_t i = 0; i < count && walk.good; ++i) {
    const char mark = walk.readMark();
    walk.good &= mark == textMark || mark == typedMark;
    walk.take(walk.size());
  }
  walk.checkMark(randomMark);
  walk.take(randomSize);
  const size_t signedSize = bytes.size() - walk.rest.size();
  walk.checkMark(hashMark);
  const auto hash = walk.take(hashSize);
  walk.checkMark(endMark);
  if (!walk.good || count < 2) return {};
  return UncheckedRecord{bytes.substr(0, signedSize), items, hash, count, bytes.size() - walk.rest.size()};
}

Command readCommand(const UncheckedRecord& record) {
  ByteReader walk{record.items};
  std::vector<Value> items;
  for (uint32_t i = 0; i < record.count; ++i) {
    const char mark = walk.readMark();
    const auto payload = walk.take(walk.size());
    if (mark == textMark)
      items.emplace_back(payload);
    else
      items.push_back(payload.empty() ? Value()
                                      : valueOf(static_cast<uint8_t>(payload[0]), payload.substr(1)));
  }
  const auto text = [](const Value& item) {
    return item.as<std::string>() ? *item.as<std::string>() : std::string();
  };
  Command command{text(items[0]), text(items[1]), {}};
  command.Arguments.assign(std::make_move_iterator(items.begin() + 2), std::make_move_iterator(items.end()));
  return command;
}

std::string signatureOf(std::string& signedPart, int32_t number, std::string_view key) {
  const size_t size = signedPart.size();
  signedPart += bytesOf(number);
  std::string hash = rawHmacSha1(key, signedPart);
  signedPart.resize(size);
  return hash;
}

// Finds the number of a record by trying: the file does not contain the number, but the signature depends on
// it.
class RecordNumbers {
 public:
  explicit RecordNumbers(std::string_view key) : m_key(key) {}

  // Returns the number that fits the record's signature: `expected` or, after damaged records, a higher one.
  // Returns none if it finds no such number.
  std::optional<int32_t> findNumber(const UncheckedRecord& record, int32_t expected, bool isAfterDamage) {
    std::string part(record.signedPart);
    // After damaged records, a record's number can be higher than expected. Try higher numbers, too.
    for (int32_t ahead = 0; ahead < (isAfterDamage ? farthest : 1); ++ahead) {
      if (ahead > 0 && m_tries-- <= 0) break;
      if (signatureOf(part, expected + ahead, m_key) == record.hash) return expected + ahead;
    }
    return {};
  }

 private:
  static constexpr int32_t farthest = 2000;
  std::string_view m_key;
  // Limits how many record numbers findNumber() tries after damaged bytes. Without a limit, reading a damaged
  // file could take too long.
  int m_tries = 400'000;
};
}  // namespace

std::string journalHeader() { return "KV" + std::string(bytesOf(version)); }

std::string journalRecord(const Command& command, int32_t number, std::string_view key) {
  std::string record(1, recordMark);
  addSize(record, static_cast<uint32_t>(command.Arguments.size() + 2));
  appendText(record, command.Name);
  appendText(record, command.Key);
  for (auto& argument : command.Arguments) addItem(record, argument);
  record += randomMark;
  record += randomBytes(randomSize);
  const std::string hash = signatureOf(record, number, key);
  return record + hashMark + hash + endMark;
}

JournalReading readJournal(std::string_view content, std::string_view key,
                           const std::function<void(const Command&)>& replay) {
  JournalReading reading;
  RecordNumbers numbers(key);
  const auto damaged = [&](size_t at, size_t bytes) {
    if (!reading.damagedBytes) reading.firstDamage = at;
    reading.damagedBytes += bytes;
  };
  size_t at = content.starts_with(journalHeader()) ? journalHeader().size() : 0;
  while (at < content.size()) {
    if (const auto record = recordAt(content.substr(at))) {
      if (const auto number = numbers.findNumber(*record, reading.records, reading.damagedBytes > 0)) {
        replay(readCommand(*record));
        reading.records = *number + 1;
        at += record->size;
        continue;
      }
    }
    const size_t next = std::min(content.find(recordMark, at + 1), content.size());
    damaged(at, next - at);
    at = next;
  }
  return reading;
}
}  // namespace platform
