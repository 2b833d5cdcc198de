#include "engine/formats/json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/formats/utf8.h"

Json::Json(float number) : m_value(static_cast<double>(number)) {
  if (!std::isfinite(number)) return;
  char digits[32];
  const char* end = std::to_chars(digits, std::end(digits), number).ptr;
  std::from_chars(digits, end, std::get<double>(m_value));
}

std::optional<double> Json::number() const {
  if (const auto* whole = as<int64_t>()) return static_cast<double>(*whole);
  if (const auto* other = as<double>()) return *other;
  return std::nullopt;
}

std::optional<int64_t> Json::nearestWholeNumber() const {
  if (const auto* whole = as<int64_t>()) return *whole;
  const auto* other = as<double>();
  if (!other || !(std::abs(*other) < 0x1p63)) return std::nullopt;
  return static_cast<int64_t>(std::nearbyint(*other));
}

const Json* Json::find(std::string_view member) const {
  const auto* object = as<Object>();
  if (!object) return nullptr;
  const auto found = std::ranges::find(*object, member, &Member::first);
  return found == object->end() ? nullptr : &found->second;
}

Json& Json::operator[](std::string_view member) {
  if (isNull()) m_value = Object();
  if (const Json* found = find(member)) return const_cast<Json&>(*found);
  return std::get<Object>(m_value).emplace_back(std::string(member), Json()).second;
}

void Json::add(Json item) {
  if (isNull()) m_value = List();
  std::get<List>(m_value).push_back(std::move(item));
}

std::string_view Json::kind() const {
  static constexpr std::string_view kinds[] = {"null",   "a truth value", "a whole number", "a fraction",
                                               "a text", "a list",        "an object"};
  return kinds[m_value.index()];
}

namespace {
class Writer {
 public:
  explicit Writer(JsonForm form) : m_form(form) {}

  void write(const Json& value) {
    if (const auto* truth = value.as<bool>()) {
      out += *truth ? "true" : "false";
    } else if (const auto* whole = value.as<int64_t>()) {
      out += std::to_string(*whole);
    } else if (const auto* number = value.as<double>()) {
      writeNumber(*number);
    } else if (const auto* text = value.as<std::string>()) {
      writeText(*text);
    } else if (const auto* list = value.as<Json::List>()) {
      writeAll('[', *list, ']', [this](const Json& item) { write(item); });
    } else if (const auto* object = value.as<Json::Object>()) {
      writeAll('{', *object, '}', [this](const Json::Member& member) {
        writeText(member.first);
        out += m_form.indented ? ": " : ":";
        write(member.second);
      });
    } else {
      out += "null";
    }
  }
  std::string out;

 private:
  template <class Items, class Write>
  void writeAll(char opening, const Items& items, char closing, const Write& writeItem) {
    out += opening;
    ++m_depth;
    for (auto& item : items) {
      if (&item != &items.front()) out += ',';
      newLine();
      writeItem(item);
    }
    --m_depth;
    if (!items.empty()) newLine();
    out += closing;
  }
  void newLine() {
    if (m_form.indented) out.append(1, '\n').append(2 * m_depth, ' ');
  }

  void writeText(std::string_view text) {
    static constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    out += '"';
    for (size_t at = 0; at < text.size();) {
      const char c = text[at];
      const bool isShown = static_cast<unsigned char>(c) >= 0x20 && (!m_form.ascii || (c > 0 && c < 0x7f));
      if (isShown && c != '"' && c != '\\') {
        out += c;
        ++at;
      } else if (const size_t i = escaped.find(c); i != escaped.npos) {
        out.append(1, '\\').append(1, letters[i]);
        ++at;
      } else {
        writeUnicodeEscape(nextUtf8(text, at));
      }
    }
    out += '"';
  }
  void writeUnicodeEscape(uint32_t character) {
    if (character > 0xffff) {  // written as a UTF-16 pair
      writeUnicodeEscape(0xd800 + ((character - 0x10000) >> 10));
      character = 0xdc00 + (character & 0x3ff);
    }
    out += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) out += "0123456789abcdef"[(character >> shift) & 15];
  }

  void writeNumber(double number) {
    if (!std::isfinite(number)) {
      out += "null";
      return;
    }
    char digits[32];
    const std::string_view text(digits, std::to_chars(digits, std::end(digits), number).ptr - digits);
    out += text;
    if (text.find_first_of(".e") == text.npos)
      out += ".0";  // without it, the number would be read back as a whole number
  }

  const JsonForm m_form;
  size_t m_depth = 0;
};

// If several members have the same name, keeps only the last value, at the position of the first one.
void dropDuplicates(Json::Object& all) {
  std::vector<std::pair<std::string_view, size_t>> places;
  places.reserve(all.size());
  for (size_t i = 0; i < all.size(); ++i) places.emplace_back(all[i].first, i);
  // Sort the names: with a hash table, an attacker could choose names that make the search slow.
  std::ranges::sort(places);
  std::vector<bool> isTwin(all.size());
  size_t first = 0;
  for (size_t i = 1; i < places.size(); ++i) {
    if (places[i].first != places[first].first) {
      first = i;
      continue;
    }
    all[places[first].second].second = std::move(all[places[i].second].second);
    isTwin[places[i].second] = true;
  }
  size_t place = 0;
  std::erase_if(all, [&](auto&) { return isTwin[place++]; });
}

class Reader {
 public:
  Reader(std::string_view text, std::string_view source) : m_text(text), m_source(source) {}

  Json read() {
    if (const size_t wrong = findInvalidUtf8(m_text); wrong != m_text.npos) fail(wrong, "this is not UTF-8");
    Json all = value();
    skipBlanks();
    if (m_at < m_text.size()) fail(m_at, "nothing may follow the value");
    return all;
  }

 private:
  static constexpr int deepest = 200;  // how deep lists and objects can be nested

  [[noreturn]] void fail(size_t at, std::string_view what) const {
    const std::string_view before = m_text.substr(0, at);
    const size_t line = before.rfind('\n') + 1;
    throw std::runtime_error(
        std::string(m_source) + ":" + std::to_string(std::ranges::count(before, '\n') + 1) + ":" +
        std::to_string(countCodePoints(before.substr(line)) + 1) + ": " + std::string(what));
  }
  char next() const { return m_at < m_text.size() ? m_text[m_at] : '\0'; }
  void skipBlanks() { m_at = std::min(m_text.find_first_not_of(" \t\r\n", m_at), m_text.size()); }
  bool take(char wanted) {
    skipBlanks();
    if (next() != wanted) return false;
    ++m_at;
    return true;
  }
  void expect(char wanted, std::string_view what) {
    if (!take(wanted)) fail(m_at, what);
  }
  bool takeWord(std::string_view word) {
    if (!m_text.substr(m_at).starts_with(word)) return false;
    m_at += word.size();
    return true;
  }

  Json value() {
    if (take('{')) return object();
    if (take('[')) return list();
    if (take('"')) return text();
    if (takeWord("true")) return true;
    if (takeWord("false")) return false;
    if (takeWord("null")) return nullptr;
    return number();
  }

  void enter() {
    if (++m_depth > deepest) fail(m_at - 1, "too many lists and objects within each other");
  }

  Json list() {
    enter();
    Json::List items;
    if (!take(']')) {
      do items.push_back(value());
      while (take(','));
      expect(']', "',' or ']' is missing");
    }
    --m_depth;
    return items;
  }

  Json object() {
    enter();
    Json::Object members;
    if (!take('}')) {
      do {
        expect('"', "a member's name in quotes is missing");
        std::string name = text();
        expect(':', "':' is missing");
        members.emplace_back(std::move(name), value());
      } while (take(','));
      expect('}', "',' or '}' is missing");
    }
    --m_depth;
    dropDuplicates(members);
    return members;
  }

  std::string text() {
    const size_t start = m_at - 1;
    std::string result;
    for (;;) {
      const size_t plain = m_at;
      while (m_at < m_text.size() && next() != '"' && next() != '\\') {
        if (static_cast<unsigned char>(next()) < 0x20)
          fail(m_at, "a control character in a text must be escaped");
        ++m_at;
      }
      result += m_text.substr(plain, m_at - plain);
      if (m_at == m_text.size()) fail(start, "the text does not end");
      if (m_text[m_at++] == '"') return result;
      escape(result);
    }
  }

  void escape(std::string& result) {
    static constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    if (takeWord("u")) {
      uint32_t character = fourDigits();
      const size_t second = m_at;
      if (character >= 0xD800 && character < 0xDC00 && takeWord("\\u")) {
        const uint32_t low = fourDigits();
        if (low >= 0xDC00 && low < 0xE000)
          character = 0x10000 + ((character - 0xD800) << 10) + (low - 0xDC00);
        else
          m_at = second;
      }
      // If only half of a UTF-16 pair was found, appendUtf8() appends U+FFFD in its place.
      appendUtf8(result, character);
      return;
    }
    const size_t i = m_at < m_text.size() ? letters.find(next()) : letters.npos;
    if (i == letters.npos) fail(m_at - 1, "unknown escape in a text");
    result += meanings[i];
    ++m_at;
  }

  uint32_t fourDigits() {
    uint32_t value = 0;
    const char* digits = m_text.data() + m_at;
    const char* last = digits + std::min<size_t>(4, m_text.size() - m_at);
    const auto [end, error] = std::from_chars(digits, last, value, 16);
    if (error != std::errc() || end != digits + 4) fail(m_at, "\\u needs four hexadecimal digits");
    m_at += 4;
    return value;
  }

  void digits() {
    const size_t start = m_at;
    while (next() >= '0' && next() <= '9') ++m_at;
    if (m_at == start) fail(m_at, "a digit is missing");
  }

  Json number() {
    const size_t start = m_at;
    bool whole = true;
    if (next() != '-' && !(next() >= '0' && next() <= '9')) fail(m_at, "a value is missing");
    takeWord("-");
    if (!takeWord("0")) digits();
    if (takeWord(".")) {
      whole = false;
      digits();
    }
    if (takeWord("e") || takeWord("E")) {
      whole = false;
      if (!takeWord("+")) takeWord("-");
      digits();
    }
    const std::string text(m_text.substr(start, m_at - start));
    int64_t integer = 0;
    if (whole && std::from_chars(text.data(), text.data() + text.size(), integer).ec == std::errc())
      return integer;
    const double number = std::strtod(text.c_str(), nullptr);
    if (!std::isfinite(number)) fail(start, "the number is too large");
    return number;
  }

  std::string_view m_text, m_source;
  size_t m_at = 0;
  int m_depth = 0;
};
}  // namespace

std::string Json::text(JsonForm form) const {
  Writer writer(form);
  writer.write(*this);
  return std::move(writer.out);
}

Json readJson(std::string_view text, std::string_view source) { return Reader(text, source).read(); }
