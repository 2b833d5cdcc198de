#pragma once
#include <algorithm>
#include <cmath>
#include <vector>

// Brings a number into the range from 0 to `most`. Not-a-number becomes 0.
template <class Number>
void bound(Number& number, double most) {
  number = number > 0 ? static_cast<Number>(std::min<double>(static_cast<double>(number), most)) : Number();
}
// Shortens a list that has more than `most` items to that number.
template <class Item>
void bound(std::vector<Item>& list, double most) {
  if (static_cast<double>(list.size()) > most) list.resize(static_cast<size_t>(most));
}

// Limits numbers, and the lengths of lists, to the range from 0 to `most`. Records from the network or from
// stored files do this for numbers that control sizes or loops:
//   void BuffData::sanitise() { clampFromZeroTo(highest, BuffLevel); }
// A value outside the range is no error: a player with an old profile must still be able to log in.
template <class... Values>
void clampFromZeroTo(double most, Values&... values) {
  (bound(values, most), ...);
}

// Limits numbers that grow while the game is played: to at least 0, and at most a number that no player
// reaches.
template <class... Numbers>
void clampCounts(Numbers&... numbers) {
  (bound(numbers, std::is_floating_point_v<Numbers> ? 1e300 : 1e9), ...);
}
