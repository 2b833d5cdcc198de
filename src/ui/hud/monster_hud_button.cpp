#include "ui/hud/monster_hud_button.h"

#include <cmath>

#include "data/looks/art_resource_system.h"
#include "engine/formats/text.h"
#include "engine/scene/rect_transform.h"
#include "logic/binder.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/monster_instance_data.h"
#include "logic/player/player.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterHudButton)

namespace {
constexpr float SwitchDuration = 0.5f;

bool isWaiting() {
  const auto run = GameLogic::activeRun();
  return !run || run->CurrentGameplayState == GameLogic::GameplayState::WAITING;
}
}  // namespace

void MonsterHudButton::Initialise(GameLogic::Fighter character) {
  Character = character;
  const auto* look = Binder::ArtResources->MonsterPortraits.GetResource(character->MonsterInstanceData->Id());
  if (look) m_icon->sprite = look->Portrait;
  m_healthIndicator->initialize(character, false);
  Refresh();
}

void MonsterHudButton::Refresh() {
  if (!Character) return;
  const bool fights = Character->IsPrimaryPlayerCharacter();
  setSize(fights ? m_enabledStateSize : m_disabledStateSize);
  m_healthIndicator->refresh(true);

  const float rests = Character->IsDead ? 0 : Character->SwitchTimer();
  m_cooldownOverlay->object().setActive(rests > 0);
  m_cooldownOverlay->fill = rests / SwitchDuration;
  m_cooldownText->text = rests > 0 ? formatText("{0}", int(std::ceil(rests))) : "";
  SetEnabledState(!Character->IsDead && rests <= 0 && !isWaiting());
}

void MonsterHudButton::SetEnabledState(bool enabled) {
  Enabled = enabled;
  m_icon->grey = Character->IsDead ? 1 : 0;
  m_backing->colour = Colour::named(Character->IsPrimaryPlayerCharacter() ? "gold" : "steel");
}

void MonsterHudButton::setSize(float size) {
  RectTransform& rect = *object().rect;
  const Vector2 middle = (rect.offsetMin + rect.offsetMax) / 2, half{size / 2, size / 2};
  if (rect.offsetMax - rect.offsetMin == half * 2) return;
  rect.offsetMin = middle - half;
  rect.offsetMax = middle + half;
}
}  // namespace PlayerView
