#pragma once
#include "engine/fields/fields.h"

namespace platform {
// A field of a build's configuration that can be changed on this device, to try something out. The
// preferences hold the changes by key: "ProjectConfig/AppVersion".
struct DebugSetting {
  std::string Name;
  std::string Key;                     // empty for a group
  Field Variable{};                    // of the record; nothing for a group
  std::vector<DebugSetting> Settings;  // of a group

  DebugSetting& GetCreateGroup(std::string_view name);  // within this one
};

// Adds all plain fields of a record, in groups as the record nests them. Several configurations can stand in
// one tree, those of the same group side by side.
void FindSettings(DebugSetting& group, std::string_view name, void* record, const Type&);
// Writes the changes into the records that the settings were found in. One that does not fit throws an error
// with its key.
void Load(const DebugSetting& found);

template <class T>
void loadDebugConfig(std::string_view name, T& record) {
  DebugSetting all;
  FindSettings(all, name, &record, typeOf<T>());
  Load(all);
}
}  // namespace platform
