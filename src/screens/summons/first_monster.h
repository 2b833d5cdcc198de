#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/summons.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
// The first scene of the game: the player's monster falls from the sky onto the General's jeep.
class GachaCeremonyIntro : public Shows<menus::FirstMonster> {
 public:
  ResourcePath m_gachaScenePrefab = "Prefabs/Summons/IntroScene";
  FIELDS(m_gachaScenePrefab)

  void onPreShow() override;
  void onCleanup() override;
  bool onBackButtonClicked() override { return true; }  // the back key does nothing during this scene

 private:
  static Token holdEveningLight();
  Routine<> AnimateMonster();
  Routine<> IntroFinished();

  Ref<GachaCeremonyIntroScene> m_scene;
  std::vector<Subscription> m_cues;
  COMPONENT(GachaCeremonyIntro)
};
}  // namespace PlayerView
