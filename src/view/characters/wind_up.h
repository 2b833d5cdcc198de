#pragma once
#include <string_view>

namespace data {
enum class SkillAnimationType : int;
}

namespace PlayerView {
class CharacterAnimation;

// Lets a boss wind up for a skill that it charges: it plays the wind-up's own clip until just before the
// blow, and then the rest of the skill's clip. Until then, this controls the speed of the boss's animation.
class WindUp {
 public:
  explicit WindUp(CharacterAnimation& boss) : m_boss(boss) {}
  WindUp(const WindUp&) = delete;

  bool isOn() const { return !m_state.empty(); }
  // Begins to wind up for a skill that the boss will use in so many seconds. After a pause of the fight, call
  // it again: the boss then goes on winding up.
  void begin(data::SkillAnimationType, double seconds);
  void strikeSoon() { m_untilBlow = m_blow; }  // call it when the boss begins to use the skill
  void update();
  void end();

 private:
  void strike();

  CharacterAnimation& m_boss;
  std::string_view m_state;  // the animation graph's state for this wind-up; empty: none
  std::string_view m_skill;  // the state for the skill that follows
  double m_blow = 0;         // when the blow lands in the skill's clip, in seconds since the clip's start
  double m_untilBlow = 0;    // seconds from now until the blow lands in the fight
  double m_lasts = 0;        // seconds from the start of the wind-up until the blow lands
};
}  // namespace PlayerView
