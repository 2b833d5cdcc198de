#include "engine/picture/light/mood_lighting_handler.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"

DEFINE_COMPONENT(MoodLightingHandler)

namespace {
const bool registeredAtStart =
    registerTableToCheck<MoodDefinition>("Moods") && registerNameCheck("mood", [](std::string_view name) {
      return std::ranges::any_of(resources().table<MoodDefinition>("Moods"),
                                 [&](auto& mood) { return mood.id == name; });
    });
}  // namespace

MoodDefinition GetMood(std::string_view id) {
  const auto moods = resources().table<MoodDefinition>("Moods");
  const auto found = std::ranges::find_if(moods, [&](const MoodDefinition& mood) { return mood.id == id; });
  if (found == moods.end())
    throw std::runtime_error("there is no such mood in content/Moods.txt: " + std::string(id));
  return *found;
}

void MoodLightingHandler::created() {
  if (!mood.empty()) now = GetMood(mood);
}

void MoodLightingHandler::showMood(std::string id) { change(GetMood(id), changeTime); }

RoutineHandle MoodLightingHandler::change(const MoodDefinition& to, double seconds) {
  start(m_change, changeSmoothly(now, to, seconds));
  return m_change;
}

Routine<> MoodLightingHandler::changeSmoothly(MoodDefinition from, MoodDefinition to, double seconds) {
  for (double passed = 0; passed < seconds; passed += clock().delta) {
    const float t = float(passed / seconds);
    now = blendMoods(from, to, t * t * (3 - 2 * t));
    co_await nextFrame();
  }
  now = to;
}

namespace {
// Returns a number as text, or the numbers of a colour or direction with commas between them.
std::string textOf(const Field& field) {
  if (field.type->kind == Type::Float) return numberText(*static_cast<const float*>(field.at));
  std::string text;
  eachField(*field.type, field.at,
            [&](const Field& part) { text += (text.empty() ? "" : ",") + textOf(part); });
  return text;
}
}  // namespace

std::string Retreive(const MoodLightingHandler& light) {
  MoodDefinition mood = light.now;
  std::string row = mood.id;
  eachField(typeOf<MoodDefinition>(), &mood, [&](const Field& field) {
    if (field.type->kind != Type::Text) row += " " + std::string(field.name) + "=" + textOf(field);
  });
  return row;
}
