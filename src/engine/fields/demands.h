#pragma once
#include <stdexcept>
#include <string>
#include <type_traits>

#include "engine/fields/numbers.h"

// Thrown for a probable mistake. This is an error in the game's own content, but only a warning in tables
// from a server.
struct ContentWarning : std::runtime_error {
  using runtime_error::runtime_error;
};

// A name that must not be empty, or a list that must have an item. Only the content check enforces this.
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

// Wraps a number in a class, so that other classes can derive from it.
template <class Number>
struct Holds {
  Holds(Number number = {}) : m_number(number) {}
  operator Number() const { return m_number; }

 private:
  Number m_number;
};

// A number greater than 0. Only the content check enforces this.
template <class Number>
struct Positive : std::conditional_t<std::is_class_v<Number>, Number, Holds<Number>> {
  using Narrows = Number;
  using Base = std::conditional_t<std::is_class_v<Number>, Number, Holds<Number>>;
  using Base::Base;
  void checkContent() const {
    if (!(*this > 0)) throw std::runtime_error("must be more than 0");
  }
};

// A share of a whole, from 0 to 1. Only the content check enforces this.
struct Share : Holds<float> {
  using Narrows = float;
  using Holds::Holds;
  void checkContent() const {
    if (*this < 0 || *this > 1)
      throw ContentWarning("is no share from 0 to 1; did you mean " + numberText(*this / 100) + "?");
  }
};
