#pragma once
#include <stdexcept>
#include <string>
#include <type_traits>

#include "engine/fields/numbers.h"

// Field types that say what must stand there, so that no record needs a rule for it. To all who read them
// they are what they narrow; the content check tells where one holds something else.
//   Written<RewardId> m_rewardId;
//   Some<float> m_maxLifetime;
//   Share m_critChance;

// Something is odd, and may yet be meant: the game's own content must be free of it, and whoever sends out
// other content is told and gets what he wants.
struct ContentWarning : std::runtime_error {
  using runtime_error::runtime_error;
};

// A name that cannot be left out, or a list that cannot be empty.
template <class T>
struct Required : T {
  using Narrows = T;
  using T::T;
  Required() = default;
  Required(T value) : T(std::move(value)) {}
  void checkContent() const {
    if (this->empty()) throw std::runtime_error("is missing");
  }
};

// A plain number as a base.
template <class Number>
struct Holds {
  Holds(Number number = {}) : m_number(number) {}
  operator Number() const { return m_number; }

 private:
  Number m_number;
};

// More than nothing.
template <class Number>
struct Positive : std::conditional_t<std::is_class_v<Number>, Number, Holds<Number>> {
  using Narrows = Number;
  using Base = std::conditional_t<std::is_class_v<Number>, Number, Holds<Number>>;
  using Base::Base;
  void checkContent() const {
    if (!(*this > 0)) throw std::runtime_error("must be more than 0");
  }
};

// A part of a whole, from 0 to 1.
struct Share : Holds<float> {
  using Narrows = float;
  using Holds::Holds;
  void checkContent() const {
    if (*this < 0 || *this > 1)
      throw ContentWarning("is no share from 0 to 1; did you mean " + numberText(*this / 100) + "?");
  }
};
