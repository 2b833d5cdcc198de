#include "engine/scene/curve.h"

#include <algorithm>

#include "engine/fields/numbers.h"
#include "engine/scene/vector.h"

namespace {
std::string_view cutUntil(std::string_view& text, char mark) {
  const auto part = text.substr(0, text.find(mark));
  text.remove_prefix(std::min(text.size(), part.size() + 1));
  return part;
}

// Reads the keys of a curve or gradient; returns false if they are invalid.
template <class Key, class F>
bool parseKeys(std::string_view text, std::vector<Key>& to, F readAfterTime) {
  std::vector<Key> keys;
  if (text.ends_with(',')) return false;
  while (!text.empty()) {
    std::string_view part = cutUntil(text, ',');
    Key key;
    if (!parseNumber(cutUntil(part, ':'), key.time) || !readAfterTime(part, key)) return false;
    if (!keys.empty() && key.time < keys.back().time) return false;
    keys.push_back(key);
  }
  to = std::move(keys);
  return true;
}

// Returns the keys before and after this time. If one of them is missing, returns the other one twice.
template <class Key>
std::pair<const Key&, const Key&> keysAround(const std::vector<Key>& keys, float time) {
  const auto after = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (after == keys.begin()) return {keys.front(), keys.front()};
  if (after == keys.end()) return {keys.back(), keys.back()};
  return {after[-1], *after};
}
}  // namespace

float Curve::at(float time) const {
  if (keys.empty()) return 0;
  const auto& [from, to] = keysAround(keys, time);
  const float length = to.time - from.time;
  if (length <= 0) return to.value;
  const float straightOn = (to.value - from.value) / length;
  const float out = from.slope == straight ? straightOn : from.slope;
  const float in = to.slope == straight ? straightOn : to.slope;
  const float t = (time - from.time) / length, left = 1 - t;
  return left * left * (1 + 2 * t) * from.value + t * t * (3 - 2 * t) * to.value +
         t * left * length * (left * out - t * in);
}

bool Curve::parse(std::string_view text) {
  return parseKeys(text, keys, [](std::string_view rest, Key& key) {
    if (!parseNumber(cutUntil(rest, ':'), key.value)) return false;
    return rest.empty() || parseNumber(rest, key.slope);
  });
}

std::string Curve::print() const {
  std::string text;
  for (auto& key : keys) {
    text += (text.empty() ? "" : ",") + numberText(key.time) + ":" + numberText(key.value);
    if (key.slope != straight) text += ":" + numberText(key.slope);
  }
  return text;
}

Colour ColourGradient::at(float time) const {
  if (keys.empty()) return {};
  const auto& [from, to] = keysAround(keys, time);
  const float length = to.time - from.time;
  return length <= 0 ? to.colour : lerp(from.colour, to.colour, (time - from.time) / length);
}

bool ColourGradient::parse(std::string_view text) {
  return parseKeys(text, keys, [](std::string_view rest, Key& key) { return key.colour.parse(rest); });
}

std::string ColourGradient::print() const {
  std::string text;
  for (auto& key : keys) text += (text.empty() ? "" : ",") + numberText(key.time) + ":" + key.colour.print();
  return text;
}
