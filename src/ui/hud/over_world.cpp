#include "ui/hud/over_world.h"

#include <algorithm>

#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
bool moveToWorldPoint(SceneObject& mark, Vector3 world) {
  const auto canvas = mark.findHereOrAbove<Canvas>();
  if (!canvas || !Binder::RoomView) return false;
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(world);
  if (seen.z <= 0) return false;
  // Keep the mark below the upper edge of its parent, because the HUD has important texts above that edge.
  const Rect area = rectInViewport(*mark.parent());
  const float highest = area.y + area.height;
  mark.setPosition(canvas->fromViewport({seen.x, std::min(seen.y, highest)}));
  return true;
}

bool wouldLieOnMonster(const GameLogic::CharacterInstance& character, Vector3 place) {
  if (character.IsBoss || !character.Character->EnemyData) return false;
  const auto monster = GameLogic::activeMonster();
  const auto view =
      monster && Binder::RoomView ? Binder::RoomView->getCharacterViewForCharacter(monster) : nullptr;
  if (!view || !view->IsVisible) return false;
  // Take the monster for a sphere, and find the point of the line of sight that is nearest to its middle.
  const Vector3 feet = view->object().position(), top = view->top(), middle = lerp(feet, top, 0.5f);
  const Vector3 eye = Binder::RoomView->RoomCamera->MainCamera->object().position(), way = place - eye;
  const float share = dot(middle - eye, way) / dot(way, way);
  const Vector3 nearest = eye + way * share;
  const bool isOnFace = nearest.y > middle.y;
  return (share < 1 || isOnFace) && distance(nearest, middle) < distance(feet, top) / 2;
}
}  // namespace PlayerView
