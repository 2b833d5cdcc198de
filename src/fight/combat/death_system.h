#pragma once
#include <deque>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_state.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
struct SkillExecutionStats;

struct Death {
  Fighter killer = {};
  bool critted = false;
  bool instant = false;  // the character is removed at once, without a death animation
  data::SkillType fromSkill{};
  data::DamageType damageType{};
  Ref<Skill> skill = {};
};

// Kills characters, and later removes their bodies. The squad's monsters stay, because they can be revived.
class DeathSystem : public Component {
 public:
  void killCharacter(CharacterInstance&, const Death& = {});
  void killAllNonPersistentCharacters(bool includeSupportCharacters, bool instantDestruction);
  bool allQueuedCharactersDestroyed() const { return m_bodies.empty(); }

  // Raises CharacterKilled later, so that many kills at once do not halt the game. Only tests use this yet.
  void CharacterKilled_Queued(const Kill& kill) { m_queuedKills.push_back(kill); }
  bool ProcessingQueuedEvents() const { return !m_queuedKills.empty(); }

 private:
  void enabled() override;
  void fixedStep() override;
  void update() override;
  void killExpiredHelpers();
  void onDealtDamage(const DealtDamage&);
  void killDefenderAfterItsBlast(const SkillExecutionStats&);
  void killDefendersAtPhaseChange(GameplayState from, GameplayState to);

  struct Body {
    Fighter character;
    float secondsBeforeShrinking = 0, secondsOfShrinking = 0;
  };
  std::vector<Body> m_bodies;
  std::deque<Kill> m_queuedKills;
};
}  // namespace GameLogic
