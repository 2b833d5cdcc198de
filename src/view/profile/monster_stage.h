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
// A monster at home, behind the screen that tells of it: profiles, offers, hunts.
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
  Ref<CharacterLocatorSlot> Ghost;  // what it is about to become; none: one does not see that
  Ref<SceneObject> Homes;           // one for each family, in their order
  std::vector<CharacterLightingPreset> m_lightingPresets;
  float m_framingLerp = 0;  // between two framings, where the monster has them; the stage's clips move it
  FIELDS(m_avatarFrameCamera, m_slot, Ghost, Homes, m_lightingPresets, m_framingLerp)

  void fill(SceneObject& frame) { m_avatarFrameCamera->m_frame = frame; }  // a rectangle of the screen
  void SetMonster(const GameLogic::MonsterInstanceData&);
  void SetMonster(const data::MonsterData&, int tier = 0);  // of its evolution
  void setPet(std::string_view id);
  void showNextTier(bool);  // behind it, larger
  void SetLights(data::CharacterPrefab);
  void Clear();
  Ref<PlayerView::CharacterView> CharacterView() const { return m_slot->CharacterView(); }
  Vector2 mouth() const;  // in shares of the screen, from its lower left corner

  // ---- what happens to it
  void PlayCheerAnimation();
  void PlayLerpToAndEnhanceEvo() { play("LerpToEnhanceAndEvo"); }  // its home gets smaller behind it
  void SkipEnhanceEvo();                                           // to the end of that
  void SetDefault() { play("Default"); }
  void SetScreenDefault() { play("ScreenDefault"); }

 private:
  void lateUpdate() override;
  void play(std::string_view trigger) { object().find<Animator>()->setTrigger(trigger); }

  int m_tier = 0;
  Ref<AvatarFrameTargetLerped> m_frameTargetLerped;
  COMPONENT(MonsterProfile3DHandler)
};
}  // namespace PlayerView
