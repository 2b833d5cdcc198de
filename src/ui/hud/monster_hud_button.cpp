#include "ui/hud/monster_hud_button.h"

#include "data/localisation/localisation.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/text.h"
#include "engine/scene/rect_transform.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/game_state.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterHudButton)

namespace {
// Up to this share of its health, the portrait of the monster that fights calls for help.
constexpr float callsForHelp = 0.4f;

// Whether the player can switch monsters now. While the monster uses a skill, he can do so only in a boss
// fight.
bool canSwitchMonsters() {
  const auto run = GameLogic::activeRun();
  const auto fighter = GameLogic::activeMonster();
  return run && run->ActiveRoom && run->CurrentGameplayState != GameLogic::GameplayState::WAITING &&
         !GameLogic::IsSwapping() && fighter && (!fighter->IsExecutingSkill || GameLogic::isBossFight());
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
  const bool fights = Character->IsPrimaryPlayerCharacter(), isDead = Character->IsDead;
  const float rests = isDead ? 0 : Character->SwitchTimer();
  setSize(fights ? m_enabledStateSize : m_disabledStateSize);
  m_healthIndicator->refresh(true);
  m_cooldownOverlay->object().setActive(rests > 0);
  m_cooldownOverlay->fill = rests / float(Character->SwitchDuration);
  m_cooldownText->object().setActive(rests > 0);
  m_cooldownText->text =
      rests > 0 ? StringUtils::Format(data::localisation().culture(), "{0:0.0}s", rests) : "";
  Enabled = !isDead && rests <= 0 && (fights || canSwitchMonsters());
  m_icon->grey = Enabled ? 0 : 1;
  object().findHere<Image>()->colour = Colour::named(fights ? "gold" : "steel");

  playState(isDead                                                       ? "Dead"
            : m_currentState == "Dead"                                   ? "AliveAgain"
            : fights && Character->CurrentHpNormalized() <= callsForHelp ? "LowHP"
                                                                         : "Idle");
}

void MonsterHudButton::playState(std::string_view state) {
  if (std::exchange(m_currentState, state) == state) return;
  if (state != "Idle" || !object().findHere<Animator>()->state().name.starts_with("Alive"))
    object().findHere<Animator>()->play(state);
}

void MonsterHudButton::setSize(float size) {
  RectTransform& rect = *object().rect;
  const Vector2 middle = (rect.offsetMin + rect.offsetMax) / 2, half{size / 2, size / 2};
  if (rect.offsetMax - rect.offsetMin == half * 2) return;
  rect.offsetMin = middle - half;
  rect.offsetMax = middle + half;
}
}  // namespace PlayerView
