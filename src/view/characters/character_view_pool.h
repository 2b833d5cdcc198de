#pragma once
#include "core/pools/game_object_provider.h"
#include "core/root/context.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Creates the views of one kind of character from its template.
class CharacterViewProvider : public IInstanceProvider<CharacterView> {
 public:
  CharacterViewProvider(data::CharacterPrefab, SceneObject& poolParent);

  CharacterView& instantiate() override;
  void onReturn(CharacterView&) override;
  void onDestroy(CharacterView&) override;

 private:
  const data::CharacterPrefab m_prefab;
  GameObjectProvider m_objects;
};

void makeCharacterViewPool(App::Context&);  // called once, by PlayerViewContext
}  // namespace PlayerView
