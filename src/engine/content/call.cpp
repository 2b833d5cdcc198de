#include "engine/content/call.h"

#include "engine/content/notation.h"
#include "engine/system/log.h"

bool callNearest(SceneObject& from, std::string_view name, std::string_view argument) {
  for (SceneObject* object = &from; object; object = object->parent()) {
    for (auto& component : object->components()) {
      if (component->call(name, "", true)) return component->call(name, argument);
    }
  }
  logError(from.name + ": nothing here or above has a call '" + std::string(name) + "'");
  return false;
}

bool Call::parse(std::string_view text) {
  const auto parts = splitList(text);
  if (parts.size() > 2 || parts[0].empty()) return false;
  name = plain(parts[0]);
  argument = parts.size() == 2 ? plain(parts[1]) : "";
  return true;
}

std::string Call::print() const { return argument.empty() ? name : name + "," + asWritten(argument); }

bool bindTo(Call& call, SceneObject* object) {
  call.from = object;
  return true;
}
