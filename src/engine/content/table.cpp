#include "engine/content/table.h"

#include <algorithm>
#include <set>
#include <utility>

namespace {
class Table {
 public:
  Table(void* rows, const Type& list, Reader& reader) : m_rows(rows), m_list(list), m_reader(reader) {}

  void read(const Node& lines) {
    for (auto& line : lines.items) {
      if (line.kind != Node::Line)
        m_reader.fail(line,
                      "'" + std::string(line.name) + "' is no row: a row begins with its id, without = or :");
      if (line.name == "defaults")
        m_defaults = &line;
      else if (line.name == "columns")
        readColumnsAndRows(line);
      else
        addRow(line, m_list.item->words);
    }
  }

 private:
  void readColumnsAndRows(const Node& columns) {
    std::string words;
    for (auto& word : columns.words()) words += (words.empty() ? "" : ",") + std::string(word.value);
    if (words.empty()) m_reader.fail(columns, "the names of the columns are missing");
    for (auto& line : columns.items) {
      if (line.kind != Node::Line) continue;
      requireAllValues(line, columns.words());
      addRow(line, words);
    }
  }

  // Throws if a row has too few values: if one is missing, all after it are in the wrong columns.
  void requireAllValues(const Node& line, std::span<const Node> columns) const {
    const size_t written = line.words().size() + 1;
    if (written < columns.size())
      m_reader.fail(line, std::string(line.name) + ": " + std::to_string(columns.size()) +
                              " columns and only " + std::to_string(written) + " values");
  }

  void addRow(const Node& line, std::string_view words) {
    if (line.name != "-" && !m_names.insert(line.name).second) {
      m_reader.fail(line, "a second '" + std::string(line.name) + "'");
    }
    void* row = m_list.add(m_rows);
    // Fill the row with the table's default values, without calling sawComplete(): the row is not complete
    // yet.
    if (m_defaults) {
      const auto heard = std::exchange(m_reader.sawComplete, nullptr);
      m_reader.read(*m_defaults, row, *m_list.item);
      m_reader.sawComplete = heard;
    }
    m_reader.readElement(line, row, *m_list.item, words);
  }

  void* m_rows;
  const Type& m_list;
  Reader& m_reader;
  const Node* m_defaults = nullptr;
  std::set<std::string_view> m_names;
};
}  // namespace

void readRows(const Node& lines, void* rows, const Type& list, Reader& reader) {
  Table(rows, list, reader).read(lines);
}
