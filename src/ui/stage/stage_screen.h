#pragma once
#include <string>

#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"

namespace PlayerView {
// Shows what happens in a run in large letters: a new district, a boss, a monster that is knocked out.
class StageScreen : public Component {
 public:
  struct Banner {
    Ref<SceneObject> root;
    Ref<SmartText> title, subtitle;
  };
  Ref<SceneObject> m_districtBanner, m_bossBanner, m_berserkBossBanner, m_knockedOut, m_reviveButton;
  Ref<SmartText> m_floorText, m_subHeadingText, KnockedDownCountdownText;

  // Shows the district's number and the monster family that is stronger there. Does nothing if none is.
  void DisplayDistrictAnnouncementBanner(int floor);
  // Shows a banner with a title and a line below it. `family`: the monster family whose colours the banner
  // has; empty: teal.
  void showBanner(const std::string& title, const std::string& below, std::string_view family = {});
  // Shows a banner with the name of the boss with this id.
  void announceBoss(const std::string& id, bool duringFrenzy);
  // Ends the banner with the district's name early, so that it does not hide the monster.
  void endDistrictBanner();
  // Shows that the monster is knocked out, while the token lives. `offersRevival`: with a button for a revive
  // potion.
  [[nodiscard]] Token showKnockedOut(bool offersRevival);
  bool wantsRevival() const { return m_wantsRevival; }  // whether the player has tapped that button
  void showKnockOutTimeLeft(int seconds);
  bool isAnnouncingDistrict() const { return m_district.running(); }
  Switch
      noDistricts;  // while a lesson keeps this switch on, DisplayDistrictAnnouncementBanner() does nothing

  FIELDS(m_districtBanner, m_bossBanner, m_berserkBossBanner, m_knockedOut, m_reviveButton, m_floorText,
         m_subHeadingText, KnockedDownCountdownText)
  CALLS(_Revive)
  COMPONENT(StageScreen)

 private:
  void created() override;
  void update() override;
  static Routine<> play(Ref<SceneObject> banner);
  static Routine<> playDistrictBanner(Ref<SceneObject> banner);

  void _Revive() { m_wantsRevival = true; }

  Switch m_isKnockedOut;
  bool m_wantsRevival = false;
  RoutineHandle m_district, m_boss;
};

std::string nameOfPlace(int floor);  // the name of the district's city, or of the hunt

// The monster family that is stronger in a district, and the text that says so. Both are empty if none is.
struct FamilyBonus {
  std::string_view family;
  std::string text;
};
FamilyBonus familyBonusOf(int floor);

bool isCurtainShown();  // whether a DistrictTransitionEffect covers the screen, or a part of it

// Whether a curtain covers the screen, or a banner is shown, such as that for a new district. Banners
// about bosses and kills do not count.
bool isCurtainOrBannerShown();
}  // namespace PlayerView
