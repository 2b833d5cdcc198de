#include "engine/content/notation.h"

#include <algorithm>
#include <utility>

const Node* Node::find(Kind wanted, std::string_view wantedName) const {
  const auto found =
      std::ranges::find_if(items, [&](auto& n) { return n.kind == wanted && n.name == wantedName; });
  return found == items.end() ? nullptr : &*found;
}

std::span<const Node> Node::words() const {
  const auto end = std::ranges::find_if(items, [](auto& n) { return n.kind != Word; });
  return {items.begin(), end};
}

ContentError::ContentError(const Node& at, const std::string& what)
    : runtime_error((at.file ? at.file->path + ":" + std::to_string(at.line) + ": " : "") + what) {}

namespace {
// Whether the word begins with + or - as a mark. "+Name" and "-Name" change what is inherited, but "-5" is a
// number.
bool hasInheritanceMark(std::string_view word) {
  return word.size() > 1 && (word[0] == '+' || word[0] == '-') && word[1] != '.' &&
         !(word[1] >= '0' && word[1] <= '9');
}
bool isPart(std::string_view word) {
  word.remove_prefix(hasInheritanceMark(word));
  return word.size() > 1 && word[0] == ':';
}
bool startsComment(std::string_view rest) { return rest[0] == '#' && (rest.size() == 1 || rest[1] == ' '); }

constexpr size_t maxLevels = 50;

class Parser {
 public:
  explicit Parser(const SourceFile& file) : m_text(file.text) {
    m_here.file = &file;
    m_root = m_here;
    m_root.line = 1;
  }

  Node parse() {
    while (!m_text.empty()) {
      std::string_view row = m_text.substr(0, m_text.find('\n'));
      m_text.remove_prefix(std::min(m_text.size(), row.size() + 1));
      if (row.ends_with('\r')) row.remove_suffix(1);
      ++m_here.line;
      const size_t indent = row.find_first_not_of(' ');
      if (indent == row.npos || row[indent] == '#') continue;
      openLevel(row, indent);
      readRow(row.substr(indent));
    }
    return std::move(m_root);
  }

 private:
  [[noreturn]] void fail(const std::string& what) const { throw ContentError(m_here, what); }

  void openLevel(std::string_view row, size_t indent) {
    if (row.find('\t') != row.npos) fail("the line has a tab; write blanks");
    if (indent % 2) fail("indent by two blanks a level");
    if (indent / 2 > maxLevels) fail("indented by more than " + std::to_string(maxLevels) + " levels");
    if (indent / 2 >= m_open.size()) fail("indented more than one level below the line above");
    m_open.resize(indent / 2 + 1);
  }

  void readRow(std::string_view row) {
    Node& above = *m_open.back();  // the line under which this row is indented
    Node* line = nullptr;
    Node* receiver = &above;  // gets the words and name=value pairs that follow in this row
    bool afterPairs = false;
    for (size_t start; (start = row.find_first_not_of(' ')) != row.npos;) {
      row.remove_prefix(start);
      if (startsComment(row)) break;
      Node item = nextWord(row);
      if (item.kind == Node::Word && afterPairs) {
        fail("'" + std::string(item.value) + "': a word after name=value pairs; is '=' or a quote missing?");
      }
      afterPairs = item.kind == Node::Pair;
      if (item.kind == Node::Word && !line) setNameAndKind(item, Node::Line);
      const bool opens = item.kind == Node::Line || item.kind == Node::Part;
      Node& owner = !opens ? *receiver : line ? *line : above;
      Node& added = owner.items.emplace_back(std::move(item));
      if (opens) receiver = &added;
      if (opens && !line) line = &added;
    }
    if (line) m_open.push_back(line);
  }

  Node nextWord(std::string_view& row) const {
    size_t end = 0, equals = row.npos;
    bool inQuotes = false;
    for (; end < row.size() && (inQuotes || row[end] != ' '); ++end) {
      if (row[end] == '"') inQuotes = !inQuotes;
      if (row[end] == '=' && !inQuotes && equals == row.npos) equals = end;
      if (row[end] == '\\') ++end;
    }
    if (inQuotes || end > row.size()) fail("a quote is not closed");
    const std::string_view word = row.substr(0, end);
    row.remove_prefix(end);

    Node item = m_here;
    item.kind = Node::Word;
    item.value = word;
    if (equals != row.npos) {
      item.kind = Node::Pair;
      item.name = word.substr(0, equals);
      item.value = word.substr(equals + 1);
      if (item.name.empty()) fail("a name is missing before '" + std::string(word) + "'");
      if (item.value.empty())
        fail("a value is missing after '" + std::string(word) + "' (an empty text is \"\")");
    } else if (isPart(word)) {
      setNameAndKind(item, Node::Part);
    }
    return item;
  }

  void setNameAndKind(Node& item, Node::Kind kind) const {
    std::string_view word = std::exchange(item.value, {});
    if (hasInheritanceMark(word)) {
      item.mark = word[0];
      word.remove_prefix(1);
    }
    if (kind == Node::Part) word.remove_prefix(1);
    item.kind = kind;
    item.name = word;
  }

  std::string_view m_text;
  Node m_here;  // an empty node with the file and number of the current line
  Node m_root;
  std::vector<Node*> m_open{&m_root};  // m_open[k] is the parent of lines that are indented by k levels
};
}  // namespace

Node parseNotation(const SourceFile& file) { return Parser(file).parse(); }

std::string removeQuotesAndEscapes(std::string_view value) {
  std::string text;
  text.reserve(value.size());
  for (size_t i = 0; i < value.size(); ++i) {
    if (value[i] == '\\' && i + 1 < value.size())
      text += value[++i] == 'n' ? '\n' : value[i];
    else if (value[i] != '"')
      text += value[i];
  }
  return text;
}

std::string addQuotesAndEscapes(std::string_view text) {
  std::string written = "\"";
  for (const char c : text) {
    if (c == '"' || c == '\\') written += '\\';
    if (c == '\n')
      written += "\\n";
    else
      written += c;
  }
  return written + '"';
}

std::vector<std::string_view> splitList(std::string_view value) {
  std::vector<std::string_view> parts;
  parts.reserve(1 + size_t(std::ranges::count(value, ',')));
  size_t from = 0;
  bool inQuotes = false;
  for (size_t i = 0; i < value.size(); ++i) {
    if (value[i] == '"')
      inQuotes = !inQuotes;
    else if (value[i] == '\\')
      ++i;
    else if (value[i] == ',' && !inQuotes) {
      parts.push_back(value.substr(from, i - from));
      from = i + 1;
    }
  }
  parts.push_back(value.substr(from));
  return parts;
}
