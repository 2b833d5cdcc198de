#pragma once
#include <string>

#include "engine/picture/light/mood_definition.h"
#include "engine/scene/listed.h"

// The light of the scene. If there are several, the one that was enabled last is used, so that a menu can
// have its own light.
class MoodLightingHandler : public Listed<MoodLightingHandler> {
 public:
  MoodDefinition now;
  // The light at the start: a name from content/Moods.txt, such as `evening`. Empty: the values in `now`
  // stay.
  Name<"mood"> mood;
  bool sunShines = true;  // false: the sun gives no light; all other light stays
  bool fogged = true;
  float changeTime = 2;  // seconds in which showMood() changes the light
  // Evolution tier of the visible monster, from 1. Moves the fog farther away: see
  // MoodDefinition::fogStartForEvo.
  float evolution = 1;

  // Fades to the light of another mood within `seconds`; 0: at once. A new call ends a fade that is still
  // running.
  RoutineHandle change(const MoodDefinition& to, double seconds);
  float fogStart() const { return now.fogStart + now.fogStartForEvo * (evolution - 1); }
  float fogEnd() const { return now.fogEnd + now.fogEndForEvo * (evolution - 1); }
  void showMood(std::string id);  // changes smoothly to this mood of content/Moods.txt

  void created() override;
  FIELDS(mood, sunShines, fogged, changeTime)
  CALLS(showMood)
  COMPONENT(MoodLightingHandler)

 private:
  Routine<> changeSmoothly(MoodDefinition from, MoodDefinition to, double seconds);
  RoutineHandle m_change;
};

// Returns the current light as a row of content/Moods.txt. Only a command for developers and a test use this.
std::string Retreive(const MoodLightingHandler&);

// Returns the mood with this name from content/Moods.txt. Throws if there is none.
MoodDefinition GetMood(std::string_view id);
