#pragma once
#include <memory>
#include <vector>

#include "engine/picture/cameras/virtual_camera.h"
#include "engine/scene/scene_singleton.h"
#include "engine/system/token.h"

namespace PlayerView {
// The scene "MonsterProfile3D": monsters as menus show them. Each menu asks for its part of it, the last one
// is seen, and the fight is not.
class CharacterProfile3DHandler : public SceneSingleton<CharacterProfile3DHandler> {
 public:
  ENUM_MEMBER(ProfileType, MonsterCollection, MonsterProfile, Pet, Evo, GachaSequence, JoinBossHunt)
  static constexpr std::string_view SCENE_NAME = "MonsterProfile3D";

  static CharacterProfile3DHandler& of(Scene&);  // loads its scene when it is needed first

  Ref<SceneObject> MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt;

  //   m_stage = CharacterProfile3DHandler::of(scene()).Show(ProfileType::MonsterProfile);
  [[nodiscard]] Token Show(ProfileType);  // until the token goes
  void CleanUp();                         // none is shown any more

  FIELDS(MonsterCollectionProfile, MonsterProfile, FtoPet, JoinBossHunt)
  COMPONENT(CharacterProfile3DHandler)

 private:
  void UpdateHandlerVisibility();
  std::vector<std::shared_ptr<ProfileType>> m_activeProfileStack;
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
