#pragma once
#include <map>

#include "core/root/context.h"
#include "core/timing/manual_timer.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"
#include "ui/hud/combat_text.h"
#include "ui/hud/floor_ribbon.h"
#include "ui/hud/hp_indicator.h"
#include "ui/hud/monster_hud_button.h"
#include "ui/hud/resource_counter.h"
#include "ui/hud/task_panel.h"
#include "ui/hud/xp_bar.h"
#include "ui/news/announcement_banners.h"
#include "ui/widgets/floater_text.h"
#include "view/events.h"

namespace data {
enum class ResourceType : int;
}

namespace GameLogic {
class MissionInstance;
class Reward;
class Room;
struct ResourceGain;
enum class GameplayState : int;
}  // namespace GameLogic

namespace PlayerView {
// What lies over the fight: health and numbers where they belong, the squad and its skills, the way to the
// boss, the purse, and what waits for the player.
class DungeonHud : public Component {
 public:
  Ref<SceneObject> m_content;     // shown during a run
  Ref<SceneObject> m_worldMarks;  // holds what floats over the city
  Ref<SceneObject> RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents, m_monsterHolder, Skills;
  Ref<SceneObject> m_prestigeButton, m_bossHuntButton, m_storeButton;
  Ref<SceneObject> m_berserkSpeedLines, BgOverlay, CutsceneTop, CutsceneBottom;
  Ref<SceneObject> VFXHolder;  // for what bursts from buttons
  Ref<SceneObject> Vignetting, SpeedCheatButton;
  Ref<ResourceCounter> CoinRoot, DiamondRoot;
  Ref<PlayerView::PlayerXpBar> PlayerXpBar;
  Ref<FloorProgressionRibbon> FloorProgressionRibbon;
  Ref<PlayerView::TaskPanel> TaskPanel;
  Ref<PlayerView::AnnouncementBanner> AnnouncementBanner, RankBanner;
  Ref<FloaterText> Floater;
  Ref<ResourceGainVisualizer> m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer;

  // ---- health over heads
  void setCharacterHpIndicatorVisibility(GameLogic::Fighter, bool visible);
  void hideHpBars();

  // ---- the squad
  void RefreshMonsterHudButtons();
  void OnMonsterButtonClicked(size_t index);  // calls that monster

  // ---- what flies to the counters; places are shares of the screen
  void flyToHud(data::ResourceType, double amount, Vector2 from, bool fromMenu, float lies = 0);
  void flyToHud(const std::vector<GameLogic::Reward>&, Vector2 from, bool fromMenu);  // coins first
  void resetResourceBar();
  void showExperience();  // that a ceremony has told of

  // ---- what may be seen while something else matters
  void SetBossFightMode(bool);  // no menus, no tasks: nothing is touched by mistake
  Tween setElementVisibility(bool visible, bool instant = false);
  void openCloseTopPanel(bool open, double duration);
  void OpenCloseBottomPanel(bool open, double duration);
  void openCloseCutsceneBorders(bool open, double duration);
  Tween animateOverlay(float alpha, double duration, std::optional<Colour> = {});
  void shiftRootPanelToLeft(float by);  // beside a panel that slides in
  void shiftRootPanelToCenter();

  FIELDS(m_content, m_worldMarks, RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents,
         m_monsterHolder, Skills, m_prestigeButton, m_bossHuntButton, m_storeButton, m_berserkSpeedLines,
         BgOverlay, CutsceneTop, CutsceneBottom, VFXHolder, Vignetting, SpeedCheatButton, AnnouncementBanner,
         RankBanner, Floater, CoinRoot, DiamondRoot, PlayerXpBar, FloorProgressionRibbon, TaskPanel,
         m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer)
  void _ChangeSpeed();
  CALLS(_ChangeSpeed)
  COMPONENT(DungeonHud)

 private:
  using Character = GameLogic::Fighter;
  void created() override;
  void enabled() override;
  void update() override;
  void lateUpdate() override;

  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onCutsceneStarted() { m_combatTextSystem->OnGameplayEnded(); }
  void onFloorProgression();
  void onStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMissionEnded(Ref<GameLogic::MissionInstance>) { refreshButtonHints(); }
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onTutorialCompleted(const std::string&);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onDodged(Character);
  void onDeflected(Character);
  void onHealingFades();
  void onHpGained(Character, double amount, bool silent, double gained);
  void onKilled(const GameLogic::Kill&);
  void onPreDestroyed(Character);
  void onTargetUpdated(Character, Character oldTarget);
  void onActiveCharacterSwitched(Character);
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onRewardConsumed(const GameLogic::Reward&);
  void onMultikill(int killCount, double coins);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);
  void onBerserkStart() { showBerserk(true); }
  void onBerserkEnd() { showBerserk(false); }

  void applyTutorialRestrictions();  // the purse comes when there is something to buy
  void refreshButtonHints();         // to begin anew, and to a new boss hunt
  void showBerserk(bool);
  void adjustMonsterHudButtons();  // whoever fights stands nearest to the thumb
  ResourceCounter* counterOf(data::ResourceType) const;
  void waitForCeremony();
  void showPendingGains();
  void slide(SceneObject&, Vector2 aside, double duration, Easing::Function);

  std::map<const GameLogic::CharacterInstance*, Ref<HpIndicator>> m_characterHpIndicators;
  std::vector<Ref<MonsterHudButton>> m_monsterButtons;
  std::vector<Subscription> m_clicks;
  std::unique_ptr<CombatTextSystem> m_combatTextSystem;
  std::map<SceneObject*, Tween> m_slides;
  bool m_bossFightMode = false;
  ManualTimer m_untold;  // what rewards have brought
  Token m_rankWaits;
};

// Lines of PlayerViewContext's plan.
void makeHudPools(App::Context&);
void makeDungeonHud(App::Context&);
}  // namespace PlayerView
