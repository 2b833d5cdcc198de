#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/summons.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
// The first thing a new player sees: his monster falls out of the sky, onto the General's jeep. The scene
// stands in the street where it will fight, and leaves by itself.
class GachaCeremonyIntro : public Shows<menus::FirstMonster> {
 public:
  ResourcePath m_gachaScenePrefab = "Prefabs/Summons/IntroScene";
  FIELDS(m_gachaScenePrefab)

  void onPreShow() override;
  void onCleanup() override;
  bool onBackButtonClicked() override { return true; }  // not now

 private:
  static Token evening();
  Routine<> AnimateMonster();
  Routine<> IntroFinished();

  Ref<GachaCeremonyIntroScene> m_scene;
  std::vector<Subscription> m_cues;
  COMPONENT(GachaCeremonyIntro)
};
}  // namespace PlayerView
