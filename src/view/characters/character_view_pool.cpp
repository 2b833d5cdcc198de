#include "view/characters/character_view_pool.h"

#include "core/root/binder.h"
#include "data/looks/assets.h"
#include "view/binder.h"
#include "view/characters/gaze.h"
#include "view/characters/worn_looks.h"

namespace PlayerView {
CharacterViewProvider::CharacterViewProvider(data::CharacterPrefab prefab, SceneObject& poolParent)
    : m_prefab(prefab), m_objects(data::templateOf(prefab), poolParent, Layer::CharacterViews) {}

CharacterView& CharacterViewProvider::instantiate() {
  auto& view = m_objects.instantiate().add<CharacterView>();
  view.postAwake(m_prefab);
  view.object().add<WornLooks>();
  const auto model = view.object().findWithin<Model>(true);
  if (model->data() && !model->data()->eyes.empty()) view.object().add<Gaze>();
  return view;
}

void CharacterViewProvider::onReturn(CharacterView& view) {
  view.cleanUpForReuse();
  m_objects.onReturn(view.object());
}

void CharacterViewProvider::onDestroy(CharacterView& view) { m_objects.onDestroy(view.object()); }

void makeCharacterViewPool(App::Context& context) {
  using Pool = TypedObjectPool<CharacterView, data::CharacterPrefab>;
  Binder::CharacterViewPool = &context.createPersistentPool<Pool>(
      [](data::CharacterPrefab prefab) -> std::unique_ptr<IInstanceProvider<CharacterView>> {
        return std::make_unique<CharacterViewProvider>(prefab, *App::Binder::PersistentObjectRootTm);
      },
      1);
}
}  // namespace PlayerView
