#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "logic/player/hunts.h"

// What screens tell of a hunt, also before the player is in it.
namespace PlayerView {
std::string storyOf(const online::BossHuntEvent&);  // what the guest has done to the city
std::string timeUntil(const std::optional<online::ServerAuthoritativeTimer>&);
std::string bossPoints(double);
Colour colourOfCard(int epicBuffs);  // that a milestone brings

// A picture and a few words for each rule that holds in it.
void showRules(SceneObject& lines, const online::BossHuntEvent&);

// Which family is strong in it, and by how much.
class HuntFamily : public Component {
 public:
  Ref<Image> Icon;
  Ref<Text> Name, Attack, Skill, Health;
  FIELDS(Icon, Name, Attack, Skill, Health)
  void show(const online::BossHuntEvent&);
  COMPONENT(HuntFamily)
};

// The guest who comes next, and when.
class NextHunt : public Component {
 public:
  Ref<SceneObject> m_nextEventGroup, m_noEventGroup;
  Ref<Text> m_nextEventTimerText, m_nextEventMonsterLogoRes;
  Ref<Image> m_nextEventMonsterIcon;
  Ref<HuntFamily> Family;
  bool isBehindCurtain = false;  // one sees his shadow
  FIELDS(m_nextEventGroup, m_noEventGroup, m_nextEventTimerText, m_nextEventMonsterLogoRes,
         m_nextEventMonsterIcon, Family, isBehindCurtain)

 protected:
  void update() override;

 private:
  void created() override;
  void enabled() override;
  void show(const online::BossHuntEvent&);
  int m_event = 0;  // that is shown
  COMPONENT(NextHunt)
};

// The same where no hunt is on. When he comes, the player is asked in.
class EventsNoCurrentAvailable : public NextHunt {
 private:
  void update() override;
  COMPONENT(EventsNoCurrentAvailable)
};

// He looks over the edge of the hunt's tab until he is visited.
class HuntGuest : public Component {
 public:
  FIELDS()

 private:
  void enabled() override;
  COMPONENT(HuntGuest)
};
}  // namespace PlayerView
