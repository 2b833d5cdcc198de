#pragma once
#include <array>
#include <vector>

#include "engine/picture/cameras/virtual_camera.h"
#include "engine/scene/scene_singleton.h"

namespace PlayerView {
// The scene "MonsterProfile3D": monsters as menus show them. Each menu asks for its part of it, the last one
// is seen, and the fight is not.
class CharacterProfile3DHandler : public SceneSingleton<CharacterProfile3DHandler> {
 public:
  ENUM_MEMBER(ProfileType, MonsterCollection, MonsterProfile, Pet, Evo, GachaSequence, JoinBossHunt)
  static constexpr std::string_view SCENE_NAME = "MonsterProfile3D";

  Ref<SceneObject> MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt;

  int Show(ProfileType);  // gives the handle for Hide()
  void Hide(int handle);  // later handles move down by one
  void CleanUp();

  FIELDS(MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt)
  COMPONENT(CharacterProfile3DHandler)

 private:
  void UpdateHandlerVisibility();
  std::vector<ProfileType> m_activeProfileStack;
};

// The scene of a summons, whose cutscene says when the next prize is due.
class GachaCeremonyScene : public Component {
 public:
  Ref<SceneObject> MonsterPivot;  // where the monster stands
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
