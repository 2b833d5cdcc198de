#include "engine/content/call.h"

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
  const size_t comma = std::min(text.find(','), text.size());
  name = text.substr(0, comma);
  argument = text.substr(std::min(comma + 1, text.size()));
  return !name.empty();
}

std::string Call::print() const { return argument.empty() ? name : name + "," + argument; }

bool bindTo(Call& call, SceneObject* object) {
  call.from = object;
  return true;
}
