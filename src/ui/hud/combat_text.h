#pragma once
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/motion/tween.h"
#include "engine/screens/smart_text.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"

namespace PlayerView {
// A number or word that pops up in the fight, rises and fades away.
class CombatTextIngame : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  static constexpr float normalFontSize = 50;  // the font size of a text that is not scaled
  struct Look {
    std::string text;
    Colour colour;
    float fontSize = normalFontSize;
    float stay = 0.05f;    // seconds between the text's pop-up and its fading
    float fadeOut = 0.2f;  // seconds in which the text fades and rises
    float moveSpeed = 4;   // how fast the text rises, in metres of the 3D world per second
  };
  Ref<SmartText> MainText;
  void show(Vector3 worldPos, const Look&);
  bool Running() const { return m_running.running(); }

  FIELDS(MainText)
  COMPONENT(CombatTextIngame)

 private:
  void lateUpdate() override;
  Vector3 m_worldPos;
  Tween m_running;
};

// Shows numbers and words over the characters in the fight, such as damage and healing.
class CombatTextSystem : public Component {
 public:
  FIELDS()
  void ShowDamageCombatText(const GameLogic::DealtDamage&);
  // Shows how much a character is healed. If several heals come at once, their numbers appear one after the
  // other.
  void QueueHealingCombatText(double healAmount, GameLogic::Fighter);
  // Shows a short message at a point of the 3D world, which rises and fades.
  void ShowInfoCombatText(Vector3 worldPos, const std::string& text);
  void OnGameplayEnded();  // removes all texts, also those that still wait

 private:
  static constexpr float TimeBetweenHealTexts = 0.5f;
  using Character = GameLogic::Fighter;
  void enabled() override;
  void update() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onHpGained(Character, double amount, bool silent);
  void onRunEnded(Ref<GameLogic::ActiveDungeon>) { OnGameplayEnded(); }

  void show(Vector3 worldPos, const CombatTextIngame::Look&);
  void showHealing(double amount, const GameLogic::CharacterInstance&);

  struct Queued {
    double amount;
    Character character;
    float untilShown;  // seconds until the number is shown
  };
  std::vector<Ref<CombatTextIngame>> m_activeIngameCombatTexts;
  std::vector<Queued> m_queued;
  float m_timeSinceLastHealText = 0;
  COMPONENT(CombatTextSystem)
};
}  // namespace PlayerView
