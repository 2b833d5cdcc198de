#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/content/notation.h"
#include "engine/system/files.h"

// The text of a content file, in which a test changes values. Rows are found by their first word or first two
// words; "dino/surf" is the row "surf" below "dino".
class TableText {
 public:
  explicit TableText(std::string_view resource)
      : m_file{std::string(resource), readFile("content/" + std::string(resource) + ".txt")} {}

  const std::string& text() const { return m_file.text; }

  size_t columns(std::string_view row) const {
    const Node root = parseNotation(m_file);
    const Node* headings = rowOf(root, row).second;
    return headings ? headings->words().size() : 0;
  }

  // Sets a field of a row; an empty `value` empties it. If `field` is empty, sets the first value after the
  // row's name.
  TableText& set(std::string_view row, std::string_view field, std::string_view value) {
    const Node root = parseNotation(m_file);
    const auto [at, headings] = rowOf(root, row);
    if (const Node* pair = at->find(Node::Pair, field)) {
      if (value.empty()) return replace({pair->name.data(), end(*pair)}, "");
      return replace(pair->value, value);
    }
    const auto cells = cellsOf(*at);
    const size_t column = field.empty() ? 1 : columnOf(headings, field);
    if (column < cells.size()) return replace(cells[column], value.empty() ? "\"\"" : value);
    std::string_view last = cells.back();
    for (auto& item : at->items) {
      if (item.kind == Node::Pair && item.line == at->line) last = item.value;
    }
    return replace({end(last), end(last)}, " " + std::string(field) + "=" + std::string(value));
  }
  // Removes one value of a row, so that all values behind it are in the wrong columns.
  TableText& dropCell(std::string_view row, std::string_view field) {
    const Node root = parseNotation(m_file);
    const auto [at, headings] = rowOf(root, row);
    return replace(cellsOf(*at).at(columnOf(headings, field)), "");
  }
  TableText& rename(std::string_view row, std::string_view name) {
    const Node root = parseNotation(m_file);
    return replace(cellsOf(*rowOf(root, row).first).front(), name);
  }
  TableText& swap(const std::string& row, const std::string& other) {
    return rename(row, "@").rename(other, row).rename("@", other);
  }
  // Removes the line of a row. Only for rows without indented rows below them, because those would stay.
  TableText& remove(std::string_view row) { return replace(lineOf(row), ""); }
  // Adds a copy of a row under another name, before that row. Only for rows that fit on one line.
  TableText& copy(std::string_view row, std::string_view name) {
    const std::string line(lineOf(row));
    const size_t at = line.find_first_not_of(' ');
    const std::string added = line.substr(0, at) + std::string(name) + line.substr(line.find(' ', at));
    return replace(lineOf(row).substr(0, 0), added);
  }
  // Adds lines before a row. An empty row name means the beginning of the file.
  TableText& addBefore(std::string_view row, const std::string& lines) {
    const std::string_view place = row.empty() ? std::string_view(m_file.text) : lineOf(row);
    return replace(place.substr(0, 0), lines + "\n");
  }
  TableText& addBelow(std::string_view row, const std::string& line) {
    const std::string_view above = lineOf(row);
    const std::string indent(above.find_first_not_of(' ') + 2, ' ');
    return replace({end(above), end(above)}, indent + line + "\n");
  }

 private:
  // A table's row, and the line that names the table's columns. Either can be null.
  using Row = std::pair<const Node*, const Node*>;

  static const char* end(std::string_view text) { return text.data() + text.size(); }
  static const char* end(const Node& pair) { return end(pair.value); }

  // Returns the words of a row in the order of its columns, without the "-" that stands for a missing name.
  static std::vector<std::string_view> cellsOf(const Node& row) {
    std::vector<std::string_view> cells;
    if (row.name != "-") cells.push_back(row.name);
    for (auto& word : row.words()) cells.push_back(word.value);
    return cells;
  }
  static size_t columnOf(const Node* headings, std::string_view field) {
    if (!headings) return std::string::npos;
    const auto names = headings->words();
    size_t column = 0;
    while (column < names.size() && names[column].value != field) ++column;
    return column < names.size() ? column : std::string::npos;
  }
  static bool isNamed(const Node& row, std::string_view name) {
    const auto cells = cellsOf(row);
    if (cells.empty()) return false;
    const std::string first = removeQuotesAndEscapes(cells[0]);
    return first == name || (cells.size() > 1 && first + " " + std::string(cells[1]) == name);
  }
  // Returns the row `name` inside `above`. Direct children are preferred to rows that are nested deeper.
  static Row find(const Node& above, const Node* headings, std::string_view name) {
    for (auto& line : above.items) {
      if (line.kind == Node::Line && line.name != "columns" && isNamed(line, name)) return {&line, headings};
    }
    for (auto& line : above.items) {
      if (line.kind != Node::Line) continue;
      if (const Row found = find(line, line.name == "columns" ? &line : nullptr, name); found.first)
        return found;
    }
    return {};
  }
  Row rowOf(const Node& root, std::string_view path) const {
    Row row{&root, nullptr};
    for (std::string_view rest = path; !rest.empty();) {
      const std::string_view name = rest.substr(0, rest.find('/'));
      rest.remove_prefix(std::min(rest.size(), name.size() + 1));
      row = find(*row.first, nullptr, name);
      if (!row.first) {
        throw std::runtime_error(
            m_file.path + " has no row '" + std::string(path) +
            "'. If it was renamed or removed on purpose, name another row in this test.");
      }
    }
    return row;
  }
  // Returns the line of a row, with its indentation and its line break.
  std::string_view lineOf(std::string_view row) const {
    const Node root = parseNotation(m_file);
    const std::string_view text = m_file.text, name = rowOf(root, row).first->name;
    const size_t at = size_t(name.data() - text.data()), before = text.rfind('\n', at);
    const size_t begin = before == text.npos ? 0 : before + 1;
    return text.substr(begin, text.find('\n', at) + 1 - begin);
  }
  TableText& replace(std::string_view part, std::string_view with) {
    m_file.text.replace(size_t(part.data() - m_file.text.data()), part.size(), std::string(with));
    return *this;
  }

  SourceFile m_file;
};
