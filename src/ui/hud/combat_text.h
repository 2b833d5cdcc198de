#pragma once
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/motion/tween.h"
#include "engine/screens/text.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"

namespace PlayerView {
// A number that pops up in the fight, rises and fades.
class CombatTextIngame : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  struct Look {
    std::string text;
    Colour colour;
    float size = 1;                                     // of the text's own
    float stay = 0.05f, fadeOut = 0.2f, moveSpeed = 4;  // seconds, and units a second
    bool yields = true;                                 // to what is as large and stands there already
  };
  Ref<Text> MainText;
  void show(Vector3 worldPos, const Look&);
  bool Running() const { return m_running.running(); }
  bool covers(const CombatTextIngame&) const;
  bool makesRoomFor(const CombatTextIngame&) const;

  FIELDS(MainText)
  COMPONENT(CombatTextIngame)

 private:
  void lateUpdate() override;
  Vector3 m_worldPos;
  Vector2 m_size;  // on the screen
  Look m_look;
  Tween m_running;
};

// Tells how much each blow took and each healing gave.
class CombatTextSystem {
 public:
  explicit CombatTextSystem(SceneObject& root) : m_root(root) {}

  void ShowDamageCombatText(const GameLogic::DealtDamage&);
  void showWordCombatText(const GameLogic::CharacterInstance&, const std::string&);  // in place of a number
  // They come one after the other.
  void QueueHealingCombatText(double healAmount, GameLogic::Fighter);
  void ShowInfoCombatText(Vector3 worldPos, const std::string& text);  // a few words
  void Update(float seconds);
  void OnGameplayEnded();

 private:
  static constexpr float TimeBetweenHealTexts = 0.5f, TimeBetweenWords = 0.5f;
  void show(Vector3 worldPos, const CombatTextIngame::Look&);

  void showHealing(double amount, const GameLogic::CharacterInstance&);

  struct Queued {
    double amount;
    GameLogic::Fighter character;
    float remaining;  // seconds until it is shown
  };
  SceneObject& m_root;
  std::vector<Ref<CombatTextIngame>> m_activeIngameCombatTexts;
  std::vector<Queued> m_queued;
  float m_timeSinceLastHealText = 0, m_timeToNextWord = 0;
  float m_timeSinceSkill = 1;  // that the player has read the number of
};
}  // namespace PlayerView
