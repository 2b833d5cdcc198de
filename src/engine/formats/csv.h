#pragma once
#include <string>
#include <string_view>
#include <vector>

// Splits comma-separated text into a grid of cells.
struct CsvGrid {
  std::vector<std::vector<std::string>> rows;  // rows can have different lengths

  explicit CsvGrid(std::string_view text);
  // Returns the text of a cell; empty if there is no such cell.
  std::string_view cell(size_t column, size_t row) const;
};
