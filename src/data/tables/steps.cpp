#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
// The first rows of a table, in their order. They must not move: profiles store only how many rows a player
// has reached.
struct Steps {
  static constexpr std::string_view table = "Data/Config/Steps";
  FreeText m_table;
  std::vector<FreeText> m_rows;
  WORDS(m_table, m_rows)
  FIELDS(m_table, m_rows)
};

void checkRowOrder(Resources& content) {
  for (auto& steps : content.table<Steps>(Steps::table)) {
    const auto now = rowNamesIn(content, steps.m_table);
    const auto missing = std::ranges::mismatch(steps.m_rows, now).in1;
    if (missing != steps.m_rows.end())
      throw std::runtime_error(steps.m_table + ": " + *missing + " must stay in its place as row " +
                               std::to_string(missing - steps.m_rows.begin() + 1) +
                               ": profiles store only how many rows a player has reached");
  }
}

const bool registeredAtStart =
    registerTableToCheck<Steps>(Steps::table) && registerTableRule(Steps::table, checkRowOrder);
}  // namespace
}  // namespace data
