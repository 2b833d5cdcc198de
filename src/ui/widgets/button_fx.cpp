#include "ui/widgets/button_fx.h"

#include "core/pools/spawn_pool.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/rect.h"

namespace PlayerView {
void playFXButton(FXType type, SceneObject& button, SceneObject& holder, Colour tint) {
  constexpr std::array templates{"SkillHexVFXStandard", "SkillHexVFXUltimate", "SkillHexVFXUnlock",
                                 "PerkButtonVFX"};
  SpawnPool& pool = *SpawnPool::Instance(holder.scene());
  SceneObject& sparks = pool.Spawn(std::string("Prefabs/UI/VFX/") + templates[size_t(type)], holder);
  const Vector3 way = centreOf(button) - centreOf(holder);
  const float scale = holder.world().scale.x;
  sparks.rect->aside = {way.x / scale, way.y / scale};
  for (auto& image : sparks.findAllWithin<Image>(true)) image->colour = tint;
  pool.Despawn(sparks, sparks.findHere<Animator>()->state().length);
}
}  // namespace PlayerView
