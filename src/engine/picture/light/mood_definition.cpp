#include "engine/picture/light/mood_definition.h"

namespace {
constexpr Vector3 MoodDefinition::*colours[] = {
    &MoodDefinition::sun,        &MoodDefinition::sunWay,  &MoodDefinition::second,
    &MoodDefinition::secondWay,  &MoodDefinition::above,   &MoodDefinition::below,
    &MoodDefinition::rim,        &MoodDefinition::haze,    &MoodDefinition::skyLow,
    &MoodDefinition::skyMiddle,  &MoodDefinition::skyHigh, &MoodDefinition::cloudShade,
    &MoodDefinition::cloudLight, &MoodDefinition::city,
};
constexpr float MoodDefinition::*amounts[] = {&MoodDefinition::sunStrength, &MoodDefinition::secondStrength,
                                              &MoodDefinition::ambient,     &MoodDefinition::fogStart,
                                              &MoodDefinition::fogEnd,      &MoodDefinition::fogStartForEvo,
                                              &MoodDefinition::fogEndForEvo};
constexpr Vector3 MoodDefinition::*glows[] = {&MoodDefinition::windowA, &MoodDefinition::windowB,
                                              &MoodDefinition::lamp};
}  // namespace

MoodDefinition blendMoods(const MoodDefinition& from, const MoodDefinition& to, float share) {
  MoodDefinition mood = from;
  for (auto colour : colours) mood.*colour = lerp(from.*colour, to.*colour, share);
  for (auto amount : amounts) mood.*amount = lerp(from.*amount, to.*amount, share);
  for (auto glow : glows) mood.*glow = to.*glow;
  return mood;
}
