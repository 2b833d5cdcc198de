#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/csv.h"

namespace GameLogic {
// One line of a CSV file; columns are counted from 0.
class CsvRow {
 public:
  CsvRow(const CsvGrid& grid, size_t row, std::string file)
      : m_grid(grid), m_row(row), m_file(std::move(file)) {}

  std::string_view text(size_t column) const { return m_grid.cell(column, m_row); }
  // parseInt() and parseFloat() return 0 if the cell is empty, and throw if it has no valid number.
  int parseInt(size_t column) const;
  float parseFloat(size_t column) const;
  std::vector<std::string> parseStringList(size_t column) const;  // parses a cell such as a;b;c
  // Parses a cell such as boss=3;other=1. An entry without `=` gets the number `defaultValue`.
  std::vector<std::pair<std::string, int>> parseStringIntList(size_t column, int defaultValue) const;
  // Parses the name or the number of an enum value.
  template <class E>
  E parseEnumType(size_t column) const {
    return static_cast<E>(enumAt(column, namesOf(E{})));
  }
  [[noreturn]] void fail(size_t column, std::string_view expected) const;

 private:
  int enumAt(size_t column, const EnumNames&) const;

  const CsvGrid& m_grid;
  const size_t m_row;
  const std::string m_file;
};

// Calls `read` with each row whose first cell is not empty. `file`: name of the file, for errors.
template <class Read>
void forEachCsvRow(const std::string& csv, const std::string& file, Read&& read) {
  const CsvGrid grid = CsvUtils::Deserialize(csv);
  for (size_t i = 0; i < grid.rows.size(); ++i) {
    const CsvRow row(grid, i, file);
    if (!row.text(0).empty()) read(row);
  }
}

// Returns the text of a CSV file in content/. `resource` is its path without ".csv". Throws if there is no
// such file.
std::string readCsvResource(std::string_view resource);
}  // namespace GameLogic
