#include "view/profile/character_profile.h"

#include <algorithm>

#include "data/characters/prefabs.h"
#include "engine/content/scenes.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CharacterProfile3DHandler)
DEFINE_COMPONENT(GachaCeremonyScene)
DEFINE_COMPONENT(GachaCeremonyIntroScene)

namespace {
// Destroys the pooled views of each kind that no character in `list` has, from `first` to the one before
// `end`.
void destroyUnusedViews(const std::vector<GameLogic::Fighter>& list, data::CharacterPrefab first,
                        data::CharacterPrefab end) {
  for (int kind = int(first); kind < int(end); ++kind) {
    const auto isOfKind = [kind](auto& one) { return one && int(one->Prefab()) == kind; };
    if (std::ranges::none_of(list, isOfKind)) Binder::CharacterViewPool->destroy(data::CharacterPrefab(kind));
  }
}
}  // namespace

CharacterProfile3DHandler& CharacterProfile3DHandler::of(Scene& scene) {
  Scenes& scenes = scenesIn(scene);
  if (!Exists()) scenes.start(scenes.load(std::string(SCENE_NAME)));
  return *Instance(scene);
}

Token CharacterProfile3DHandler::Show(ProfileType type) {
  const auto shown = std::make_shared<ProfileType>(type);
  m_activeProfileStack.push_back(shown);
  UpdateHandlerVisibility();
  return Token([self = Ref(this), shown] {
    if (self && std::erase(self->m_activeProfileStack, shown)) self->UpdateHandlerVisibility();
  });
}

void CharacterProfile3DHandler::CleanUp() {
  m_activeProfileStack.clear();
  UpdateHandlerVisibility();
}

void CharacterProfile3DHandler::UpdateHandlerVisibility() {
  const bool isEmpty = m_activeProfileStack.empty();
  const auto shows = [&](Ref<SceneObject> handler, ProfileType type) {
    if (handler) handler->setActive(!isEmpty && *m_activeProfileStack.back() == type);
  };
  shows(MonsterCollectionProfile, ProfileType::MonsterCollection);
  shows(MonsterProfile, ProfileType::MonsterProfile);
  shows(FtoPet, ProfileType::Pet);
  shows(JoinBossHunt, ProfileType::JoinBossHunt);
  if (!isEmpty && *m_activeProfileStack.back() == ProfileType::Evo) return;

  if (const auto room = Binder::RoomView) isEmpty ? room->ShowRoomCamera() : room->HideRoomCamera(false);
  Scenes& scenes = scenesIn(scene());
  const std::string_view active = isEmpty ? "Empty" : SCENE_NAME;
  if (scenes.isLoaded(active)) scenes.setActive(active);
  if (!isEmpty || !GameLogic::Binder::GameState.Player) return;
  auto needed = GameLogic::player().squad.CharacterInstances;
  // Also keep the views of enemies: some bosses are monsters, such as the gorilla.
  for (auto& one : GameLogic::allCharacters()) needed.push_back(one);
  destroyUnusedViews(needed, data::CharacterPrefab::Dino, data::CharacterPrefab::Monsters_Max);
  destroyUnusedViews(needed, data::CharacterPrefab::Comet, data::CharacterPrefab::Pets_Max);
}
}  // namespace PlayerView
