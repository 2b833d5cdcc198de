#include "ui/hud/hp_indicator.h"

#include <algorithm>

#include "data/characters/enemies.h"
#include "data/config/ui.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/squad/switch_character.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/room/camera_occluder.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
DEFINE_COMPONENT(HpIndicator)

// Returns the colour of a bar that shows this share of a monster's health.
static Colour colourOfHealth(float share) {
  return Colour::named(share < 1 / 3.f ? "red" : share <= 0.5f ? "orange" : "green");
}

void HpIndicator::initialize(GameLogic::Fighter character, bool followsCharacter) {
  m_characterAttached = character;
  m_targetCharacterView =
      followsCharacter ? Binder::RoomView->getCharacterViewForCharacter(character) : nullptr;
  const auto choose = [&](Ref<SceneObject> root, Ref<Image> bar, bool chosen) {
    if (root) root->setActive(chosen);
    if (chosen) m_activeProgressBar = bar;
  };
  const bool isPlayer = character->IsPlayerCharacter, isBoss = !isPlayer && character->IsBoss;
  choose(PlayerBarRoot, PlayerHpSlider, isPlayer);
  choose(EnemyBarRoot, EnemyHpSlider, !isPlayer && !isBoss);
  choose(BossBarRoot, BossHpSlider, isBoss);
  refresh(true);
  m_visible = 0;
  // Place the bar now. Otherwise it would be visible in its old place for one frame.
  lateUpdate();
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
  if (m_activeProgressBar == PlayerHpSlider) m_activeProgressBar->colour = colourOfHealth(target);
  if (instant) {
    m_activeProgressBar->fill = target;
    return;
  }
  const float seconds = target < m_activeProgressBar->fill ? HP_LOSS_INDICATOR_ANIMATION_SPEED
                                                           : HP_GAIN_INDICATOR_ANIMATION_SPEED;
  m_moving = Sequence()
                 .then(tweenPropertyTo(*m_activeProgressBar, &Image::fill, target, seconds,
                                       Easing::Function::OUT_CUBIC))
                 .start(object(), RunsOn::GameTime);
}

// Returns the opacity of the banner about several defeated defenders, or 0 if the banner does not overlap
// this health bar.
static float opacityOfBannerOver(SceneObject& bar) {
  if (!Binder::DungeonHud) return 0;
  SceneObject& banner = Binder::DungeonHud->Floater->object();
  if (banner.rect->alpha == 0) return 0;
  const Rect a = rectInViewport(bar), b = rectInViewport(banner);
  const bool meet =
      a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
  return meet ? banner.rect->alpha : 0;
}

// Returns false if the character's eyes are above the area for health bars: then no health bar fits above the
// head.
static bool hasSpaceAbove(const CharacterView& view, const SceneObject& bar) {
  constexpr float brow = 0.8f;  // height of the eyes, as a share of the character's height
  const Rect city = rectInViewport(*bar.parent());
  const Vector3 place = lerp(view.object().position(), view.top(), brow);
  return Binder::RoomView->RoomCamera->MainCamera->toViewport(place).y < city.y + city.height;
}

// Returns how wide the character looks, in the units of the bar's canvas.
static float widthOnScreen(const GameLogic::CharacterInstance& character, const SceneObject& bar) {
  const Camera& camera = *Binder::RoomView->RoomCamera->MainCamera;
  const Vector3 middle = character.position(), edge = middle + camera.right() * character.Radius();
  const float share = camera.toViewport(edge).x - camera.toViewport(middle).x;
  const auto canvas = bar.findHereOrAbove<Canvas>();
  return 2 * (canvas->fromViewport({share, 0}).x - canvas->fromViewport({0, 0}).x);
}

// Updates what the health bar shows, moves it with its character, and decides whether it is visible.
void HpIndicator::lateUpdate() {
  if (!m_targetCharacterView) return;
  if (GetNormalisedHP() != m_shown) refresh(false);
  // A place for a health bar on a character's body: 0 is the feet, 1 the head.
  constexpr float belly = 0.2f;
  // For machines, such as tanks: the largest factor for the bar's size, and its width as a share of the
  // machine's.
  constexpr float large = 1.6f, shareOfMachine = 0.6f;
  // The usual width of a defender's bar, and the smallest factor for it.
  constexpr float width = 110, least = 0.4f;
  const bool isPlayer = m_characterAttached->IsPlayerCharacter;
  const CharacterView& view = *m_targetCharacterView;
  const Vector3 feet = view.object().position();
  const Vector3 place = hasSpaceAbove(view, object()) ? view.placeOfBar() : lerp(feet, view.top(), belly);
  const bool showsFallen = Binder::RoomView->RoomCamera->VirtualCameraController->isDeathCameraActive();
  const bool tells = !isPlayer || (!GameLogic::IsSwapping() && !showsFallen);
  const bool isSeen = moveToWorldPoint(object(), place) && view.IsVisible && tells;
  const auto* defender = m_characterAttached->IsBoss ? nullptr : m_characterAttached->Character->EnemyData;
  const bool isMachine = defender && defender->isMachine();
  // Fade the bar of a defender that would lie on the player's monster, and of a machine that is invisible
  // because it stands right before the camera.
  constexpr float fadeSeconds = 0.15f;
  const float step = float(clock().unscaledDelta) / fadeSeconds;
  const auto occluder = view.object().findHere<CameraOccluder>();
  const bool fades = wouldLieOnMonster(*m_characterAttached, place) || (occluder && occluder->Alpha == 0);
  m_visible = std::clamp(m_visible + (fades ? -step : step), 0.f, 1.f);
  object().rect->alpha =
      isSeen ? m_visible * (1 - opacityOfBannerOver(*m_activeProgressBar->object().parent())) : 0;
  // Machines have a large bar, because the fight against one takes long. But no bar may be wider than its
  // defender: the camera shows a grown monster from far away, where the bars of a crowd would hide it.
  const float most = isMachine ? large : 1, share = isMachine ? shareOfMachine : 1;
  const float scale =
      defender ? std::clamp(share * widthOnScreen(*m_characterAttached, object()) / width, least, most)
               : most;
  object().setLocalScale({scale, scale, 1});
}
}  // namespace PlayerView
