#pragma once
#include <string>

#include "engine/picture/light/mood.h"
#include "engine/scene/listed.h"

// The light in which everything is seen. Of several the one that was enabled last counts, so that a stage
// behind a menu brings its own and gives the city its light back.
class Lighting : public Listed<Lighting> {
 public:
  Mood now;
  Name<"mood"> mood;      // begins with this one of content/Moods.txt
  bool sunShines = true;  // off, only the sun is missing
  bool fogged = true;
  float changeTime = 2;  // seconds
  float evolution = 1;   // tier of the monster in the middle, from 1: a large one is seen from farther away

  // Glides there from what is on the screen; a newer change stops this one. No time: at once.
  RoutineHandle change(const Mood& to, double seconds);
  float fogStart() const { return now.fogStart + now.fogStartForEvo * (evolution - 1); }
  float fogEnd() const { return now.fogEnd + now.fogEndForEvo * (evolution - 1); }
  void showMood(std::string id);  // of content/Moods.txt, in changeTime

  void created() override;
  FIELDS(mood, sunShines, fogged, changeTime)
  CALLS(showMood)
  COMPONENT(Lighting)

 private:
  Routine<> glide(Mood from, Mood to, double seconds);
  RoutineHandle m_change;
};

// The light on the screen, as a row of content/Moods.txt.
std::string Retreive(const Lighting&);

// Of content/Moods.txt. One that is missing fails.
Mood moodNamed(std::string_view id);
