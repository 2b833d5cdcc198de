#include "ui/hud/monster_buttons.h"

#include <algorithm>

#include "data/config/app.h"
#include "engine/content/resources.h"
#include "engine/motion/tween.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/game_state.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"
#include "ui/widgets/input_target.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterButtons)

void MonsterButtons::enabled() {
  on(GameLogic::combatEvents().PlayerActiveCharacterSwitched, &MonsterButtons::onActiveCharacterSwitched);
  on(GameLogic::collectionEvents().SquadChanged, &MonsterButtons::refresh);
}

void MonsterButtons::update() {
  if (!GameLogic::activeRoom()) return;
  const bool pauses = GameLogic::activeRun()->CurrentGameplayState == GameLogic::GameplayState::WAITING ||
                      GameLogic::gameplayHolds().transition.on();
  for (auto& button : m_monsterButtons) {
    if (pauses && button->Character && button->Character->SwitchTimer() > 0)
      button->Character->SwitchableAt += clock().delta;
    button->Refresh();
  }
}

std::string idOfMonsterButton(GameLogic::Fighter monster) {
  const auto& members = GameLogic::player().squad.CharacterInstances;
  const auto found = std::ranges::find(members, monster);
  if (!monster || found == members.end()) return "";
  return "MonsterSwapTarget" + std::to_string(found - members.begin() + 1);
}

void MonsterButtons::refresh() {
  for (auto& button : m_monsterButtons) button->object().destroyNow();
  m_monsterButtons.clear();
  m_clicks.clear();
  auto& members = GameLogic::player().squad.CharacterInstances;
  for (size_t i = 0; i < std::min(members.size(), data::squadSize); ++i) {
    if (!members[i]) continue;
    SceneObject* made = resources().instantiate("Prefabs/UI/Hud/MonsterHudButton", object());
    made->name = idOfMonsterButton(members[i]);
    auto& button = *made->findHere<MonsterHudButton>();
    button.Initialise(members[i]);
    button.m_button->object().add<TutorialInputTarget>().Rename(made->name);
    m_clicks.push_back(button.m_button->onClick.connect([this, i] { switchTo(i); }));
    m_monsterButtons.push_back(button);
  }
  arrangeMonsterButtons();
}

void MonsterButtons::arrangeMonsterButtons() {
  const auto active = std::ranges::find_if(
      m_monsterButtons, [](auto& button) { return button->Character->IsPrimaryPlayerCharacter(); });
  if (active == m_monsterButtons.end()) return;
  std::vector<Ref<MonsterHudButton>> order(active + 1, m_monsterButtons.end());
  order.insert(order.end(), m_monsterButtons.begin(), active + 1);
  for (size_t i = 0; i < order.size(); ++i) order[i]->object().setSiblingIndex(i);
}

void MonsterButtons::slideOutAndIn() {
  constexpr double duration = 0.1;
  for (auto& button : m_monsterButtons) {
    Sequence()
        .then(slideToOffset(button->object(), {-130, 0}, duration, Easing::Function::LINEAR))
        .then(slideToOffset(button->object(), {}, duration / 2, Easing::Function::LINEAR))
        .start(button->object());
  }
}

void MonsterButtons::switchTo(size_t index) {
  if (index >= m_monsterButtons.size()) return;
  const MonsterHudButton& button = *m_monsterButtons[index];
  const bool isFighting = button.Character && button.Character->IsPrimaryPlayerCharacter();
  const auto fighter = GameLogic::activeMonster();
  if (button.Enabled && !isFighting && fighter && !fighter->IsDead && !GameLogic::IsSwapping())
    GameLogic::execute(GameLogic::CmdSwitchActiveCharacter(index));
}

static void swapPlaces(SceneObject& last, SceneObject& other) {
  const size_t place = other.siblingIndex();
  other.setSiblingIndex(last.siblingIndex());
  last.setSiblingIndex(place);
}

void MonsterButtons::onActiveCharacterSwitched(GameLogic::Fighter) {
  const auto hasLeft = [](auto& button) { return !button->Character; };
  if (std::ranges::any_of(m_monsterButtons, hasLeft)) return refresh();
  // Only the buttons of the new and the old monster change places: the player knows where to find the third.
  const auto place = [](auto& button) { return button->object().siblingIndex(); };
  const auto comes = std::ranges::find_if(
      m_monsterButtons, [](auto& button) { return button->Character->IsPrimaryPlayerCharacter(); });
  if (comes != m_monsterButtons.end())
    swapPlaces((*std::ranges::max_element(m_monsterButtons, {}, place))->object(), (*comes)->object());
  slideOutAndIn();
}
}  // namespace PlayerView
