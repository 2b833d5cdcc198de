#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "player/profile/boss_hunt_event_utils.h"

// Texts and components that describe a hunt, also for players who have not joined it.
namespace PlayerView {
// Returns the hunt's story: a short text that introduces the hunt.
std::string storyOf(const online::BossHuntEventModel&);
std::string bossPointsWithIcon(double points);
// Returns the colour of a milestone's card: purple if the milestone brings epic buff cards, else white.
Colour milestoneCardColour(int epicBuffs);

// Shows an icon and a text for each special rule of the hunt, in the children of `lines`.
void showRules(SceneObject& lines, const online::BossHuntEventModel&);

// Shows the family of monsters that gets bonuses in the hunt, and these bonuses for attack, skills and
// health.
class HuntFamily : public Component {
 public:
  Ref<Image> Icon;
  Ref<SmartText> Name, Attack, Skill, Health;
  FIELDS(Icon, Name, Attack, Skill, Health)
  void showBonuses(const online::BossHuntEventModel&);
  COMPONENT(HuntFamily)
};

// Shows which monster players can win in the next hunt, and when that hunt starts.
class NextHunt : public Component {
 public:
  Ref<SceneObject> m_nextEventGroup, m_noEventGroup;
  Ref<SmartText> m_nextEventTimerText, m_nextEventMonsterLogoRes;
  Ref<Image> m_nextEventMonsterIcon;
  Ref<HuntFamily> Family;
  // Whether to show the monster's whole body, as a shadow on a curtain, instead of its portrait.
  bool isBehindCurtain = false;
  FIELDS(m_nextEventGroup, m_noEventGroup, m_nextEventTimerText, m_nextEventMonsterLogoRes,
         m_nextEventMonsterIcon, Family, isBehindCurtain)

 protected:
  void update() override;

 private:
  void created() override;
  void enabled() override;
  void show(const online::BossHuntEventModel&);
  int m_event = 0;  // id of the shown hunt; 0 if there is none
  COMPONENT(NextHunt)
};

// The page that is shown while there is no hunt. When one starts, the page is replaced by the invitation to
// join.
class EventsNoCurrentAvailable : public NextHunt {
 private:
  void update() override;
  COMPONENT(EventsNoCurrentAvailable)
};
}  // namespace PlayerView
