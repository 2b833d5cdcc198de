#include "fight/characters/character_pool.h"

#include "core/root/binder.h"
#include "fight/characters/physics_body.h"
#include "player/binder.h"

namespace GameLogic {
std::unique_ptr<CharacterInstance> CharacterProvider::make() {
  auto character = std::make_unique<CharacterInstance>();
  SceneObject& object = m_parent->addChild("Character_" + std::to_string(m_made++), false);
  character->PhysicsBody = object.add<PhysicsBody>(object.add<Walker>(), object.add<CharacterCapsule>());
  return character;
}

void CharacterProvider::onReturn(CharacterInstance& character) {
  character.cleanUpForReuse();
  SceneObject& object = character.PhysicsBody->object();
  object.setActive(false);
  object.tag = Tags::UNTAGGED;
}

void makeCharacterPool(App::Context& context) {
  constexpr int initialCapacity = 32;
  Binder::CharacterPool = &context.createPersistentPool<ObjectPool<CharacterInstance>>(
      std::make_unique<CharacterProvider>(*App::Binder::PersistentObjectRootTm), initialCapacity,
      ObjectPoolExpansionMethod::FIXED);
}
}  // namespace GameLogic
