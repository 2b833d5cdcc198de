#include "engine/picture/light/lighting.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"

DEFINE_COMPONENT(Lighting)

namespace {
const bool registeredAtStart =
    registerTableToCheck<Mood>("Moods") && registerNameCheck("mood", [](std::string_view name) {
      return std::ranges::any_of(resources().table<Mood>("Moods"),
                                 [&](auto& mood) { return mood.id == name; });
    });
}  // namespace

Mood moodNamed(std::string_view id) {
  const auto moods = resources().table<Mood>("Moods");
  const auto found = std::ranges::find_if(moods, [&](const Mood& mood) { return mood.id == id; });
  if (found == moods.end())
    throw std::runtime_error("there is no such mood in content/Moods.txt: " + std::string(id));
  return *found;
}

void Lighting::created() {
  if (!mood.empty()) now = moodNamed(mood);
}

void Lighting::showMood(std::string id) { change(moodNamed(id), changeTime); }

RoutineHandle Lighting::change(const Mood& to, double seconds) {
  start(m_change, changeSmoothly(now, to, seconds));
  return m_change;
}

Routine<> Lighting::changeSmoothly(Mood from, Mood to, double seconds) {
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

std::string Retreive(const Lighting& light) {
  Mood mood = light.now;
  std::string row = mood.id;
  eachField(typeOf<Mood>(), &mood, [&](const Field& field) {
    if (field.type->kind != Type::Text) row += " " + std::string(field.name) + "=" + textOf(field);
  });
  return row;
}
