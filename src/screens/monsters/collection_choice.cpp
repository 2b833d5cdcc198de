#include "screens/monsters/collection_choice.h"

#include <algorithm>

#include "core/root/binder.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "screens/monsters/collection.h"
#include "ui/hud/side_menu.h"
#include "ui/openings/monsters.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterCollectionCardViewSwapButton)

void MonsterCollectionCardViewSwapButton::enabled() {
  if (App::Binder::Touch)
    on(App::Binder::Touch->tapped, &MonsterCollectionCardViewSwapButton::closeIfTappedOutside);
}

void MonsterCollectionCardViewSwapButton::open(MonsterCollectionCard& card) {
  m_monster = card.monster();
  m_clickedFrameCount = clock().frame;
  object().setActive(true);
  m_badge->SetBadge(card.look().badge);
  m_swapButtonToggle->setActive(!GameLogic::player().squad.Loadout.contains(m_monster));
  layOutCanvasNow(object());
  const Vector3 way = centreOf(card.object()) - centreOf(*object().parent());
  const float scale = object().parent()->world().scale.x;
  // How far the buttons can move to the left or right inside their parent.
  const float room = (sizeOf(*object().parent()).x - sizeOf(*m_panel).x) / 2;
  object().rect->aside = {std::clamp(way.x / scale, -room, room), way.y / scale};
}

void MonsterCollectionCardViewSwapButton::closeIfTappedOutside(const Gesture& tap) {
  if (clock().frame == m_clickedFrameCount || lessonNeedsMonsterScreens()) return;
  const SceneObject* tapped = objectAt(tap.at);
  if (!tapped || !tapped->isWithin(m_panel.get())) close();
}

void MonsterCollectionCardViewSwapButton::_View() {
  openAbove(menus::MonsterProfile{.monster = GameLogic::player().collection.GetOwnedMonsterById(m_monster)});
  close();
}

void MonsterCollectionCardViewSwapButton::_Swap() {
  object().findHereOrAbove<SlidingMonsterCollectionPanel>()->EnterSwapMode(m_monster);
  close();
}
}  // namespace PlayerView
