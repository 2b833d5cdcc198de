#pragma once
#include <string>
#include <string_view>
#include <vector>

// Comma-separated text as a grid of cells. Blanks around a cell's text are removed. Cells in quotes can have
// commas.
struct CsvGrid {
  std::vector<std::vector<std::string>> rows;  // rows can have different lengths

  explicit CsvGrid(std::string_view text);
  // Returns the text of a cell; empty if there is no such cell.
  std::string_view cell(size_t column, size_t row) const;
};
