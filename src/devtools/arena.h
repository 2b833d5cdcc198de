#pragma once
#include <map>
#include <string>

#include "core/root/context.h"
#include "devtools/moves.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"

namespace DebugView {
// A street on which one character shows a skill or a movement. All others stand still, so that skills can be
// compared.
//
// The arena goes through all skills of all monsters, until a script chooses what to show. `--show` creates a
// new arena when a content file changes, which goes on with the same. `arena dino 0` shows the dinosaur's
// first skill, and `arena dino 2 whole boss` its third one with the whole skill tree, against a boss.
// `arena medic_s2_01 0` shows a defender's first skill. `film dino run` saves ten pictures of the running
// dinosaur.
class Arena : public App::Context {
 public:
  struct Trial {
    std::string who = "dino";
    int slot = 0;
    bool wholeTree = false, boss = false;
    // How much damage each character can take, as a multiple of the skill damage of `who`. `who` then also
    // attacks between its skills. 0: normal health, and no such attacks.
    double life = 0;
    int tier = 1;  // tier of the monster's evolution, from 1
    Move move{};   // a movement to show in place of the skill; `none`: the skill is shown
  };
  // What has happened in a trial. Damage is in multiples of the character's skill damage.
  struct Result {
    double bySkill = 0, byBlows = 0;
    // Seconds in which enemies could not fight, added up. Slowed or silenced enemies count in part.
    double held = 0;
    // Healing of the character since the trial began, in multiples of its full health. Healing beyond full
    // health counts, too.
    double healed = 0;
    double seconds = 0;               // from the start of the skill to its last hit; 0: no hit yet
    std::map<std::string, int> hits;  // how often the skill has hit, by the id of the character that was hit
  };

  void startChosenTrial(const Trial&);
  const Result& result() const { return m_result; }

  FIELDS()
  COMPONENT(Arena)

 protected:
  void created() override;
  void update() override;
  void clear();
  GameLogic::CharacterInstance& createPlayerWithOnly(const std::string& monsterId);

 private:
  Routine<> MapBindings(bool) override { co_return; }
  void destroyed() override;
  void enabled() override;
  Trial next() const;
  void startTrial(const Trial&);
  void attackNearestEnemy();
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onHealed(GameLogic::Fighter, double amount, bool silent);
  GameLogic::CharacterInstance& add(std::string_view kind, Vector3 at, Vector3 facing);

  Trial m_trial;
  Result m_result;
  GameLogic::Fighter m_caster;
  double m_began = 0, m_skillDamage = 1;
  bool m_isChosen = false;
};
}  // namespace DebugView
