#include "player/tables/csv_row.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"
#include "engine/system/files.h"

namespace GameLogic {
namespace {
bool parseWhole(std::string_view text, int& to) {
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return parseNumber(text, to);
}
}  // namespace

int CsvRow::parseInt(size_t column) const {
  int number = 0;
  if (!text(column).empty() && !parseWhole(text(column), number)) fail(column, "a whole number");
  return number;
}

float CsvRow::parseFloat(size_t column) const {
  float number = 0;
  if (!text(column).empty() && !parseNumber(text(column), number)) fail(column, "a number");
  return number;
}

std::vector<std::string> CsvRow::parseStringList(size_t column) const {
  std::vector<std::string> list;
  if (text(column).empty()) return list;
  list.emplace_back();
  for (const char c : text(column)) {
    if (c == ';')
      list.emplace_back();
    else if (c != ' ')
      list.back() += c;
  }
  return list;
}

std::vector<std::pair<std::string, int>> CsvRow::parseStringIntList(size_t column, int defaultValue) const {
  std::vector<std::pair<std::string, int>> list;
  for (const std::string& piece : parseStringList(column)) {
    const size_t equals = piece.find('=');
    int number = equals == piece.npos ? defaultValue : 0;
    if (equals != piece.npos) {
      const size_t from = equals + 1;
      parseWhole(std::string_view(piece).substr(from, piece.find('=', from) - from), number);
    }
    list.emplace_back(piece.substr(0, equals), number);
  }
  return list;
}

int CsvRow::enumAt(size_t column, const EnumNames& names) const {
  int number = 0;
  if (text(column).empty() || parseWhole(text(column), number)) return number;
  if (const auto value = enumValue(names, text(column))) return *value;
  fail(column, "one of the known names" + didYouMean(text(column), std::views::keys(names)));
}

void CsvRow::fail(size_t column, std::string_view expected) const {
  throw std::runtime_error(m_file + ":" + std::to_string(m_row + 1) + ": column " +
                           std::to_string(column + 1) + " holds '" + std::string(text(column)) +
                           "' and not " + std::string(expected));
}

std::string readCsvResource(std::string_view resource) {
  const auto path = resources().file(resource, ".csv");
  if (path.empty()) throw std::runtime_error("there is no " + std::string(resource) + ".csv");
  return readFile(path);
}
}  // namespace GameLogic
