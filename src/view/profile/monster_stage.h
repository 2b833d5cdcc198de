#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "view/profile/avatar_frame.h"
#include "view/profile/character_locator_slot.h"

namespace data {
struct MonsterData;
}
namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// Shows a monster or a pet in 3D behind a menu.
class MonsterProfile3DHandler : public Component {
 public:
  struct CharacterLightingPreset {
    data::CharacterPrefab CharacterType{};
    Ref<SceneObject> m_lights;
    WORDS(CharacterType)
    FIELDS(CharacterType, m_lights)
  };
  Ref<AvatarFrameCamera> m_avatarFrameCamera;
  Ref<CharacterLocatorSlot> m_slot;
  Ref<SceneObject> Homes;  // has a child for each family of monsters, in the order of MonsterCategories
  std::vector<CharacterLightingPreset> m_lightingPresets;
  // Moves the camera from the first target (0) to the second (1) of an AvatarFrameTargetLerped. Not used yet.
  float m_framingLerp = 0;
  FIELDS(m_avatarFrameCamera, m_slot, Homes, m_lightingPresets, m_framingLerp)

  // Shows the monster or pet in this rectangle of the screen.
  void fill(SceneObject& frame) { m_avatarFrameCamera->m_frame = frame; }
  void SetMonster(const GameLogic::MonsterInstanceData&);
  void SetMonster(const data::MonsterData&, int tier = 0);  // `tier`: the monster's tier of evolution
  void showOnlyPet(std::string_view id);
  void SetLights(data::CharacterPrefab);
  void Clear() { m_slot->Clear(); }
  Ref<PlayerView::CharacterView> CharacterView() const { return m_slot->CharacterView(); }
  // Returns where the monster's mouth is on the screen, from 0, 0 (lower left corner) to 1, 1 (upper right).
  Vector2 mouthInViewport() const;

  void PlayCheerAnimation();
  void PlayGulp();  // the monster flashes and swells for a moment, as when it swallows a snack
  // After a step of evolution, widens the camera's view, so that the scenery looks smaller.
  void PlayLerpToAndEnhanceEvo() { play("LerpToEnhanceAndEvo"); }
  void SkipEnhanceEvo();  // jumps to the end of the animation that PlayLerpToAndEnhanceEvo() starts
  void SetDefault() { play("Default"); }
  void SetScreenDefault() { play("ScreenDefault"); }

 private:
  void lateUpdate() override;
  void play(std::string_view trigger) { object().findHere<Animator>()->setTrigger(trigger); }

  Ref<AvatarFrameTargetLerped> m_frameTargetLerped;
  COMPONENT(MonsterProfile3DHandler)
};
}  // namespace PlayerView
