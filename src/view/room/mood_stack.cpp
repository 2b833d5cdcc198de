// The part of RoomCamera that sets the mood: the light, sky and fog of the street.
#include "data/world/city_scene.h"
#include "engine/system/log.h"
#include "player/tables/database.h"
#include "view/room/room_camera.h"

namespace PlayerView {
namespace {
// Returns the light, sky and fog of the row `moodId` in MoodDatabase; of the first row if this one is
// missing.
MoodDefinition lightOf(const std::string& moodId) {
  const auto& moods = GameLogic::database<data::MoodDatabase>();
  const auto* mood = moods.GetDefinitionByStringId(moodId);
  if (!mood) logWarning("MoodDatabase lacks this mood, so its first one is used: " + moodId);
  const std::string& path = (mood ? mood : &*moods.begin())->m_moodDefinition;  // such as "Moods/evening"
  return GetMood(path.substr(path.rfind('/') + 1));
}
}  // namespace

std::string RoomCamera::moodOfBoss(const std::string& bossId) {
  const std::string own = "Mood_" + bossId;
  return GameLogic::tableRow<data::MoodDatabase>(own) ? own : "Mood_BossDefault";
}

void RoomCamera::ApplyMood(const std::string& moodId) { TransitionToMood(moodId, 0); }
void RoomCamera::PushMood(const std::string& moodId) { PushMoodTransition(moodId, 0); }
void RoomCamera::PopMood() { PopMoodTransition(0); }

RoutineHandle RoomCamera::TransitionToMood(const std::string& moodId, double seconds) {
  if (!m_moodStack.empty()) m_moodStack.pop_back();
  return PushMoodTransition(moodId, seconds);
}

RoutineHandle RoomCamera::PushMoodTransition(const std::string& moodId, double seconds) {
  m_moodStack.push_back(moodId);
  return Light->change(lightOf(moodId), seconds);
}

// Changes the light back to the previous mood in `seconds`. Does nothing if only one mood is left.
RoutineHandle RoomCamera::PopMoodTransition(double seconds) {
  if (m_moodStack.size() < 2) return {};
  m_moodStack.pop_back();
  return Light->change(lightOf(CurrentMood()), seconds);
}

RoutineHandle RoomCamera::PushBossMoodTransition(const std::string& bossId) {
  if (m_useDistrictMoodsInBossFights) return {};
  return PushMoodTransition(moodOfBoss(bossId), m_introMoodTransitionBossFightDuration);
}

RoutineHandle RoomCamera::PopBossMoodTransition() {
  if (m_useDistrictMoodsInBossFights) return {};
  return PopMoodTransition(m_winMoodTransitionBossFightDuration);
}
}  // namespace PlayerView
