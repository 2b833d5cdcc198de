#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace data {
// The rows of one table, in the order of its file. They do not change after they were read.
template <class Row>
class TypedDatabase {
 public:
  using RowType = Row;
  static constexpr std::string_view table = Row::table;  // name of the table's file in content/

  TypedDatabase() = default;
  explicit TypedDatabase(std::vector<Row> rows) : m_dataObjects(std::move(rows)) {
    for (size_t i = 0; i < m_dataObjects.size(); ++i)
      m_definitionLookUp.try_emplace(idOf(m_dataObjects[i]), i);
  }

  int Count() const { return static_cast<int>(m_dataObjects.size()); }
  const std::vector<Row>& Definitions() const { return m_dataObjects; }
  auto begin() const { return m_dataObjects.begin(); }
  auto end() const { return m_dataObjects.end(); }

  std::vector<std::string> GetDefinitionIds() const {
    std::vector<std::string> ids;
    for (auto& row : m_dataObjects) ids.push_back(idOf(row));
    return ids;
  }

  // Returns the row with this id; null if there is none. If several rows have the same id, the first one is
  // returned.
  const Row* GetDefinitionByStringId(std::string_view id) const {
    const auto found = m_definitionLookUp.find(id);
    return found == m_definitionLookUp.end() || id.empty() ? nullptr : &m_dataObjects[found->second];
  }
  const Row* GetDefinitionByIndex(int index) const {
    return index < 0 || index >= Count() ? nullptr : &m_dataObjects[index];
  }

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  static std::string idOf(const Row& row) {
    if constexpr (requires { std::string(row.m_id); })
      return row.m_id;
    else
      return row.Id();
  }

  std::vector<Row> m_dataObjects;
  std::unordered_map<std::string, size_t, Hash, std::equal_to<>> m_definitionLookUp;
};
}  // namespace data
