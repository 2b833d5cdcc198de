#pragma once
#include <vector>

#include "engine/fields/fields.h"

// What the game's effects and characters are made of.
namespace data {
enum class CharacterPrefab : int;
enum class EffectType : int;
struct EffectLook {
  FreeText types;  // "Projectile_*"
  Name<"effect"> effect;
  float size = 1;
  WORDS(types, effect)
  FIELDS(types, effect, size)
};
const EffectLook& lookOf(EffectType);  // without an effect if it is not seen

struct CharacterLook {
  std::string model;  // "Models/Monsters/dino"
  float size = 1;
};
std::string templateOf(CharacterPrefab);       // "Prefabs/Monsters/Dino"
const CharacterLook* lookOf(CharacterPrefab);  // as its template says; none if it has no body
void preloadBody(CharacterPrefab);             // on another thread: somebody like that is about to come
}  // namespace data
