#pragma once
#include <memory>
#include <vector>

#include "engine/picture/cameras/virtual_camera.h"
#include "engine/scene/scene_singleton.h"
#include "engine/system/token.h"

namespace PlayerView {
// The 3D stages on which menus show monsters or pets. Only the stage that was requested last is visible.
class CharacterProfile3DHandler : public SceneSingleton<CharacterProfile3DHandler> {
 public:
  // What a menu shows in 3D, for example a monster, a pet or a summon.
  ENUM_MEMBER(ProfileType, MonsterCollection, MonsterProfile, Pet, Evo, GachaSequence, JoinBossHunt)
  static constexpr std::string_view SCENE_NAME = "MonsterProfile3D";

  static CharacterProfile3DHandler& of(Scene&);  // loads the scene "MonsterProfile3D" at the first call

  Ref<SceneObject> MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt;

  // Shows the 3D stage of a menu in place of the fight, while the token lives.
  [[nodiscard]] Token Show(ProfileType);
  void CleanUp();  // hides the monsters of all menus, and shows the fight again

  FIELDS(MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt)
  COMPONENT(CharacterProfile3DHandler)

 private:
  void UpdateHandlerVisibility();
  std::vector<std::shared_ptr<ProfileType>> m_activeProfileStack;
};

// The scene of a summon. Its animation calls ShowNextReward() when the next reward is due.
class GachaCeremonyScene : public Component {
 public:
  Ref<SceneObject> MonsterPivot;  // place where the monster lands; no code reads it yet
  Event<> OnNextReward;
  void ShowNextReward() { OnNextReward(); }
  FIELDS(MonsterPivot)
  CALLS(ShowNextReward)
  COMPONENT(GachaCeremonyScene)
};

class GachaCeremonyIntroScene : public GachaCeremonyScene {
 public:
  Ref<::VirtualCamera> VirtualCamera;
  Event<> OnIntroFinished;
  void IntroFinished() { OnIntroFinished(); }
  FIELDS(MonsterPivot, VirtualCamera)
  CALLS(ShowNextReward, IntroFinished)
  COMPONENT(GachaCeremonyIntroScene)
};
}  // namespace PlayerView
