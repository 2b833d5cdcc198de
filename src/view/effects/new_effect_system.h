#pragma once
#include <vector>

#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/characters/fighter.h"
#include "view/effects/poolable_particle_system.h"

namespace data {
enum class AudioSourceType : int;
}

namespace PlayerView {
// Places on a character's model at which skills can play effects. No model has such places yet.
class CharacterVfxLocators : public Component {
 public:
  std::vector<Ref<SceneObject>>
      Locators;  // places at which effects can play; a skill chooses one by its index
  FIELDS(Locators)
  COMPONENT(CharacterVfxLocators)
};

// Plays the effects and sounds of skills.
class NewEffectSystem : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;

 private:
  struct ActiveVisualEffect {
    std::string name;
    GameLogic::Fighter source, target;
    Ref<GameLogic::Skill> skill;
    bool isParented = false, endsWithTarget = false, endsWithPhase = false;
    // Seconds until the effect is stopped, not counting pauses of the fight. 0: it ends by itself.
    float secondsLeft = 0;
    Ref<PoolableParticleSystem> effect;
  };

  void enabled() override;
  void lateUpdate() override;
  void startOrEndEffect(const GameLogic::SkillEffect&);
  void trigger(const GameLogic::SkillEffect& playingEffect);
  void onEnded(GameLogic::Fighter source, const std::string& effect, bool atOnce);
  void onStopped(Ref<GameLogic::Skill>);
  void onMaterialChanged(GameLogic::Fighter, const std::string& property, int value);
  void onChargeUp(GameLogic::Fighter boss, float chargeTime, float castTime);
  void onSkillBroken(GameLogic::Fighter boss);
  void updateDizzySound();
  void onSound(GameLogic::Fighter, data::AudioSourceType);
  void onKilled(const GameLogic::Kill&);
  void endEffectsOfSquadExcept(GameLogic::Fighter newLeader);

  std::vector<ActiveVisualEffect> m_playing;
  data::AudioSourceType m_chargeSignal{};  // the signal of the last charge
  GameLogic::Fighter m_dizzy;  // the boss that is stunned because its skill was interrupted, if there is one
};
}  // namespace PlayerView
