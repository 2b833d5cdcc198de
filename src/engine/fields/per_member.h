#pragma once
#include <map>

// A value for each member of an enumeration, however many there are. Who holds one need not know the members:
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
  // Those that have been touched, in their order, as pairs of member and value.
  auto begin() const { return m_values.begin(); }
  auto end() const { return m_values.end(); }

 private:
  std::map<Enum, T> m_values;  // a value never moves, so that tokens may point at it
};
