#pragma once
#include <gtest/gtest.h>

#include "engine/device/application.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

// Base of test fixtures that need a scene: `struct BuffTest : testing::Test, World {};`. It also has a diary:
// say() adds a word to it, heard() returns its text and empties it.
struct World {
  Clock clock;
  Scene scene{clock};

  static inline std::string diary;
  static inline std::vector<std::string> errors;  // the texts of all errors that were logged

  World() {
    diary.clear();
    errors.clear();
    application().ends = false;  // an earlier test may have ended the application
  }
  ~World() { diary.clear(); }
  void frames(int count, double seconds = 0.02) {
    while (count-- > 0) scene.frame(seconds);
  }
  SceneObject& object(bool active = true) { return scene.root().addChild("object", active); }
  template <class T, class... A>
  T& make(A&&... a) {
    return object().add<T>(std::forward<A>(a)...);
  }

 private:
  Token m_hear = listenToLog([](const LogLine& line) {
    if (line.severity == Severity::Error) errors.push_back(line.text);
  });
};

inline void say(const std::string& word) { World::diary += (World::diary.empty() ? "" : " ") + word; }
inline std::string heard() { return std::exchange(World::diary, {}); }

// Says "~name" when it is destroyed. In a routine, it shows when the routine's variables are freed.
struct Held {
  std::string name;

  explicit Held(std::string n) : name(std::move(n)) {}
  Held(Held&& other) noexcept : name(std::exchange(other.name, {})) {}
  ~Held() {
    if (!name.empty()) say("~" + name);
  }
};
