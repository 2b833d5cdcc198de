#pragma once
#include <map>

#include "core/root/context.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"
#include "ui/hud/combat_text.h"
#include "ui/hud/hp_indicator.h"
#include "ui/hud/monster_hud_button.h"

namespace PlayerView {
// What lies over the fight: health and numbers where they belong, the squad, its skills, and how many
// defenders are left.
class DungeonHud : public Component {
 public:
  Ref<SceneObject> m_content;     // shown during a run
  Ref<SceneObject> m_worldMarks;  // holds what floats over the city
  Ref<SceneObject> m_monsterHolder;
  Ref<Text> m_coins, m_enemyCounter;
  Ref<Image> m_enemyProgress;

  void setCharacterHpIndicatorVisibility(GameLogic::Fighter, bool visible);
  void RefreshMonsterHudButtons();
  void OnMonsterButtonClicked(size_t index);  // calls that monster

  FIELDS(m_content, m_worldMarks, m_monsterHolder, m_coins, m_enemyCounter, m_enemyProgress)
  COMPONENT(DungeonHud)

 private:
  using Character = GameLogic::Fighter;
  void created() override;
  void enabled() override;
  void update() override;

  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onHpGained(Character, double amount, bool silent);
  void onKilled(const GameLogic::Kill&);
  void onPreDestroyed(Character);
  void onTargetUpdated(Character, Character oldTarget);
  void onActiveCharacterSwitched(Character);

  void adjustMonsterHudButtons();  // whoever fights stands nearest to the thumb
  void showProgress();

  std::map<const GameLogic::CharacterInstance*, Ref<HpIndicator>> m_characterHpIndicators;
  std::vector<Ref<MonsterHudButton>> m_monsterButtons;
  std::vector<Subscription> m_clicks;
  std::unique_ptr<CombatTextSystem> m_combatTextSystem;
};

// Lines of PlayerViewContext's plan.
void makeHudPools(App::Context&);
void makeDungeonHud(App::Context&);
}  // namespace PlayerView
