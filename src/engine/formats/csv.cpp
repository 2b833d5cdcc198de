#include "engine/formats/csv.h"

#include "engine/formats/utf8.h"

namespace {
// Moves a cell in quotes from the start of `line` to `cell`. Returns false if `line` does not begin with one.
bool takeQuoted(std::string_view& line, std::string& cell) {
  if (!line.starts_with('"')) return false;
  for (size_t i = 1; i < line.size(); ++i) {
    if (line[i] == '"') {
      if (!line.substr(i + 1).starts_with('"')) {
        line.remove_prefix(i + 1);
        return true;
      }
      ++i;
    }
    cell += line[i];
  }
  cell.clear();
  return false;
}

std::vector<std::string> SplitCsvLine(std::string_view line) {
  std::vector<std::string> row;
  while (!line.empty()) {
    std::string cell;
    if (!takeQuoted(line, cell)) {
      const std::string_view plain = line.substr(0, line.find(','));
      for (size_t i = 0; i < plain.size(); ++i) {
        cell += plain[i];
        if (plain.substr(i).starts_with("\"\"")) ++i;
      }
      line.remove_prefix(plain.size());
    }
    row.emplace_back(trimmed(cell));
    if (line.starts_with(',')) line.remove_prefix(1);
  }
  return row;
}
}  // namespace

CsvGrid CsvUtils::Deserialize(std::string_view text) {
  CsvGrid grid;
  for (;;) {
    const size_t end = text.find('\n');
    std::string_view line = text.substr(0, end);
    if (line.ends_with('\r')) line.remove_suffix(1);
    grid.rows.push_back(SplitCsvLine(line));
    if (end == text.npos) return grid;
    text.remove_prefix(end + 1);
  }
}

std::string_view CsvGrid::cell(size_t column, size_t row) const {
  if (row >= rows.size() || column >= rows[row].size()) return {};
  return rows[row][column];
}
