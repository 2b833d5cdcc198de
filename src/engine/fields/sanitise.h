#pragma once
#include <algorithm>
#include <cmath>
#include <vector>

// What others send or have stored may hold any number. A record that code counts with, or loops over, says in
// mend() what it can hold, and its readers ask that after its last field. What lies outside is brought to the
// nearest bound and never refused: an old player must still get in.
//   void PlayerLevelData::mend() { counts(XP), upTo(1'000'000, Level); }

// From 0 to so many; what is no number is 0.
template <class Number>
void bound(Number& number, double most) {
  number = number > 0 ? static_cast<Number>(std::min<double>(static_cast<double>(number), most)) : Number();
}
// Of a list the first ones.
template <class Item>
void bound(std::vector<Item>& list, double most) {
  if (static_cast<double>(list.size()) > most) list.resize(static_cast<size_t>(most));
}

template <class... Values>
void clampTo(double most, Values&... values) {
  (bound(values, most), ...);
}

// What grows by play: there is always room for more of it.
template <class... Numbers>
void counts(Numbers&... numbers) {
  (bound(numbers, std::is_floating_point_v<Numbers> ? 1e300 : 1e9), ...);
}
