#include "devtools/moves.h"

#include "engine/loop/script.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "fight/events/flow_events.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace DebugView {
using namespace GameLogic;

namespace {
constexpr Vector3 toCamera{0, 0, 1};
constexpr float stroll = 1.6f;  // speed of `Move::walk`, in metres per second

void startMove(Move move, CharacterInstance& who) {
  using PlayerView::AnimationTriggerEvent;
  const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(who);
  const auto enemy = getClosestEnemyCharacter(who);
  switch (move) {
    case Move::turn: CmdSetCharacterVelocityAndFacing(who, {}, -who.Facing); break;
    case Move::attack:
      if (!enemy) break;
      // Put the enemy within reach.
      enemy->PhysicsBody->object().setPosition(who.position() + toCamera * who.Radius());
      CmdSetCharacterTarget(who, enemy);
      startAttack(who, *enemy);
      break;
    case Move::hurt:
      CmdDealDamageToCharacter(enemy, who,
                               {.amount = who.MaxLife() * 0.2, .damageType = data::DamageType::Melee});
      break;
    case Move::death: CmdKillCharacter(who, {.killer = enemy}); break;
    case Move::arrival: flowEvents().MonsterTransitionInStarted(who); break;
    case Move::cheer: view->Animation->Send(AnimationTriggerEvent::HERO_CHEER); break;
    default: break;
  }
}
}  // namespace

void continueMove(Move move, CharacterInstance& who, double sinceStart, double frameLength) {
  const bool walks = move == Move::walk, runs = move == Move::run;
  if (walks || runs)
    CmdSetCharacterVelocityAndFacing(who, toCamera * (walks ? stroll : who.MovementSpeed()), toCamera);
  if (sinceStart < frameLength) startMove(move, who);
}
}  // namespace DebugView
