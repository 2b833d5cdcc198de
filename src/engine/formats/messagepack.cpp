#include "engine/formats/messagepack.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

#include "engine/formats/field_path.h"
#include "engine/formats/utf8.h"

namespace {
// The first byte of each kind of value. Small numbers and small sizes are part of this byte.
enum Form : uint8_t {
  FixMap = 0x80,
  FixArray = 0x90,
  FixText = 0xA0,
  Nil = 0xC0,
  Unused,
  False,
  True,
  Bytes8,
  Bytes16,
  Bytes32,
  Extension8,
  Extension16,
  Extension32,
  Float32,
  Float64,
  Unsigned8,
  Unsigned16,
  Unsigned32,
  Unsigned64,
  Signed8,
  Signed16,
  Signed32,
  Signed64,
  FixExtension1,
  FixExtension2,
  FixExtension4,
  FixExtension8,
  FixExtension16,
  Text8,
  Text16,
  Text32,
  Array16,
  Array32,
  Map16,
  Map32,
  NegativeFix = 0xE0,
};

template <class T>
T& at(void* value) {
  return *static_cast<T*>(value);
}

size_t fieldCount(const Type& record, void* value) {
  size_t count = 0;
  eachField(record, value, [&](const Field&) { ++count; });
  return count;
}

class Writer {
 public:
  std::string bytes;

  void write(void* value, const Type& type) {
    switch (type.kind) {
      case Type::Bool: put(at<bool>(value) ? True : False); break;
      case Type::Byte: number(at<uint8_t>(value)); break;
      case Type::Int:
      case Type::Enum: number(at<int32_t>(value)); break;
      case Type::Long: number(at<int64_t>(value)); break;
      case Type::Float: put(Float32, std::bit_cast<uint32_t>(at<float>(value)), 4); break;
      case Type::Double: put(Float64, std::bit_cast<uint64_t>(at<double>(value)), 8); break;
      case Type::Text: text(at<std::string>(value)); break;
      case Type::Nullable:
        if (type.count(value))
          write(type.at(value, 0), *type.item);
        else
          put(Nil);
        break;
      case Type::List: {
        const size_t count = type.count(value);
        array(count);
        for (size_t i = 0; i < count; ++i) write(type.at(value, i), *type.item);
        break;
      }
      case Type::Record:
        array(fieldCount(type, value));
        eachField(type, value, [this](const Field& field) { write(field.at, *field.type); });
        break;
      case Type::Reserved: put(Nil); break;
      case Type::Map:
      case Type::Value:
      case Type::Reference:
        throw std::logic_error(
            "a message cannot contain maps, references, or classes with parse() and print()");
    }
  }

 private:
  void put(uint8_t form) { bytes += static_cast<char>(form); }
  void put(uint8_t form, uint64_t value, int size) {
    put(form);
    while (size-- > 0) bytes += static_cast<char>(value >> (8 * size));
  }

  // Writes a number in the shortest form.
  void number(int64_t n) {
    if (n >= 0) {
      if (n < 0x80)
        put(static_cast<uint8_t>(n));
      else if (n <= 0xFF)
        put(Unsigned8, n, 1);
      else if (n <= 0xFFFF)
        put(Unsigned16, n, 2);
      else if (n <= 0xFFFFFFFF)
        put(Unsigned32, n, 4);
      else
        put(Unsigned64, n, 8);
    } else {
      if (n >= -32)
        put(static_cast<uint8_t>(n));
      else if (n >= INT8_MIN)
        put(Signed8, n, 1);
      else if (n >= INT16_MIN)
        put(Signed16, n, 2);
      else if (n >= INT32_MIN)
        put(Signed32, n, 4);
      else
        put(Signed64, n, 8);
    }
  }

  void text(const std::string& text) {
    const size_t size = text.size();
    if (size < 32)
      put(FixText | size);
    else if (size <= 0xFF)
      put(Text8, size, 1);
    else if (size <= 0xFFFF)
      put(Text16, size, 2);
    else
      put(Text32, size, 4);
    bytes += text;
  }

  void array(size_t count) {
    if (count < 16)
      put(FixArray | count);
    else if (count <= 0xFFFF)
      put(Array16, count, 2);
    else
      put(Array32, count, 4);
  }
};

// Sets a value to zero or empty, as if it were missing in the message.
void makeZero(void* value, const Type& type) {
  switch (type.kind) {
    case Type::Bool: at<bool>(value) = false; break;
    case Type::Byte: at<uint8_t>(value) = 0; break;
    case Type::Int:
    case Type::Enum: at<int32_t>(value) = 0; break;
    case Type::Long: at<int64_t>(value) = 0; break;
    case Type::Float: at<float>(value) = 0; break;
    case Type::Double: at<double>(value) = 0; break;
    case Type::Text: at<std::string>(value).clear(); break;
    case Type::List:
    case Type::Map:
    case Type::Nullable: type.clear(value); break;
    case Type::Record:
      eachField(type, value, [](const Field& field) { makeZero(field.at, *field.type); });
      break;
    case Type::Value:
    case Type::Reference:
    case Type::Reserved: break;
  }
}

class Reader {
 public:
  explicit Reader(std::string_view bytes) : m_bytes(bytes) {}

  void read(void* value, const Type& type, const FieldPath& path) {
    if (type.clear || type.kind == Type::Record || type.kind == Type::Text) {
      if (peek(path) == Nil) {
        ++m_at;
        makeZero(value, type);
        return;
      }
    }
    switch (type.kind) {
      case Type::Bool: {
        const uint8_t form = take(path);
        if (form != True && form != False) path.fail("true or false is needed");
        at<bool>(value) = form == True;
        break;
      }
      case Type::Byte: {
        const uint8_t form = take(path);
        if (form >= 0x80 && form != Unsigned8) path.fail("a byte is needed");
        at<uint8_t>(value) = form == Unsigned8 ? take(path) : form;
        break;
      }
      case Type::Int:
      case Type::Enum: {
        const uint8_t form = peek(path);
        const int64_t number = whole(path);
        if (form == Unsigned64 || form == Signed64 || !std::in_range<int32_t>(number))
          path.fail("a signed number of 32 bits is needed");
        at<int32_t>(value) = static_cast<int32_t>(number);
        break;
      }
      case Type::Long: at<int64_t>(value) = whole(path); break;
      case Type::Float:
        if (peek(path) == Float64) path.fail("a number of 32 bits is needed");
        at<float>(value) = static_cast<float>(number(path, 1e30));
        break;
      case Type::Double: at<double>(value) = number(path, 1e300); break;
      case Type::Text: at<std::string>(value) = text(path); break;
      case Type::Nullable:
        addMemoryAndCheckLimit(type.item->size, path);
        type.clear(value);
        read(type.add(value), *type.item, path);
        break;
      case Type::List: list(value, type, path); break;
      case Type::Record: record(value, type, path); break;
      case Type::Reserved: skip(path); break;
      case Type::Map:
      case Type::Value:
      case Type::Reference:
        throw std::logic_error("a message has no form for maps, values with a text form and references");
    }
  }

 private:
  // How deep arrays can be nested. Without a limit, an attacker's message could make the stack overflow.
  static constexpr int deepest = 100;
  // Limits the memory that a message can fill, so that an attacker cannot exhaust it. Longer messages may
  // fill more.
  static constexpr size_t memoryPerMessageByte = 16, memoryForAnyMessage = 64 << 10;

  uint8_t peek(const FieldPath& path) const {
    if (m_at >= m_bytes.size()) path.fail("the message ends too soon");
    return static_cast<uint8_t>(m_bytes[m_at]);
  }
  uint8_t take(const FieldPath& path) {
    const uint8_t byte = peek(path);
    ++m_at;
    return byte;
  }
  std::string_view take(size_t size, const FieldPath& path) {
    if (size > m_bytes.size() - m_at) path.fail("the message ends too soon");
    m_at += size;
    return m_bytes.substr(m_at - size, size);
  }
  uint64_t bigEndian(int size, const FieldPath& path) {
    uint64_t value = 0;
    for (const char byte : take(size, path)) value = value << 8 | static_cast<uint8_t>(byte);
    return value;
  }

  int64_t whole(const FieldPath& path) {
    const uint8_t form = take(path);
    if (form < 0x80 || form >= NegativeFix) return static_cast<int8_t>(form);
    switch (form) {
      case Unsigned8: return bigEndian(1, path);
      case Unsigned16: return bigEndian(2, path);
      case Unsigned32: return bigEndian(4, path);
      case Signed8: return static_cast<int8_t>(bigEndian(1, path));
      case Signed16: return static_cast<int16_t>(bigEndian(2, path));
      case Signed32: return static_cast<int32_t>(bigEndian(4, path));
      case Signed64: return static_cast<int64_t>(bigEndian(8, path));
      case Unsigned64: {
        const uint64_t value = bigEndian(8, path);
        if (!std::in_range<int64_t>(value)) path.fail("the number is too large");
        return value;
      }
      default: path.fail("a whole number is needed");
    }
  }

  // Reads a number and limits its size to `largest`, so that sums of such numbers stay finite. NaN becomes 0.
  double number(const FieldPath& path, double largest) {
    const double number = fraction(path);
    return std::isnan(number) ? 0 : std::clamp(number, -largest, largest);
  }
  double fraction(const FieldPath& path) {
    const uint8_t form = peek(path);
    if (form != Float32 && form != Float64) return static_cast<double>(whole(path));
    ++m_at;
    if (form == Float32) return std::bit_cast<float>(static_cast<uint32_t>(bigEndian(4, path)));
    return std::bit_cast<double>(bigEndian(8, path));
  }

  std::string text(const FieldPath& path) {
    const uint8_t form = take(path);
    size_t size = 0;
    if (form >= FixText && form < Nil)
      size = form - FixText;
    else if (form >= Text8 && form <= Text32)
      size = bigEndian(1 << (form - Text8), path);
    else
      path.fail("a text is needed");
    return replaceInvalidUtf8(take(size, path));
  }

  size_t array(const FieldPath& path) {
    const uint8_t form = take(path);
    size_t count = 0;
    if (form >= FixArray && form < FixText)
      count = form - FixArray;
    else if (form == Array16 || form == Array32)
      count = bigEndian(form == Array16 ? 2 : 4, path);
    else
      path.fail("an array is needed");
    if (count > m_bytes.size() - m_at)
      // Fewer bytes are left than the array has elements, and each element takes at least one.
      path.fail("the message ends too soon");
    return count;
  }

  void list(void* value, const Type& type, const FieldPath& path) {
    const size_t count = array(path);
    addMemoryAndCheckLimit(count * type.item->size, path);
    enter(path);
    type.clear(value);
    type.reserve(value, count);
    for (size_t i = 0; i < count; ++i) read(type.add(value), *type.item, {&path, {}, i});
    --m_depth;
  }

  void record(void* value, const Type& type, const FieldPath& path) {
    size_t left = array(path);
    enter(path);
    eachField(type, value, [&](const Field& field) {
      if (!left) {
        makeZero(field.at, *field.type);
        return;
      }
      --left;
      read(field.at, *field.type, {&path, field.name});
    });
    while (left--) skip(path);
    if (type.sanitise) type.sanitise(value);
    --m_depth;
  }

  void addMemoryAndCheckLimit(size_t memory, const FieldPath& path) {
    m_memory += memory;
    if (m_memory > memoryForAnyMessage + memoryPerMessageByte * m_bytes.size())
      path.fail("a message of this length must not need so much memory");
  }

  void enter(const FieldPath& path) {
    if (++m_depth > deepest) path.fail("too many arrays within each other");
  }

  // Skips one value, with everything that it contains.
  void skip(const FieldPath& path) {
    // What follows the first byte of a value: its length, if the type has one, and its data.
    struct Shape {
      int lengthBytes = 0,    // how many bytes hold the length or the item count; 0 if there is none
          fixedBytes = 0,     // bytes of data that every value of this type has, such as the 4 of a float
          valuesPerItem = 0;  // 1 for arrays, 2 for maps (key and value), 0 for all other types
    };
    static constexpr Shape shapes[] = {
        {},        {},        {},     {},  // Nil, Unused, False, True: nothing follows
        {1},       {2},       {4},  // Bytes8, Bytes16 and Bytes32: a length of 1, 2 or 4 bytes, then the data
        {1, 1},    {2, 1},    {4, 1},          // Extension8 to 32: length (1, 2 or 4 bytes), type (1), data
        {0, 4},    {0, 8},                     // Float32, Float64: a number of 4 or 8 bytes
        {0, 1},    {0, 2},    {0, 4}, {0, 8},  // Unsigned8 to Unsigned64: a number of 1, 2, 4 or 8 bytes
        {0, 1},    {0, 2},    {0, 4}, {0, 8},  // Signed8 to Signed64: a number of 1, 2, 4 or 8 bytes
        {0, 2},    {0, 3},    {0, 5}, {0, 9},  // FixExtension1 to 8: type (1 byte), data (1 to 8 bytes)
        {0, 17},                               // FixExtension16: type (1 byte), data (16 bytes)
        {1},       {2},       {4},  // Text8, Text16 and Text32: a length of 1, 2 or 4 bytes, then the text
        {2, 0, 1}, {4, 0, 1},       // Array16, Array32: number of items (2 or 4 bytes), then 1 value for each
        {2, 0, 2}, {4, 0, 2},       // Map16, Map32: number of pairs (2 or 4 bytes), then 2 values for each
    };
    for (uint64_t left = 1; left; --left) {
      const uint8_t form = take(path);
      if (form < 0x80 || form >= NegativeFix) continue;
      if (form < FixArray) {
        left += 2 * (form - FixMap);
      } else if (form < FixText) {
        left += form - FixArray;
      } else if (form < Nil) {
        take(form - FixText, path);
      } else {
        if (form == Unused) path.fail("this is no MessagePack");
        const Shape& shape = shapes[form - Nil];
        const uint64_t length = bigEndian(shape.lengthBytes, path);
        if (shape.valuesPerItem)
          left += shape.valuesPerItem * length;
        else
          take(shape.fixedBytes + length, path);
      }
    }
  }

  std::string_view m_bytes;
  size_t m_at = 0, m_memory = 0;
  int m_depth = 0;
};
}  // namespace

std::string toMessagePack(const void* value, const Type& type) {
  Writer writer;
  writer.write(const_cast<void*>(value), type);
  return std::move(writer.bytes);
}

void fromMessagePack(std::string_view bytes, void* value, const Type& type) {
  Reader(bytes).read(value, type, {nullptr, "message"});
}
