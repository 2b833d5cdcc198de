#pragma once
#include <gtest/gtest.h>

#include "engine/device/application.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

// A scene of its own, and a diary: what components say() is read and forgotten with heard().
//   struct BuffTest : testing::Test, World {};
struct World {
  Clock clock;
  Scene scene{clock};

  static inline std::string diary;
  static inline std::vector<std::string> errors;  // what callbacks and routines ended with

  World() {
    diary.clear();
    errors.clear();
    application().ends = false;  // whoever ran before may have quit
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

// Tells when what holds it is given back.
struct Held {
  std::string name;

  explicit Held(std::string n) : name(std::move(n)) {}
  Held(Held&& other) noexcept : name(std::exchange(other.name, {})) {}
  ~Held() {
    if (!name.empty()) say("~" + name);
  }
};
