#pragma once
#include <map>

#include "core/root/context.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"
#include "ui/hud/floor_ribbon.h"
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
class Reward;
class Room;
}  // namespace GameLogic

namespace PlayerView {
class TopFrameUI;

// The display over the fight. Moves and hides its parts, and gives other modules access to them. What a part
// does by itself stands in its own component: HealthBars, MonsterButtons, TopFrameUI and so on.
class DungeonHud : public Component {
 public:
  Ref<SceneObject> m_content;     // hidden until the first run begins
  Ref<SceneObject> m_worldMarks;  // the parent of health bars and of damage and healing numbers
  Ref<SceneObject> RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents, m_monsterHolder, Skills,
      Buffs;
  Ref<SceneObject> m_prestigeButton, m_bossHuntButton, m_storeButton;
  Ref<SceneObject> m_berserkSpeedLines, BgOverlay, CutsceneTop, CutsceneBottom;
  Ref<SceneObject> VFXHolder;  // the parent of effects on buttons
  Ref<SceneObject> Vignetting, SpeedCheatButton;
  Ref<ResourceCounter> CoinRoot, DiamondRoot;
  Ref<PlayerView::PlayerXpBar> PlayerXpBar;
  Ref<FloorProgressionRibbon> FloorProgressionRibbon;
  Ref<PlayerView::TaskPanel> TaskPanel;
  Ref<PlayerView::AnnouncementBanner> AnnouncementBanner;
  Ref<FloaterText> Floater;
  Ref<ResourceGainVisualizer> m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer;

  // ---- Health bars of characters
  void setCharacterHpIndicatorVisibility(GameLogic::Fighter, bool visible);
  void hideHpBars();
  // Shows a text over the street, which rises and fades.
  void ShowInfoCombatText(Vector3 place, const std::string& text);

  // ---- Buttons that switch between the monsters of the squad
  void RefreshMonsterHudButtons();
  // Does what a tap on this button does: see MonsterButtons::switchTo().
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
  // Moves the black bars of cutscenes in or out. Nothing opens them yet.
  void openCloseCutsceneBorders(bool open, double duration);
  // Fades the full-screen overlay of the HUD to this opacity. Nothing uses this function yet.
  Tween animateOverlay(float alpha, double duration, std::optional<Colour> = {});
  // Moves the HUD to the left by this many design pixels (a phone is 1242 wide), to make room for a panel on
  // the right.
  void shiftRootPanelToLeft(float by);
  void shiftRootPanelToCenter();

  // ---- Fields, callbacks and private functions
  FIELDS(m_content, m_worldMarks, RootPanelTa, m_topPanel, m_bottomMenuPanel, m_panelBackingEvents,
         m_monsterHolder, Skills, Buffs, m_prestigeButton, m_bossHuntButton, m_storeButton,
         m_berserkSpeedLines, BgOverlay, CutsceneTop, CutsceneBottom, VFXHolder, Vignetting, SpeedCheatButton,
         AnnouncementBanner, Floater, CoinRoot, DiamondRoot, PlayerXpBar, FloorProgressionRibbon, TaskPanel,
         m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer)

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void lateUpdate() override;

  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onMultikill(int killCount, double coins);
  void onBerserkStart();
  void onBerserkEnd();
  void slidePanelTo(SceneObject&, Vector2 offset, double duration, Easing::Function);
  TopFrameUI& topFrame() const;

  std::map<SceneObject*, Tween> m_slides;
  bool m_bossFightMode = false;
  int m_mostKills = 0;  // the most defenders that one blow has defeated in this district
  COMPONENT(DungeonHud)
};

// PlayerViewContext calls makeHudPools() and makeDungeonHud() when the game starts.
void makeHudPools(App::Context&);
void makeDungeonHud(App::Context&);
}  // namespace PlayerView
