#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

// Calls the function `name` of the nearest component, on `from` or above, that lists it in CALLS. Returns
// false if there is none.
bool callNearest(SceneObject& from, std::string_view name, std::string_view argument = "");

// Registers functions of a component that accidental taps must not call, such as purchases. Buttons that call
// them must have `spends=yes`. Do not call this directly: use the macro SPENDING_CALLS.
bool registerSpendingCalls(std::string_view component, std::string_view calls);
std::vector<std::string_view> spendingCalls(std::string_view component);
// Whether callNearest() would call a function that accidental taps must not call, such as a purchase.
bool isSpendingCall(const SceneObject& from, std::string_view name);
// Write this beside DEFINE_COMPONENT. It lists the component's functions that an accidental tap must not
// call: SPENDING_CALLS(MonsterCraftPanel, _Craft, _Enhance). Buttons that call one of these functions must
// have `spends=yes`.
#define SPENDING_CALLS(T, ...) \
  [[maybe_unused]] static const bool spending##T = registerSpendingCalls(#T, #__VA_ARGS__);

// A call of a component's function by its name, as content writes it, such as `_GetNextMonster,1`.
struct Call {
  std::string name, argument;
  // The object that makes the call, such as a button. The search for the function begins here.
  Ref<SceneObject> from;

  void operator()() const {
    // Search for the component at each call: `from` may have moved to another parent.
    if (from && !name.empty()) callNearest(*from, name, argument);
  }
  explicit operator bool() const { return !name.empty(); }

  static constexpr std::string_view form = "name, or name,argument";
  static constexpr std::string_view referencedKind() { return "call"; }
  bool parse(std::string_view);
  std::string print() const;
};
bool bindTo(Call&, SceneObject* caller);
