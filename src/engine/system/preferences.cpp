#include "engine/system/preferences.h"

#include <optional>
#include <utility>

#include "engine/system/files.h"
#include "engine/system/log.h"

Preferences::Preferences(std::filesystem::path file) : m_file(std::move(file)) {
  const auto text = readFileIfAny(m_file);
  if (!text) return;
  try {
    Json values = readJson(*text, m_file.string());
    if (!values.as<Json::Object>())
      throw std::runtime_error(m_file.string() + ": its root must be an object");
    m_values = std::move(values);
  } catch (const std::exception& e) {
    logError(std::string("The preferences are reset, because their file is damaged. ") + e.what() +
             ". The old file is now " + renameDamaged(m_file).string());
  }
}

void Preferences::set(std::string_view name, Json value) {
  Json& now = m_values[name];
  if (now == value) return;
  now = std::move(value);
  markChanged();
}

void Preferences::remove(std::string_view name) {
  if (std::erase_if(*m_values.as<Json::Object>(), [&](auto& member) { return member.first == name; }))
    markChanged();
}

void Preferences::removeAll() {
  m_values = Json::Object();
  markChanged();
}

void Preferences::saveAndWait() {
  if (!m_changed) return;
  waitForWrites();
  try {
    writeFile(m_file, m_values.text());
    m_changed = false;
    m_isKept = true;
  } catch (const std::exception& e) {
    logError(std::string("cannot save the preferences: ") + e.what());
  }
}

void Preferences::saveInBackground() {
  if (std::exchange(m_isKept, true) && !hasLastBackgroundWriteFailed(m_file)) return;
  writeInBackground(m_file, m_values.text());
}

Preferences& preferences() {
  static std::optional<Preferences> current;
  const auto file = homeFolder() / "preferences.json";
  if (!current || current->file() != file) current.emplace(file);
  return *current;
}
