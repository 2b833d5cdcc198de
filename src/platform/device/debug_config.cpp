#include "platform/device/debug_config.h"

#include "engine/formats/json_records.h"
#include "engine/system/preferences.h"

namespace platform {
namespace {
void addFields(DebugSetting& group, const std::string& path, void* record, const Type& type) {
  eachField(type, record, [&](const Field& field) {
    const std::string key = path + std::string(field.name);
    if (field.type->kind == Type::Record) {
      DebugSetting& inner = group.Settings.emplace_back(DebugSetting{.Name = std::string(field.name)});
      addFields(inner, key + ".", field.at, *field.type);
    } else if (field.type->kind <= Type::Value) {
      group.Settings.push_back({std::string(field.name), key, field, {}});
    }
  });
}
}  // namespace

DebugSetting FindSettings(std::string_view name, void* record, const Type& type) {
  DebugSetting all{.Name = std::string(name)};
  addFields(all, all.Name + "/", record, type);
  return all;
}

void Load(const DebugSetting& setting) {
  for (const DebugSetting& inner : setting.Settings) Load(inner);
  if (setting.Key.empty()) return;
  if (const Json* changed = preferences().find(setting.Key))
    fromJson(*changed, setting.Variable.at, *setting.Variable.type, setting.Key);
}
}  // namespace platform
