#include "engine/picture/light/mood.h"

namespace {
constexpr Vector3 Mood::*colours[] = {
    &Mood::sun,     &Mood::sunWay,     &Mood::second,     &Mood::secondWay, &Mood::above,
    &Mood::below,   &Mood::rim,        &Mood::haze,       &Mood::skyLow,    &Mood::skyMiddle,
    &Mood::skyHigh, &Mood::cloudShade, &Mood::cloudLight, &Mood::city,
};
constexpr float Mood::*amounts[] = {&Mood::sunStrength, &Mood::secondStrength, &Mood::ambient,
                                    &Mood::fogStart,    &Mood::fogEnd,         &Mood::fogStartForEvo,
                                    &Mood::fogEndForEvo};
constexpr Vector3 Mood::*glows[] = {&Mood::windowA, &Mood::windowB, &Mood::lamp};
}  // namespace

Mood blendMoods(const Mood& from, const Mood& to, float share) {
  Mood mood = from;
  for (auto colour : colours) mood.*colour = lerp(from.*colour, to.*colour, share);
  for (auto amount : amounts) mood.*amount = lerp(from.*amount, to.*amount, share);
  for (auto glow : glows) mood.*glow = to.*glow;
  return mood;
}
