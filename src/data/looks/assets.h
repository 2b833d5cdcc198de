#pragma once
#include <vector>

#include "engine/fields/fields.h"

// Which models and effects the game uses for its characters and effect types.
namespace data {
enum class CharacterPrefab : int;
enum class EffectType : int;
struct EffectLook {
  FreeText types;  // pattern for names of EffectType: "Projectile_*"
  Name<"effect"> effect;
  float size = 1;
  WORDS(types, effect)
  FIELDS(types, effect, size)
};
const EffectLook& lookOf(EffectType);  // its `effect` is empty if nothing is shown

struct CharacterLook {
  std::string model;  // the file of the model, such as "Models/Monsters/dino"
  float size = 1;
};
// Returns the name of the character's template, such as "Prefabs/Monsters/Dino".
std::string templateOf(CharacterPrefab);
const CharacterLook* lookOf(CharacterPrefab);  // model and size from its template; null if it has no body
void preloadBody(CharacterPrefab);  // reads the character's model on another thread, before it is needed
}  // namespace data
