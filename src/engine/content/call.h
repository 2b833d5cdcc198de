#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

// Calls this function of the nearest component, on this object or above.
bool callNearest(SceneObject& from, std::string_view name, std::string_view argument = "");

// Registers functions that only buttons with `spends=yes` may call.
bool registerSpendingCalls(std::string_view component, std::string_view calls);
std::vector<std::string_view> spendingCalls(std::string_view component);
// Whether callNearest() would call a function that spends something.
bool isSpendingCall(const SceneObject& from, std::string_view name);
// Says which functions of the component T cost the player something.
#define SPENDING_CALLS(T, ...) \
  [[maybe_unused]] static const bool spending##T = registerSpendingCalls(#T, #__VA_ARGS__);

// A call that content makes, as in `:Button onTabClicked,2`.
struct Call {
  std::string name, argument;
  Ref<SceneObject> from;  // the object that makes the call, such as a button

  void operator()() const {
    // Search for the component at each call: `from` may have moved to another parent.
    if (from && !name.empty()) callNearest(*from, name, argument);
  }
  explicit operator bool() const { return !name.empty(); }

  static constexpr std::string_view form = "name, or name,argument";
  static constexpr std::string_view kindOfName() { return "call"; }
  bool parse(std::string_view);
  std::string print() const;
};
bool bindTo(Call&, SceneObject*);
