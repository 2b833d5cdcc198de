#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>

#include "engine/formats/json.h"

// Small values, such as the chosen language, in a JSON file. The program saves changes every 5 seconds, when
// the app is paused and at the end. Call saveAndWait() only if a change must be on the disk at once.
class Preferences {
 public:
  explicit Preferences(std::filesystem::path file);

  // Returns the value with this name as a T; `fallback` if there is none, or if it cannot be converted.
  template <class T>
  T get(std::string_view name, T fallback = {}) const {
    return m_values.get<T>(name).value_or(std::move(fallback));
  }
  void set(std::string_view name, Json value);
  // Returns null if there is no such value.
  const Json* find(std::string_view name) const { return m_values.find(name); }
  bool has(std::string_view name) const { return find(name); }
  void remove(std::string_view name);
  void removeAll();
  void saveAndWait();       // writes the file; a failure is logged, and the next saveAndWait() tries again
  void saveInBackground();  // writes the file in the background, so that no frame waits for the disk

  const std::filesystem::path& file() const { return m_file; }

 private:
  void markChanged() { m_changed = true, m_isKept = false; }

  std::filesystem::path m_file;
  Json m_values = Json::Object();
  // Whether there are changes that saveAndWait() has not written. After saveInBackground() alone, a power cut
  // could still lose them.
  bool m_changed = false;
  bool m_isKept = true;  // false if a value has changed since the last saveAndWait() or saveInBackground()
};

// Returns the preferences in the folder where the game saves its data.
Preferences& preferences();
