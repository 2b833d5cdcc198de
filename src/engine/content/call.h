#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

// Calls the nearest component, here or above, that lists the name in its CALLS. False, and an error in the
// log, if there is none.
bool callNearest(SceneObject& from, std::string_view name, std::string_view argument = "");

// Those of a component's calls that pay, give up or throw away: a button that leads there must say
// `spends=yes`. Stands beside DEFINE_COMPONENT.
//   SPENDING_CALLS(MonsterCraftPanel, _Craft, _Enhance)
bool registerSpendingCalls(std::string_view component, std::string_view calls);
std::vector<std::string_view> spendingCalls(std::string_view component);
bool callSpends(const SceneObject& from, std::string_view name);  // whoever would answer it, here or above
#define SPENDING_CALLS(T, ...) \
  [[maybe_unused]] static const bool spending##T = registerSpendingCalls(#T, #__VA_ARGS__);

// What a button or a clip does, by name: `:Button onTabClicked,2`. Whoever answers is looked for when it is
// called, so that a cell can move to another list.
struct Call {
  std::string name, argument;
  Ref<SceneObject> from;  // the object on which it is written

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
