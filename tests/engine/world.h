#pragma once
#include <functional>
#include <gtest/gtest.h>
#include <source_location>

#include "engine/device/application.h"
#include "engine/scene/scene.h"

// Base of test fixtures that need a scene: `struct BuffTest : testing::Test, World {};`.
struct World {
  Clock clock;
  Scene scene{clock};

  // What has happened in the test. say() adds a word, heard() returns the text and empties it.
  static inline std::string diary;

  World() {
    diary.clear();
    application().ends = false;  // an earlier test may have ended the application
  }
  ~World() { diary.clear(); }
  // Use until() except in tests of time itself: other tests should not fail when something takes a little
  // longer.
  void frames(int count, double seconds = 0.02) {
    while (count-- > 0) scene.frame(seconds);
  }
  // Runs frames until the condition holds. The test fails if this takes more than a minute of the scene's
  // time.
  void until(const std::function<bool()>& condition,
             std::source_location where = std::source_location::current()) {
    for (int i = 0; i < 3000; ++i) {
      if (condition()) return;
      frames(1);
    }
    ADD_FAILURE_AT(where.file_name(), int(where.line())) << "this condition did not hold within a minute";
  }
  SceneObject& object(bool active = true) { return scene.root().addChild("object", active); }
  template <class T, class... A>
  T& make(A&&... a) {
    return object().add<T>(std::forward<A>(a)...);
  }
};

inline void say(const std::string& word) { World::diary += (World::diary.empty() ? "" : " ") + word; }
inline std::string heard() { return std::exchange(World::diary, {}); }

// Writes "~name" into the diary when it is destroyed, for example when a routine frees its variables.
struct Held {
  std::string name;

  explicit Held(std::string n) : name(std::move(n)) {}
  Held(Held&& other) noexcept : name(std::exchange(other.name, {})) {}
  ~Held() {
    if (!name.empty()) say("~" + name);
  }
};
