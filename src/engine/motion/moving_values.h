#pragma once
#include <string>
#include <vector>

#include "engine/motion/property.h"
#include "engine/motion/timed_line.h"

// Changes values in the scene over time, such as an object's position, for animations and cutscenes.
class MovingValues {
 public:
  MovingValues() = default;
  // Takes the timed lines of an animation or cutscene, sorted by time. Throws if a line changes a value that
  // cannot be set.
  template <class Lines>
  MovingValues(const Lines& lines, SceneObject& from, const ActorBindings& standIns = {}) {
    for (const TimedLine& line : lines) add(line, from, standIns);
  }

  void jumpToTime(double to);  // sets all values to those of this time
  // Sets values to those of the time `to`, but only values that change between `from` and `to`: other code
  // may have set the others.
  void move(double from, double to);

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
    Property::Value start = {};  // the value in the scene at the last jumpToTime()
  };
  void add(const TimedLine&, SceneObject& from, const ActorBindings&);
  Track& trackOf(const std::string& path, SceneObject& from, const ActorBindings&);
  static void show(const Track&, double time);

  std::vector<Track> m_tracks;
};
