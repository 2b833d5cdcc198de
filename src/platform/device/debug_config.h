#pragma once
#include "engine/fields/fields.h"

namespace platform {
// A field of the build's configuration that can be changed on this device, to try something out; or a group
// of such fields. Changed values are in the preferences, under keys such as "ProjectConfig/AppVersion". Only
// tests use this so far.
struct DebugSetting {
  std::string Name;
  std::string Key;                     // the preference that stores a changed value; empty if this is a group
  Field Variable{};                    // the field that this setting changes; empty for a group
  std::vector<DebugSetting> Settings;  // the members, if this is a group; otherwise empty

  DebugSetting& GetCreateGroup(std::string_view name);  // returns a subgroup, and creates it if needed
};

// Adds a group with all plain fields of a record. Records inside the record become subgroups. Several records
// can be added to one tree: groups with the same name are merged.
void FindSettings(DebugSetting& group, std::string_view name, void* record, const Type&);
// Looks up a setting, or all settings of a group, in the preferences. Writes each value that it finds there
// into the configuration. Throws an error with the setting's key if a value does not fit.
void Load(const DebugSetting& found);

template <class T>
void loadDebugConfig(std::string_view name, T& record) {
  DebugSetting all;
  FindSettings(all, name, &record, typeOf<T>());
  Load(all);
}
}  // namespace platform
