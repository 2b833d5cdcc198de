#include "ui/hud/dungeon_hud.h"

#include <stdexcept>

#include "core/pools/game_object_provider.h"
#include "core/root/binder.h"
#include "data/config/app.h"
#include "data/config/ui.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/events/player_events.h"
#include "player/rewards/reward.h"
#include "ui/hud/combat_text.h"
#include "ui/hud/health_bars.h"
#include "ui/hud/monster_buttons.h"
#include "ui/hud/side_menu.h"
#include "ui/hud/top_frame_ui.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(DungeonHud)

using namespace App::ConfigUi;
using data::ResourceType;

namespace {
// How far the lower panel moves down in a boss fight: enough to hide its badges, too.
constexpr float belowTheEdge = -330;
}  // namespace

void DungeonHud::created() {
  m_content->setActive(SmartText::showsSamples);
  SpeedCheatButton->setActive(App::ConfigApp::CHEAT_SPEED_BUTTON_VISIBLE);
  Vignetting->setActive(App::ConfigDevice::DeviceQuality() == App::DeviceQualityType::High);
}

void DungeonHud::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &DungeonHud::onGameplayStarted);
  on(GameLogic::gameplayEvents().BerserkStart, &DungeonHud::onBerserkStart);
  on(GameLogic::gameplayEvents().BerserkEnd, &DungeonHud::onBerserkEnd);
  on(GameLogic::gameplayEvents().RoomCompleted, &DungeonHud::onRoomCompleted);
  on(GameLogic::playerEvents().MultikillBonusGranted, &DungeonHud::onMultikill);
}

void DungeonHud::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  const bool isFirst = !m_content->active();
  m_mostKills = 0;
  m_content->setActive(true);
  RefreshMonsterHudButtons();
  FloorProgressionRibbon->Initialise(run->Floor);
  openCloseCutsceneBorders(false, 0);
  topFrame().hideUntilTaught();
  if (isFirst) topFrame().hideOfflineEarnings();
}

// Hides the HUD while the street is hidden. If update() did this, the HUD could appear one frame after the
// street.
void DungeonHud::lateUpdate() {
  if (Binder::RoomView) object().findHere<Canvas>()->visible = !Binder::RoomView->IsHidden();
}

void DungeonHud::update() {
  if (m_content->active() && GameLogic::activeRoom()) SetBossFightMode(GameLogic::isBossFight());
}

void DungeonHud::onBerserkStart() { m_berserkSpeedLines->setActive(true); }
void DungeonHud::onBerserkEnd() { m_berserkSpeedLines->setActive(false); }
void DungeonHud::onRoomCompleted(Ref<GameLogic::Room> room) {
  if (room->EndCondition == GameLogic::RoomEndCondition::FAIL) m_berserkSpeedLines->setActive(false);
}

// ---- Moving and hiding parts of the HUD

void DungeonHud::slidePanelTo(SceneObject& panel, Vector2 offset, double duration, Easing::Function ease) {
  Tween& running = m_slides[&panel];
  running = Sequence().then(slideToOffset(panel, offset, duration, ease)).start(object());
  if (duration <= 0) running.complete();
}

void DungeonHud::SetBossFightMode(bool hidesMenuButtons) {
  if (std::exchange(m_bossFightMode, hidesMenuButtons) == hidesMenuButtons) return;
  slidePanelTo(*m_bottomMenuPanel, {0, hidesMenuButtons ? belowTheEdge : 0.f}, hidesMenuButtons ? 0.2 : 0.4,
               Easing::Function::OUT_QUAD);
  m_panelBackingEvents->setActive(hidesMenuButtons);
  TaskPanel->ToggleRaysEnabled(!hidesMenuButtons);
}

void DungeonHud::openCloseTopPanel(bool open, double duration) {
  const auto ease = open ? MENU_EASING_OUT : MENU_EASING_IN;
  slidePanelTo(*m_topPanel, {0, open ? 0.f : 420.f}, duration, ease);
  slidePanelTo(*Buffs, {open ? 0.f : -420.f, 0}, duration, ease);
}

void DungeonHud::OpenCloseBottomPanel(bool open, double duration) {
  if (const auto menu = object().findWithin<HamburgerUI>(true)) menu->_Close();
  for (auto& panel : {m_bottomMenuPanel, Skills, m_monsterHolder}) {
    const float height =
        open ? (panel == m_bottomMenuPanel && m_bossFightMode ? belowTheEdge : 0.f) : -1300.f;
    slidePanelTo(*panel, {0, height}, duration, open ? MENU_EASING_OUT : MENU_EASING_IN);
  }
}

Tween DungeonHud::setElementVisibility(bool visible, bool instant) {
  const double duration = instant ? 0 : MENU_TRANSITION_DURATION;
  openCloseTopPanel(visible, duration);
  slidePanelTo(FloorProgressionRibbon->object(), {0, visible ? 0.f : 700.f}, duration,
               visible ? MENU_EASING_OUT : MENU_EASING_IN);
  return m_slides[m_topPanel.get()];
}

// Shows or hides black bars above and below, as in the cinema.
void DungeonHud::openCloseCutsceneBorders(bool open, double duration) {
  for (auto& border : {CutsceneTop, CutsceneBottom}) {
    border->setActive(open || duration > 0);
    // How far the bar moves to leave the screen: enough for screens with a notch, too.
    const float away = border == CutsceneTop ? 520.f : -520.f;
    slidePanelTo(*border, {0, open ? 0 : away}, duration, Easing::Function::SMOOTHSTEP);
  }
}

Tween DungeonHud::animateOverlay(float alpha, double duration, std::optional<Colour> colour) {
  if (!BgOverlay->isSwitchedOn()) BgOverlay->rect->alpha = 0;
  if (colour) BgOverlay->findHere<Image>()->colour = *colour;
  BgOverlay->setActive(true);
  const Ref<SceneObject> overlay = BgOverlay;
  Tween& fade = m_slides[BgOverlay.get()];
  fade = Sequence()
             .then(fadeTo(*BgOverlay, alpha, duration))
             .call([overlay] {
               if (overlay) overlay->setActive(overlay->rect->alpha > 0);
             })
             .start(object());
  if (duration <= 0) fade.complete();
  return fade;
}

void DungeonHud::shiftRootPanelToLeft(float by) {
  slidePanelTo(*RootPanelTa, {-by, 0}, SLIDING_PANEL_ENTRY_DURATION, Easing::Function::OUT_CUBIC);
}
void DungeonHud::shiftRootPanelToCenter() {
  slidePanelTo(*RootPanelTa, {}, SLIDING_PANEL_EXIT_DURATION, Easing::Function::OUT_CUBIC);
}

// Shows a message if one blow has defeated more defenders than any other in this district.
void DungeonHud::onMultikill(int killCount, double coins) {
  if (killCount <= m_mostKills) return;
  m_mostKills = killCount;
  Floater->showOrRefreshMultikill(killCount, coins);
}

// ---- What the components of the HUD do for other modules

TopFrameUI& DungeonHud::topFrame() const { return *object().findHere<TopFrameUI>(); }
void DungeonHud::flyToHud(ResourceType type, double amount, Vector2 from, bool fromMenu, float delay) {
  topFrame().fly(type, amount, from, fromMenu, delay);
}
void DungeonHud::flyToHud(const std::vector<GameLogic::Reward>& rewards, Vector2 from, bool fromMenu) {
  topFrame().fly(rewards, from, fromMenu);
}
void DungeonHud::resetResourceBar() { topFrame().reset(); }
void DungeonHud::resumeExperienceBar() { topFrame().resumeExperience(); }

void DungeonHud::setCharacterHpIndicatorVisibility(GameLogic::Fighter character, bool visible) {
  m_worldMarks->findHere<HealthBars>()->setVisible(character, visible);
}
void DungeonHud::hideHpBars() { m_worldMarks->findHere<HealthBars>()->hideAll(); }
void DungeonHud::ShowInfoCombatText(Vector3 place, const std::string& text) {
  m_worldMarks->findHere<CombatTextSystem>()->ShowInfoCombatText(place, text);
}

void DungeonHud::RefreshMonsterHudButtons() { m_monsterHolder->findHere<MonsterButtons>()->refresh(); }
void DungeonHud::OnMonsterButtonClicked(size_t index) {
  m_monsterHolder->findHere<MonsterButtons>()->switchTo(index);
}

// ---- Creating the HUD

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
  if (!made) throw std::runtime_error(std::string("there is no template ") + hud);
  Binder::DungeonHud = made->findHere<DungeonHud>();
}
}  // namespace PlayerView
