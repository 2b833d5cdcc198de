#pragma once
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "fight/characters/character_instance.h"

namespace GameLogic {
// Creates characters for the pool, each with a body below `parent`.
class CharacterProvider : public RecordProvider<CharacterInstance> {
 public:
  explicit CharacterProvider(SceneObject& parent) : m_parent(parent) {}

 private:
  std::unique_ptr<CharacterInstance> make() override;
  void onReturn(CharacterInstance&) override;

  Ref<SceneObject> m_parent;
  int m_made = 0;
};

void makeCharacterPool(App::Context&);  // creates Binder::CharacterPool when the game starts
}  // namespace GameLogic
