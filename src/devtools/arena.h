#pragma once
#include <map>
#include <string>

#include "core/root/context.h"
#include "devtools/moves.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"

namespace DevTools {
// A street on which a character shows a skill, while all others stand still.
class Arena : public App::Context {
 public:
  struct Trial {
    std::string who = "dino";
    int slot = 0;
    bool wholeTree = false, boss = false;  // with the whole skill tree; against a boss
    double life = 0;  // health of each character, in multiples of the caster's skill damage; 0: normal
    int tier = 1;     // tier of the monster's evolution, from 1
    Move move{};      // a movement to show in place of the skill; `none`: the skill is shown
  };
  // What has happened in a trial.
  struct Result {
    // Damage of the skill and of normal attacks, in multiples of the caster's skill damage.
    double bySkill = 0, byBlows = 0;
    double held = 0;                  // fighting time that enemies lost through effects, in seconds, added up
    double healed = 0;                // healing that the character received, as a share of its full health
    double seconds = 0;               // from the start of the skill to its last hit; 0: no hit yet
    std::map<std::string, int> hits;  // how often the skill has hit, by the id of the character that was hit
  };

  void startChosenTrial(const Trial& trial) {
    m_isChosen = true;
    startTrial(trial);
  }
  const Result& result() const { return m_result; }

  FIELDS()
  COMPONENT(Arena)

 protected:
  void created() override;
  void update() override;
  void clear();
  GameLogic::CharacterInstance& createSquadWithOnly(const std::string& id);

 private:
  Routine<> MapBindings(bool) override { co_return; }
  void destroyed() override;
  void enabled() override;
  Trial next() const;
  void startTrial(const Trial&);
  void fight();
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onHealed(GameLogic::Fighter, double amount, bool silent, double gained);
  GameLogic::CharacterInstance& add(std::string_view kind, Vector3 at, Vector3 facing);

  Trial m_trial;
  Result m_result;
  GameLogic::Fighter m_caster;
  double m_began = 0, m_skillDamage = 1;
  bool m_isChosen = false;
};
}  // namespace DevTools
