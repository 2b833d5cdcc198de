#include "ui/hud/hp_indicator.h"

#include <algorithm>

#include "data/characters/enemies.h"
#include "data/config/ui.h"
#include "engine/screens/rect.h"
#include "logic/characters/character.h"
#include "logic/commands/switch_character.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/game_state.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
DEFINE_COMPONENT(HpIndicator)

void HpIndicator::initialize(GameLogic::Fighter character, bool floats) {
  m_characterAttached = character;
  m_targetCharacterView = floats ? Binder::RoomView->getCharacterViewForCharacter(character) : nullptr;
  const auto choose = [&](Ref<SceneObject> root, Ref<Image> bar, bool chosen) {
    if (root) root->setActive(chosen);
    if (chosen) m_activeProgressBar = bar;
  };
  const bool isPlayer = character->IsPlayerCharacter, isBoss = !isPlayer && character->IsBoss;
  choose(PlayerBarRoot, PlayerHpSlider, isPlayer);
  choose(EnemyBarRoot, EnemyHpSlider, !isPlayer && !isBoss);
  choose(BossBarRoot, BossHpSlider, isBoss);
  refresh(true);
  lateUpdate();  // or it would be seen once where it was last
}

void HpIndicator::cleanUpForReuse() {
  m_moving.kill();
  m_characterAttached = {};
  m_targetCharacterView = {};
}

float HpIndicator::GetNormalisedHP() const {
  return m_characterAttached ? std::clamp(m_characterAttached->CurrentHpNormalized(), 0.f, 1.f) : 1;
}

void HpIndicator::refresh(bool instant) {
  using namespace App::ConfigUi;
  if (!m_activeProgressBar) return;
  const float target = m_shown = GetNormalisedHP();
  m_moving.kill();
  if (instant) {
    m_activeProgressBar->fill = target;
    return;
  }
  const float seconds = target < m_activeProgressBar->fill ? HP_LOSS_INDICATOR_ANIMATION_SPEED
                                                           : HP_GAIN_INDICATOR_ANIMATION_SPEED;
  m_moving =
      Sequence()
          .then(moveOf(*m_activeProgressBar, &Image::fill, target, seconds, Easing::Function::OUT_CUBIC))
          .start(object(), RunsOn::GameTime);
}

// The monster's bar lies where banners tell of many who fell at one blow.
static float coveredByBanner(SceneObject& bar) {
  if (!Binder::DungeonHud) return 0;
  SceneObject& banner = Binder::DungeonHud->Floater->object();
  if (banner.rect->alpha == 0) return 0;
  const Rect a = viewportOf(bar), b = viewportOf(banner);
  const bool meet =
      a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
  return meet ? banner.rect->alpha : 0;
}

// Above an open panel a large monster's head may leave the city. At its upper edge the bar would lie across
// the eyes.
static bool hasRoomOver(const CharacterView& view, const SceneObject& bar) {
  constexpr float brow = 0.85f;  // share of the height
  const Rect city = viewportOf(*bar.parent());
  const Vector3 place = lerp(view.object().position(), view.top(), brow);
  return Binder::RoomView->RoomCamera->MainCamera->toViewport(place).y < city.y + city.height;
}

// Before a boss stands the whole squad. Its bars lie on the monsters' own backs, lest they cover him, and
// only those of whoever is hurt, as long as he fights. In the street the monster's bar is seen only when its
// health is low: the portrait shows the same. No bar waits there for two that change places, nor before a
// fallen boss who is still in sight.
void HpIndicator::lateUpdate() {
  if (!m_targetCharacterView) return;
  if (GetNormalisedHP() != m_shown) refresh(false);
  constexpr float back = 0.3f, belly = 0.2f, small = 0.7f;  // shares of the monster's height, and of the bar
  constexpr float large = 1.6f;                             // share of the bar
  constexpr float low = 0.6f;                               // share of the health
  const auto room = GameLogic::activeRoom();
  const bool isPlayer = m_characterAttached->IsPlayerCharacter,
             onBack = isPlayer && room && room->MainBossSummoned;
  const CharacterView& view = *m_targetCharacterView;
  const float height = onBack ? back : hasRoomOver(view, object()) ? 1 : belly;
  const Vector3 place = lerp(view.object().position(), view.top(), height);
  const bool showsFallen = Binder::RoomView->RoomCamera->VirtualCameraController->isDeathCameraActive();
  const bool tells = onBack
                         ? GetNormalisedHP() < 1 && !room->CompletionTriggered
                         : !(isPlayer && (GetNormalisedHP() > low || GameLogic::IsSwapping() || showsFallen));
  const bool isSeen = moveToWorldPoint(object(), place) && view.IsVisible && tells;
  object().rect->alpha = isSeen ? 1 - coveredByBanner(*m_activeProgressBar->object().parent()) : 0;
  const auto* defender = m_characterAttached->Character->EnemyData;
  const bool isMachine = defender && !m_characterAttached->IsBoss && defender->m_evoSize > 1;
  const float scale = onBack ? small : isMachine ? large : 1;  // the fight against a machine is a long one
  object().setLocalScale({scale, scale, 1});
}
}  // namespace PlayerView
