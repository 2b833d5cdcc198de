#pragma once
#include <vector>

#include "engine/fields/fields.h"

// Which models and effects the game uses for its characters and effect types.
namespace data {
enum class CharacterPrefab : int;
enum class EffectType : int;
struct EffectLook {
  FreeText types;  // names of the effect types that this row is for; * stands for any text
  Name<"effect"> effect;
  float size = 1;
  int most = 0;  // how many of this effect can be seen at the same time; 0: any number
  WORDS(types, effect)
  FIELDS(types, effect, size, most)
};
// Returns the effect that the game shows for this type. Its member `effect` is empty if the game shows none.
const EffectLook& lookOf(EffectType);

struct CharacterLook {
  std::string model;  // the file of the model, such as "Models/Monsters/dino"
  float size = 1;
};
// Returns the name of the character's template, such as "Prefabs/Monsters/Dino".
std::string templateOf(CharacterPrefab);
// Returns the model and its size, as in the character's template; null if that has no model.
const CharacterLook* lookOf(CharacterPrefab);
void preloadBody(CharacterPrefab);  // reads the character's model on another thread, before it is needed
}  // namespace data
