#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

// Looks for the nearest component, on this object or above, that lists `name` in its CALLS, and calls that
// function. If there is no such component, logs an error and returns false.
bool callNearest(SceneObject& from, std::string_view name, std::string_view argument = "");

// Registers the calls of a component that pay, give up or throw away something. A button that makes such a
// call must have `spends=yes`. Write this beside DEFINE_COMPONENT:
//   SPENDING_CALLS(MonsterCraftPanel, _Craft, _Enhance)
bool registerSpendingCalls(std::string_view component, std::string_view calls);
std::vector<std::string_view> spendingCalls(std::string_view component);
// Whether callNearest() would reach a call that SPENDING_CALLS lists: one that pays, gives up or throws away
// something.
bool isSpendingCall(const SceneObject& from, std::string_view name);
#define SPENDING_CALLS(T, ...) \
  [[maybe_unused]] static const bool spending##T = registerSpendingCalls(#T, #__VA_ARGS__);

// Calls a function of a component by its name. Buttons and animations make such calls: content writes
// `:Button onTabClicked,2`, for example. Each call searches anew for the component that has the function,
// because `from` may have moved to another parent.
struct Call {
  std::string name, argument;
  // The object that makes the call, such as a button. The call goes to the first component that answers: in
  // this object, or else in the objects above it.
  Ref<SceneObject> from;

  void operator()() const {
    if (from && !name.empty()) callNearest(*from, name, argument);
  }
  explicit operator bool() const { return !name.empty(); }

  static constexpr std::string_view form = "name, or name,argument";
  static constexpr std::string_view nameKind() { return "call"; }
  bool parse(std::string_view);
  std::string print() const;
};
bool bindTo(Call&, SceneObject*);
