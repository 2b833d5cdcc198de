// The command "meanwhile watch" makes the script fail if, for example, the fight stands still for too long.
#include <cmath>
#include <stdexcept>

#include "data/enums/growing.h"
#include "data/enums/resource_type.h"
#include "devtools/expectation.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;
using data::PotionType, data::ResourceType;

namespace {
bool isValidAmount(double amount) { return std::isfinite(amount) && amount >= 0; }

bool isWalletValid() {
  const Wallet& wallet = player().wallet;
  const auto owns = [&](auto& kind) {
    return isValidAmount(wallet.getResourceAmount(ResourceType(kind.second)));
  };
  const auto holds = [&](auto& kind) { return wallet.getPotionAmount(PotionType(kind.second)) >= 0; };
  return std::ranges::all_of(namesOf(ResourceType{}), owns) &&
         std::ranges::all_of(namesOf(PotionType{}), holds);
}

bool hasEachLivingCharacterHealth() {
  return std::ranges::all_of(allCharacters(), [](auto& one) {
    return !one || one->IsDead || one->IsPet || (one->CurrentHp > 0 && std::isfinite(one->CurrentHp));
  });
}

// Returns false if the active monster is hidden, or if another living monster of the squad is visible
// although no boss fight is on.
bool areRightMonstersVisible() {
  const auto monster = activeMonster();
  if (!monster || monster->IsDead || !isFighting()) return true;
  if (!monster->PhysicsBody->object().active() || !monster->PhysicsBody->isSolid()) return false;
  const auto isOut = [&](auto& one) {
    return one && one != monster && !one->IsDead && one->PhysicsBody->object().active();
  };
  return isBossFight() || std::ranges::none_of(player().squad.CharacterInstances, isOut);
}

// Returns false only if, in a fight, the active monster is more than 1 metre away from walkable ground.
bool isMonsterOnWalkableGround() {
  const auto monster = activeMonster();
  if (!monster || monster->IsDead || !isFighting()) return true;
  const auto& body = *monster->PhysicsBody;
  return !body.object().active() || navigationOf(body.scene()).nearest(monster->position(), 1);
}

// Detects that the fight is stuck: the monster does not move, and nobody's health changes.
class Stillness {
 public:
  bool checkForProgress() {
    const auto monster = activeMonster();
    const bool isInMenu = PlayerView::Binder::System<PlayerView::MenuSystem>->IsInMenu();
    if (!monster || !isFighting() || isInMenu) return true;
    double left = 0;
    for (auto& one : allCharacters()) left += one ? one->CurrentHp : 0;
    if (left == m_life && distance(monster->position(), m_place) < 0.5f) return false;
    m_life = left;
    m_place = monster->position();
    return true;
  }

 private:
  Vector3 m_place;    // the monster's position when something last happened in the fight
  double m_life = 0;  // sum of all characters' health when something last happened in the fight
};

Routine<> failWhenRuleIsBroken(Ref<Script> script, ScriptLine) {
  Expectation rules[] = {{"the player has less than nothing of a currency", isWalletValid, 0.5},
                         {"a living character has no health", hasEachLivingCharacterHealth, 5},
                         {"the wrong monsters of the squad are visible", areRightMonstersVisible, 5},
                         {"the monster stands beside the street", isMonsterOnWalkableGround, 20},
                         {"nobody moves or loses health",
                          [still = Stillness()]() mutable { return still.checkForProgress(); }, 30}};
  for (;; co_await frameEnd()) {
    const double now = script->clock().time;
    const bool isPlaying = GameLogic::Binder::GameState.Player && activeRoom();
    for (auto& rule : rules) {
      if (!isPlaying) rule.since.reset();
      if (isPlaying && rule.isMissingTooLong(now))
        throw std::runtime_error(std::string(rule.what) + " for too long");
    }
  }
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"watch", "", "fails as soon as something lasts that must not happen in the game: meanwhile watch",
      failWhenRuleIsBroken}});
}  // namespace
}  // namespace DebugView
