#pragma once
#include <string>

#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"

namespace PlayerView {
// What a run announces in large letters: a district, a boss, a monster that has fallen.
class StageScreen : public Component {
 public:
  struct Banner {
    Ref<SceneObject> root;
    Ref<Text> title, subtitle;
  };
  Ref<SceneObject> m_districtBanner, m_bossBanner, m_berserkBossBanner, m_knockedOut;
  Ref<Text> m_floorText, m_subHeadingText, KnockedDownCountdownText;

  void announceDistrict(int floor);
  void announce(const std::string& title, const std::string& below,
                std::string_view family = {});            // in whose colours; none: as it is drawn
  void announceBoss(const std::string& id, bool inRage);  // a squad that rages sees another banner
  void skipBoss();                                        // his banner goes: it lies over the skills
  [[nodiscard]] Token showKnockedOut() { return m_isKnockedOut.hold(); }  // as long as the monster lies there
  void countDown(int seconds);
  bool isAnnouncing() const { return m_district.running(); }
  Switch noDistricts;  // held while a lesson has something else to say

  FIELDS(m_districtBanner, m_bossBanner, m_berserkBossBanner, m_knockedOut, m_floorText, m_subHeadingText,
         KnockedDownCountdownText)
  COMPONENT(StageScreen)

 private:
  void created() override;
  void update() override;
  static Routine<> play(Ref<SceneObject> banner);
  static Routine<> playDistrict(Ref<SceneObject> banner);

  Switch m_isKnockedOut;
  RoutineHandle m_district, m_boss;
};

// Whether a transition or a large banner hides the street.
bool isStreetCovered();
}  // namespace PlayerView
