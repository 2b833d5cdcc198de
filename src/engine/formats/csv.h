#pragma once
#include <string>
#include <string_view>
#include <vector>

// The cells of a table in comma-separated text.
struct CsvGrid {
  std::vector<std::vector<std::string>> rows;  // rows can have different lengths

  // Returns the text of a cell; empty if there is no such cell.
  std::string_view cell(size_t column, size_t row) const;
};

namespace CsvUtils {
// Reads comma-separated text. Removes blanks around the text of each cell. Cells in quotes can have commas.
CsvGrid Deserialize(std::string_view text);
}  // namespace CsvUtils
