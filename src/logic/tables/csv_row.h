#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/csv.h"

namespace GameLogic {
// One line of a rule file, whose cells are read by their column, from 0. An empty cell is 0, the first value
// or an empty list. What does not fit throws an error that names file, line and column.
class CsvRow {
 public:
  CsvRow(const CsvGrid& grid, size_t row, std::string file)
      : m_grid(grid), m_row(row), m_file(std::move(file)) {}

  std::string_view text(size_t column) const { return m_grid.cell(column, m_row); }
  int parseInt(size_t column) const;
  float parseFloat(size_t column) const;
  std::vector<std::string> parseStringList(size_t column) const;  // a;b;c
  // boss=3;other=1: a name alone has the default, and what is no number counts 0.
  std::vector<std::pair<std::string, int>> parseStringIntList(size_t column, int defaultValue) const;
  template <class E>  // by its name or number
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
}  // namespace GameLogic
