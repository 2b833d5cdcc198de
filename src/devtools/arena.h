#pragma once
#include <map>
#include <string>

#include "core/root/context.h"
#include "devtools/moves.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"

namespace DevTools {
// A street on which somebody shows one skill: a monster against eight soldiers or a boss. Nobody else
// moves, so that skills can be compared. By itself it goes through all of them; scripts choose one:
//   arena dino 0            the first skill of the dinosaur
//   arena dino 2 whole boss  the third with its whole tree, against a boss
//   arena medic_s2_01 0     a defender's, against the dinosaur
//   film dino run           a second of a move, in ten pictures: dino-run-0.png …
class Arena : public App::Context {
 public:
  struct Trial {
    std::string who = "dino";
    int slot = 0;
    bool wholeTree = false, boss = false;
    double life = 0;  // of each defender, in skill damage; 0: his own. The monster then fights on by itself
    int tier = 1;     // of its evolution
    Move move{};      // instead of a skill
  };
  // Damage is counted in the skill damage of the monster.
  struct Result {
    double bySkill = 0, byBlows = 0;
    double held = 0;                  // seconds in which defenders could not fight, or not so well, summed up
    double healed = 0;                // shares of its life
    double seconds = 0;               // until the skill's last blow
    std::map<std::string, int> hits;  // by whom it hit
  };

  void choose(const Trial& trial) {
    m_isChosen = true;
    begin(trial);
  }
  const Result& result() const { return m_result; }

  FIELDS()
  COMPONENT(Arena)

 protected:
  void created() override;
  void update() override;
  void clear();
  GameLogic::CharacterInstance& addMonster(const std::string& id);

 private:
  Routine<> MapBindings(bool) override { co_return; }
  void destroyed() override;
  void enabled() override;
  Trial next() const;
  void begin(const Trial&);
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
