#pragma once
#include <string>
#include <string_view>
#include <vector>

// Comma-separated text as a grid of trimmed cells. A cell in quotes may hold commas, and quotes that are
// doubled.
struct CsvGrid {
  std::vector<std::vector<std::string>> rows;  // each as long as its line

  explicit CsvGrid(std::string_view text);
  std::string_view cell(size_t column, size_t row) const;  // empty where the file has none
};
