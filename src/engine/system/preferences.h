#pragma once
#include <concepts>
#include <filesystem>
#include <limits>
#include <string>
#include <string_view>

#include "engine/formats/json.h"

// Small values, such as the chosen language, in a JSON file. The program saves changes every 5 seconds, when
// the app is paused and at the end. Call saveAndWait() only if a change must be on the disk at once.
class Preferences {
 public:
  explicit Preferences(std::filesystem::path file);

  // Returns the value with this name as a T; `fallback` if there is none, or if it cannot be converted.
  template <class T>
  T get(std::string_view name, T fallback = {}) const {
    const Json* value = m_values.find(name);
    if (!value) return fallback;
    if constexpr (std::same_as<T, bool> || std::same_as<T, std::string>) {
      if (const T* same = value->as<T>()) return *same;
    } else if constexpr (std::integral<T>) {
      if (const auto number = value->nearestWholeNumber(); number && std::in_range<T>(*number))
        return static_cast<T>(*number);
    } else {
      if (const auto number = value->number()) return static_cast<T>(*number);
    }
    return fallback;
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
