#pragma once
#include <map>

#include "core/root/context.h"
#include "core/timing/manual_timer.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"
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
// The display over the fight: health bars, buttons for monsters and skills, counters, and more.
class DungeonHud : public Component {
 public:
  Ref<SceneObject> m_content;     // hidden until the first run begins
  Ref<SceneObject> m_worldMarks;  // the parent of health bars and of damage and healing numbers
  Ref<SceneObject> RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents, m_monsterHolder, Skills;
  Ref<SceneObject> m_prestigeButton, m_bossHuntButton, m_storeButton;
  Ref<SceneObject> m_berserkSpeedLines, BgOverlay, CutsceneTop, CutsceneBottom;
  Ref<SceneObject> VFXHolder;  // the parent of effects on buttons
  Ref<SceneObject> Vignetting, SpeedCheatButton;
  Ref<SceneObject> Hurt;     // red edges of the screen, after a hard blow on the player's monster
  Ref<SceneObject> Triumph;  // golden edges of the screen, after the player has interrupted a boss
  Ref<ResourceCounter> CoinRoot, DiamondRoot;
  Ref<PlayerView::PlayerXpBar> PlayerXpBar;
  Ref<FloorProgressionRibbon> FloorProgressionRibbon;
  Ref<PlayerView::TaskPanel> TaskPanel;
  Ref<PlayerView::AnnouncementBanner> AnnouncementBanner, RankBanner;
  Ref<FloaterText> Floater;
  Ref<ResourceGainVisualizer> m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer;

  // ---- Health bars of characters
  void setCharacterHpIndicatorVisibility(GameLogic::Fighter, bool visible);
  void hideHpBars();
  // Shows a text over the street, which rises and fades.
  void ShowInfoCombatText(Vector3 place, const std::string& text);

  // ---- Buttons that switch between the monsters of the squad
  void RefreshMonsterHudButtons();
  // Switches to the monster of this button, if that is possible now.
  void OnMonsterButtonClicked(size_t index);

  // ---- Coins, gems and experience. Positions are shares of the screen
  void flyToHud(data::ResourceType, double amount, Vector2 from, bool fromMenu, float delay = 0);
  // Lets the coins of the rewards fly to their counter, and then the gems. `fromMenu`: they fly above all
  // menus.
  void flyToHud(const std::vector<GameLogic::Reward>&, Vector2 from, bool fromMenu);
  void resetResourceBar();
  // Lets the experience bar show new experience again. After a reward with experience, the bar waits so that
  // the player sees the reward first.
  void resumeExperienceBar();

  // ---- Moving and hiding parts of the HUD
  // Hides the menu buttons in a boss fight, so that the player does not tap them by mistake.
  void SetBossFightMode(bool hidesMenuButtons);
  Tween setElementVisibility(bool visible, bool instant = false);
  void openCloseTopPanel(bool open, double duration);
  void OpenCloseBottomPanel(bool open, double duration);
  void openCloseCutsceneBorders(bool open, double duration);
  // Fades the full-screen overlay of the HUD to this opacity. Nothing uses this function yet.
  Tween animateOverlay(float alpha, double duration, std::optional<Colour> = {});
  // Moves the HUD to the left by this many design pixels (a phone is 1242 wide), to make room for a panel on
  // the right.
  void shiftRootPanelToLeft(float by);
  void shiftRootPanelToCenter();

  // ---- Fields, callbacks and private functions
  FIELDS(m_content, m_worldMarks, RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents,
         m_monsterHolder, Skills, m_prestigeButton, m_bossHuntButton, m_storeButton, m_berserkSpeedLines,
         BgOverlay, CutsceneTop, CutsceneBottom, VFXHolder, Vignetting, Hurt, Triumph, SpeedCheatButton,
         AnnouncementBanner, RankBanner, Floater, CoinRoot, DiamondRoot, PlayerXpBar, FloorProgressionRibbon,
         TaskPanel, m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer)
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
  void removeCombatTexts() { m_combatTextSystem->OnGameplayEnded(); }
  void onFloorProgression();
  void onStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMissionEnded(Ref<GameLogic::MissionInstance>) { refreshButtonHighlights(); }
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onTutorialCompleted(const std::string&);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void flashEdges(SceneObject&);
  void onDodged(Character);
  void onDeflected(Character);
  void onSkillBroken(Character boss);
  void onHpGained(Character, double askedFor, bool silent, double gained);
  void hideHpBarOfVictim(const GameLogic::Kill&);
  void onPreDestroyed(Character);
  void onTargetUpdated(Character, Character oldTarget);
  void onActiveCharacterSwitched(Character);
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onRewardConsumed(const GameLogic::Reward&);
  void onMultikill(int killCount, double coins);
  void putFlyingCoinsBehindMenu(const MenuPlace&);
  void onMenuChanged(const MenuPlace& left, const MenuPlace&);
  void onBerserkStart() { setFrenzyLook(true); }
  void onBerserkEnd() { setFrenzyLook(false); }

  // Hides coins, gems and experience until the first lesson is done.
  void applyTutorialRestrictions();
  // Highlights the prestige button if a prestige is possible, and the hunt button if there is a new hunt.
  void refreshButtonHighlights();
  void setFrenzyLook(bool);
  // Puts the active monster's button nearest to the player's thumb, and slides all monster buttons in.
  void arrangeMonsterButtons();
  ResourceCounter* counterOf(data::ResourceType) const;
  void showPendingGainsLater();
  void showPendingGains();
  void slidePanelTo(SceneObject&, Vector2 offset, double duration, Easing::Function);

  std::map<const GameLogic::CharacterInstance*, Ref<HpIndicator>> m_characterHpIndicators;
  std::vector<Ref<MonsterHudButton>> m_monsterButtons;
  std::vector<Subscription> m_clicks;
  std::unique_ptr<CombatTextSystem> m_combatTextSystem;
  std::map<SceneObject*, Tween> m_slides;
  bool m_bossFightMode = false;
  // Until this timer ends, the counters of coins, gems and experience leave out what the player has just won.
  ManualTimer m_untold;
  Token m_rankWaits;
};

// PlayerViewContext calls makeHudPools() and makeDungeonHud() when the game starts.
void makeHudPools(App::Context&);
void makeDungeonHud(App::Context&);
}  // namespace PlayerView
