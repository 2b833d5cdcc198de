#include "view/room/boss_fight_geometry.h"

#include <algorithm>

#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
Vector3 contactWithBoss(GameLogic::Fighter leader, GameLogic::Fighter boss) {
  constexpr float height = 0.6f;  // as a share of the leader's height, where its jaws and fists are
  const auto& views = *Binder::RoomView;
  const auto hits = views.getCharacterViewForCharacter(leader),
             isHit = views.getCharacterViewForCharacter(boss);
  if (!hits || !isHit) return boss->position();
  constexpr float toBoss = 0.7f;  // how far from the middle of the leader to that of the boss
  Vector3 contact = lerp(hits->object().position(), isHit->object().position(), toBoss);
  contact.y += height * (hits->top().y - hits->object().position().y);
  const Vector3 camera = views.RoomCamera->MainCamera->object().position();
  return contact + normalised(camera - contact) * std::max(leader->Radius(), boss->Radius());
}

}  // namespace PlayerView
