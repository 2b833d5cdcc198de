#include "platform/device/debug_config.h"

#include <algorithm>

#include "engine/formats/json_records.h"
#include "engine/system/preferences.h"

namespace platform {
namespace {
void addFields(DebugSetting& group, const std::string& path, void* record, const Type& type) {
  eachField(type, record, [&](const Field& field) {
    const std::string key = path + std::string(field.name);
    if (field.type->kind == Type::Record) {
      addFields(group.GetCreateGroup(field.name), key + ".", field.at, *field.type);
    } else if (field.type->kind <= Type::Value) {
      group.Settings.push_back({std::string(field.name), key, field, {}});
    }
  });
}
}  // namespace

DebugSetting& DebugSetting::GetCreateGroup(std::string_view name) {
  const auto found =
      std::ranges::find_if(Settings, [&](auto& one) { return one.Name == name && one.Key.empty(); });
  if (found != Settings.end()) return *found;
  return Settings.emplace_back(DebugSetting{.Name = std::string(name)});
}

void FindSettings(DebugSetting& group, std::string_view name, void* record, const Type& type) {
  addFields(group.GetCreateGroup(name), std::string(name) + "/", record, type);
}

void Load(const DebugSetting& setting) {
  for (const DebugSetting& inner : setting.Settings) Load(inner);
  if (setting.Key.empty()) return;
  if (const Json* changed = preferences().find(setting.Key))
    fromJson(*changed, setting.Variable.at, *setting.Variable.type, setting.Key);
}
}  // namespace platform
