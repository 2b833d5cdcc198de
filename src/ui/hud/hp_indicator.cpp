#include "ui/hud/hp_indicator.h"

#include <algorithm>

#include "data/config/ui.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/room/room_view.h"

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

// Returns false if the character's eyes are above the area for health bars: then no health bar fits above the
// head.
static bool hasSpaceAbove(const CharacterView& view, const SceneObject& bar) {
  constexpr float brow = 0.8f;  // height of the eyes, as a share of the character's height
  const Rect city = rectInViewport(*bar.parent());
  const Vector3 place = lerp(view.object().position(), view.top(), brow);
  return Binder::RoomView->RoomCamera->MainCamera->toViewport(place).y < city.y + city.height;
}

// Updates what the health bar shows, and moves it with its character.
void HpIndicator::lateUpdate() {
  if (!m_targetCharacterView) return;
  if (GetNormalisedHP() != m_shown) refresh(false);
  // A place for a health bar on a character's body: 0 is the feet, 1 the head.
  constexpr float belly = 0.2f;
  const CharacterView& view = *m_targetCharacterView;
  const Vector3 place =
      hasSpaceAbove(view, object()) ? view.placeOfBar() : lerp(view.object().position(), view.top(), belly);
  object().rect->alpha = moveToWorldPoint(object(), place) && view.IsVisible ? 1 : 0;
}
}  // namespace PlayerView
