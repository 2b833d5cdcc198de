#pragma once
#include <string>
#include <vector>

#include "engine/motion/property.h"
#include "engine/motion/timed_line.h"

// The values that timed lines move, at play on the objects that they name.
class MovingValues {
 public:
  MovingValues() = default;
  // The lines in the order of their times. Throws what is missing or does not fit, and in which line.
  template <class Lines>
  MovingValues(const Lines& lines, SceneObject& from, const ActorBindings& standIns = {}) {
    for (const TimedLine& line : lines) add(line, from, standIns);
  }

  void jump(double to);               // all values as they are at that time
  void move(double from, double to);  // what moves or changes between the two; the rest is left alone

 private:
  struct Key {
    double time;
    Easing::Function ease;
    Property::Value value;
  };
  struct Track {
    std::string path;
    Property property;
    std::vector<Key> keys = {};
    Property::Value start = {};  // what it was when the lines began
  };
  void add(const TimedLine&, SceneObject& from, const ActorBindings&);
  Track& trackOf(const std::string& path, SceneObject& from, const ActorBindings&);
  static void show(const Track&, double time);

  std::vector<Track> m_tracks;
};
