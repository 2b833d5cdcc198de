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
};

// All plain fields of a record, in groups as the record nests them.
DebugSetting FindSettings(std::string_view name, void* record, const Type&);
// Writes the changes into the record that the settings were found in. One that does not fit throws an error
// with its key.
void Load(const DebugSetting& found);

template <class T>
void loadDebugConfig(std::string_view name, T& record) {
  Load(FindSettings(name, &record, typeOf<T>()));
}
}  // namespace platform
