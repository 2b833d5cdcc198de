#pragma once
#include <deque>

#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "logic/gameplay/gameplay_state.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
struct SkillUse;

struct Death {
  Fighter killer = {};
  bool critted = false;
  bool instant = false;  // nobody sees it fall
  data::SkillType fromSkill{};
  data::DamageType damageType{};
  Ref<Skill> skill = {};
};

// Decides who dies, lets the bodies lie for a while and takes them away. The player's own monsters stay: they
// are revived.
class DeathSystem : public Component {
 public:
  void killCharacter(CharacterInstance&, const Death& = {});
  void killAllNonPersistentCharacters(bool includeSupportCharacters, bool instantDestruction);
  bool allQueuedCharactersDestroyed() const { return m_bodies.empty(); }

  // Tells of a kill in a later frame, so that a massacre holds up none: in each as many as there is time for.
  // What clears the street waits until all are told.
  void CharacterKilled_Queued(const Kill& kill) { m_queuedKills.push_back(kill); }
  bool ProcessingQueuedEvents() const { return !m_queuedKills.empty(); }

 private:
  void enabled() override;
  void fixedStep() override;
  void update() override;
  void endLifetimes();
  void onDealtDamage(const DealtDamage&);
  void onSkillExecuted(const SkillUse&);
  void onStateChanged(GameplayState from, GameplayState to);

  struct Body {
    Fighter character;
    float lies = 0, fades = 0;  // seconds that are left
  };
  std::vector<Body> m_bodies;
  std::deque<Kill> m_queuedKills;
};
}  // namespace GameLogic
