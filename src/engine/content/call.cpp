#include "engine/content/call.h"

#include <algorithm>
#include <map>

#include "engine/system/log.h"

namespace {
Component* findNearestWithCall(const SceneObject& from, std::string_view name) {
  for (const SceneObject* object = &from; object; object = object->parent()) {
    for (auto& component : object->components()) {
      if (component->call(name, "", true)) return component.get();
    }
  }
  return nullptr;
}

std::map<std::string_view, std::vector<std::string_view>, std::less<>>& spendingCallsByComponent() {
  static std::map<std::string_view, std::vector<std::string_view>, std::less<>> calls;
  return calls;
}
}  // namespace

bool registerSpendingCalls(std::string_view component, std::string_view calls) {
  for (size_t at = 0; at < calls.size();) {
    const size_t end = std::min(calls.find(',', at), calls.size());
    spendingCallsByComponent()[component].push_back(calls.substr(at, end - at));
    at = std::min(calls.find_first_not_of(", ", end), calls.size());
  }
  return true;
}
std::vector<std::string_view> spendingCalls(std::string_view component) {
  const auto found = spendingCallsByComponent().find(component);
  return found == spendingCallsByComponent().end() ? std::vector<std::string_view>() : found->second;
}
bool isSpendingCall(const SceneObject& from, std::string_view name) {
  const Component* who = name.empty() ? nullptr : findNearestWithCall(from, name);
  return who && std::ranges::count(spendingCalls(who->kind()), name) > 0;
}

bool callNearest(SceneObject& from, std::string_view name, std::string_view argument) {
  if (Component* who = findNearestWithCall(from, name)) return who->call(name, argument);
  logError(from.name + ": no component here or above has a call '" + std::string(name) + "'");
  return false;
}

bool Call::parse(std::string_view text) {
  const size_t comma = std::min(text.find(','), text.size());
  name = text.substr(0, comma);
  argument = text.substr(std::min(comma + 1, text.size()));
  return !name.empty();
}

std::string Call::print() const { return argument.empty() ? name : name + "," + argument; }

bool bindTo(Call& call, SceneObject* caller) {
  call.from = caller;
  return true;
}
