#pragma once
#include "engine/fields/fields.h"

namespace platform {
// A configuration field that can be changed on this device, or a group of such fields. Only tests use this so
// far.
struct DebugSetting {
  std::string Name;
  std::string Key;   // preference that can replace the field's value; empty for a group of fields
  Field Variable{};  // the field that this setting changes; empty for a group
  std::vector<DebugSetting> Settings;  // the members, if this is a group; otherwise empty

  DebugSetting& GetCreateGroup(std::string_view name);  // returns a subgroup, and creates it if needed
};

// Adds a group with the fields of a record. Records inside it become subgroups.
void FindSettings(DebugSetting& group, std::string_view name, void* record, const Type&);
// Sets the field or group `setting` to the values in the preferences. Throws if a value does not fit.
void Load(const DebugSetting& setting);

template <class T>
void overrideFromPreferences(std::string_view groupName, T& record) {
  DebugSetting all;
  FindSettings(all, groupName, &record, typeOf<T>());
  Load(all);
}
}  // namespace platform
