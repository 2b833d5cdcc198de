#include "ui/hud/dungeon_hud.h"

#include <algorithm>
#include <stdexcept>

#include "core/pools/game_object_provider.h"
#include "core/root/binder.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/commands/switch_character.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/player/monster_instance_data.h"
#include "logic/player/player.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(DungeonHud)

using data::L;

namespace {
GameLogic::Squad& squad() { return GameLogic::player().squad; }
}  // namespace

void DungeonHud::created() {
  m_combatTextSystem = std::make_unique<CombatTextSystem>(*m_worldMarks);
  m_content->setActive(Text::showsSamples);
}

void DungeonHud::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(GameLogic::gameplayEvents().GameplayStarted, &DungeonHud::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayEnded, &DungeonHud::onGameplayEnded);
  on(combat.CharacterDealtDamage, &DungeonHud::onDealtDamage);
  on(combat.CharacterHpGained, &DungeonHud::onHpGained);
  on(combat.CharacterKilled, &DungeonHud::onKilled);
  on(combat.CharacterPreDestroyed, &DungeonHud::onPreDestroyed);
  on(combat.CharacterTargetUpdated, &DungeonHud::onTargetUpdated);
  on(combat.PlayerActiveCharacterSwitched, &DungeonHud::onActiveCharacterSwitched);
}

void DungeonHud::onGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  m_content->setActive(true);
  RefreshMonsterHudButtons();
  setCharacterHpIndicatorVisibility(squad().ActiveCharacter(), true);
}

void DungeonHud::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  m_combatTextSystem->OnGameplayEnded();
  for (auto& [character, indicator] : m_characterHpIndicators) {
    if (indicator) Binder::HpIndicatorPool->returnObject(*indicator);
  }
  m_characterHpIndicators.clear();
  m_content->setActive(false);
}

void DungeonHud::update() {
  if (!m_content->active() || !GameLogic::activeRun()) return;
  m_combatTextSystem->Update(float(clock().delta));
  for (auto& button : m_monsterButtons) button->Refresh();
  const auto& wallet = GameLogic::player().wallet;
  m_coins->text = data::NumberToString(wallet.getResourceAmount(data::ResourceType::Coin), 0, true);
  showProgress();
}

// The life of the boss while one fights, else how many defenders are left.
void DungeonHud::showProgress() {
  const auto& run = *GameLogic::activeRun();
  for (auto& character : run.ActiveRoom->ActiveCharacters) {
    if (!character || !character->IsBoss || character->IsPlayerCharacter || character->IsDead) continue;
    m_enemyProgress->fill = std::clamp(character->CurrentHpNormalized(), 0.f, 1.f);
    m_enemyCounter->text = L("HUD_BOSS_BATTLE");
    return;
  }
  const int all = run.GetNumberOfEnemiesKilledToProgress(),
            left = run.getRemainingMinionKillsUntilFloorCompletion();
  m_enemyProgress->fill = all > 0 ? float(left) / float(all) : 0;
  m_enemyCounter->text = left > 1    ? L("HUD_UI_ENEMY_COUNTER", left)
                         : left == 1 ? L("HUD_UI_ENEMY_COUNTER_SINGULAR", left)
                                     : L("HUD_UI_ENEMY_COUNTER_COMPLETE");
}

// ---- health and numbers over the city

void DungeonHud::setCharacterHpIndicatorVisibility(Character character, bool visible) {
  const auto known = m_characterHpIndicators.find(character.get());
  const bool hasOne = known != m_characterHpIndicators.end();
  if (visible && character && !character->IsPet) {
    if (hasOne) return;
    auto& indicator = Binder::HpIndicatorPool->getObject();
    indicator.object().setParent(*m_worldMarks, SceneObject::Keep::Local);
    indicator.object().setSiblingIndex(0);
    indicator.object().setActive(true);
    indicator.initialize(character, true);
    m_characterHpIndicators[character.get()] = indicator;
  } else if (hasOne) {
    if (known->second) Binder::HpIndicatorPool->returnObject(*known->second);
    m_characterHpIndicators.erase(known);
  }
}

// Whoever was hurt shows what is left of him.
void DungeonHud::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (!blow.target) return;
  const auto known = m_characterHpIndicators.find(blow.target.get());
  if (known != m_characterHpIndicators.end()) {
    known->second->refresh(false);
  } else if (!blow.target->IsDead) {
    setCharacterHpIndicatorVisibility(blow.target, true);
  }
  m_combatTextSystem->ShowDamageCombatText(blow);
}

void DungeonHud::onHpGained(Character character, double amount, bool silent) {
  const auto known = m_characterHpIndicators.find(character.get());
  if (known != m_characterHpIndicators.end()) known->second->refresh(false);
  if (!silent) m_combatTextSystem->QueueHealingCombatText(amount, character);
}

void DungeonHud::onKilled(const GameLogic::Kill& kill) {
  setCharacterHpIndicatorVisibility(kill.target, false);
}
void DungeonHud::onPreDestroyed(Character character) { setCharacterHpIndicatorVisibility(character, false); }

void DungeonHud::onTargetUpdated(Character character, Character) {
  if (character && character->IsPrimaryPlayerCharacter() && character->TargetCharacter)
    setCharacterHpIndicatorVisibility(character->TargetCharacter, true);
}

// ---- the squad

void DungeonHud::RefreshMonsterHudButtons() {
  for (auto& button : m_monsterButtons) button->object().destroyNow();
  m_monsterButtons.clear();
  m_clicks.clear();
  auto& members = squad().CharacterInstances;
  for (size_t i = 0; i < std::min(members.size(), GameLogic::SquadLoadout::MAX_MONSTERS); ++i) {
    if (!members[i]) continue;
    SceneObject* made = resources().instantiate("Prefabs/UI/Hud/MonsterHudButton", *m_monsterHolder);
    made->name = "MonsterSwapTarget" + std::to_string(i + 1);
    auto& button = *made->find<MonsterHudButton>();
    button.Initialise(members[i]);
    m_clicks.push_back(button.m_button->onClick.connect([this, i] { OnMonsterButtonClicked(i); }));
    m_monsterButtons.push_back(button);
  }
  adjustMonsterHudButtons();
}

void DungeonHud::adjustMonsterHudButtons() {
  for (auto& button : m_monsterButtons) {
    if (button->Character && button->Character->IsPrimaryPlayerCharacter())
      button->object().setSiblingIndex(m_monsterButtons.size());
  }
}

void DungeonHud::OnMonsterButtonClicked(size_t index) {
  const auto button = index < m_monsterButtons.size() ? m_monsterButtons[index] : nullptr;
  if (!button || !button->Enabled || GameLogic::IsSwapping()) return;
  if (button->Character && button->Character->IsPrimaryPlayerCharacter()) return;
  GameLogic::execute(GameLogic::CmdSwitchActiveCharacter(index));
}

void DungeonHud::onActiveCharacterSwitched(Character character) {
  setCharacterHpIndicatorVisibility(character, true);
  adjustMonsterHudButtons();
}

// ---- how it comes up

void makeHudPools(App::Context& context) {
  SceneObject& parent = *App::Binder::PersistentObjectRootTm;
  Binder::HpIndicatorPool = &context.createPersistentPool<ObjectPool<HpIndicator>>(
      std::make_unique<ComponentProvider<HpIndicator>>("JDW/Prefabs/Hud/HpIndicator", parent), 4,
      ObjectPoolExpansionMethod::SINGLE);
  Binder::CombatTextPoolIngame = &context.createPersistentPool<ObjectPool<CombatTextIngame>>(
      std::make_unique<ComponentProvider<CombatTextIngame>>("JDW/Prefabs/Dungeon/CombatTextIngame", parent),
      10, ObjectPoolExpansionMethod::FIXED);
}

void makeDungeonHud(App::Context& context) {
  constexpr auto hud = "JDW/Prefabs/Hud/DungeonHud";
  SceneObject* made = resources().instantiate(hud, context.object());
  if (!made) throw std::runtime_error(std::string("there is no ") + hud);
  Binder::DungeonHud = made->find<DungeonHud>();
}
}  // namespace PlayerView
