#pragma once
#include <map>

// Holds one value for each member of an enumeration. The members can be defined later:
//   enum class PotionType : int;
//   PerMember<PotionType, int> m_potions;
template <class Enum, class T>
class PerMember {
 public:
  T& operator[](Enum member) { return m_values[member]; }
  const T& operator[](Enum member) const {
    static const T untouched{};
    const auto found = m_values.find(member);
    return found == m_values.end() ? untouched : found->second;
  }
  // A `for` loop gets pairs of member and value. Members whose value was never changed may be missing.
  auto begin() const { return m_values.begin(); }
  auto end() const { return m_values.end(); }

 private:
  // A std::map never moves its values in memory. So references to them stay valid when values are added.
  std::map<Enum, T> m_values;
};
