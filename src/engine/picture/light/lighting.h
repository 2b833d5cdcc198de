#pragma once
#include <string>

#include "engine/picture/light/mood.h"
#include "engine/scene/listed.h"

// The light of the scene. Only the last enabled Lighting counts.
class Lighting : public Listed<Lighting> {
 public:
  Mood now;
  Name<"mood"> mood;      // the mood at the start, from content/Moods.txt; empty: the values in `now`
  bool sunShines = true;  // false: the sun gives no light; all other light stays
  bool fogged = true;
  float changeTime = 2;  // seconds in which showMood() changes the light
  float evolution = 1;   // visible monster's evolution tier, from 1; higher tiers move the fog farther away

  // Fades to the light of another mood within `seconds`.
  RoutineHandle change(const Mood& to, double seconds);
  float fogStart() const { return now.fogStart + now.fogStartForEvo * (evolution - 1); }
  float fogEnd() const { return now.fogEnd + now.fogEndForEvo * (evolution - 1); }
  void showMood(std::string id);  // changes smoothly to this mood of content/Moods.txt

  void created() override;
  FIELDS(mood, sunShines, fogged, changeTime)
  CALLS(showMood)
  COMPONENT(Lighting)

 private:
  Routine<> changeSmoothly(Mood from, Mood to, double seconds);
  RoutineHandle m_change;
};

// Returns the current light as a row of content/Moods.txt.
std::string Retreive(const Lighting&);

// Returns the mood with this name from content/Moods.txt. Throws if there is none.
Mood moodNamed(std::string_view id);
