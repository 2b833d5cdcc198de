#include "ui/hud/dungeon_hud.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/pools/game_object_provider.h"
#include "core/root/binder.h"
#include "data/characters/prefabs.h"
#include "data/config/app.h"
#include "data/config/ui.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "data/looks/assets.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/monster_instance_data.h"
#include "player/commands/execute.h"
#include "player/commands/rewards.h"
#include "player/events/player_events.h"
#include "player/prestige/prestige.h"
#include "player/profile/hunts.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "ui/hud/side_menu.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/stage_screen.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/input_target.h"
#include "view/binder.h"
#include "view/events.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(DungeonHud)

using namespace App::ConfigUi;
using data::ResourceType, data::FeatureType;

namespace {
// How far the lower panel moves down in a boss fight: enough to hide its badges, too.
constexpr float belowTheEdge = -330;
// Drawing orders of coins and gems that fly out of a menu. `belowMenus` applies once another menu opens.
constexpr int aboveMenus = 900, belowMenus = 90;

GameLogic::Squad& squad() { return GameLogic::player().squad; }

// Whether the ribbon at the upper edge shows the character's health, so that it needs no bar over its head.
bool hasLargeBar(const GameLogic::CharacterInstance& character) {
  return character.IsBoss && !character.IsPlayerCharacter && !character.IsBossClone &&
         GameLogic::isBossFight();
}

double amountForCounter(const GameLogic::Reward& reward, ResourceType type) {
  return type == ResourceType::Coin && GameLogic::isPaidOutsideCurrentHunt(reward) ? 0 : reward.total(type);
}
}  // namespace

void DungeonHud::created() {
  m_combatTextSystem = std::make_unique<CombatTextSystem>(*m_worldMarks);
  m_content->setActive(Text::showsSamples);
  SpeedCheatButton->setActive(App::ConfigApp::CHEAT_SPEED_BUTTON_VISIBLE);
  Vignetting->setActive(App::ConfigDevice::DeviceQuality() == App::DeviceQualityType::High);
}

void DungeonHud::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(GameLogic::gameplayEvents().GameplayStarted, &DungeonHud::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayEnded, &DungeonHud::onGameplayEnded);
  on(viewEvents().CutsceneStarted, &DungeonHud::removeCombatTexts);
  on(GameLogic::gameplayEvents().BerserkStart, &DungeonHud::onBerserkStart);
  on(GameLogic::gameplayEvents().BerserkEnd, &DungeonHud::onBerserkEnd);
  on(combat.CharacterDealtDamage, &DungeonHud::onDealtDamage);
  on(combat.CharacterDodged, &DungeonHud::onDodged);
  on(combat.CharacterDeflected, &DungeonHud::onDeflected);
  on(GameLogic::skillEvents().SkillBreakActivated, &DungeonHud::onSkillBroken);
  on(combat.CharacterHpGained, &DungeonHud::onHpGained);
  on(combat.CharacterKilled, &DungeonHud::hideHpBarOfVictim);
  on(combat.CharacterPreDestroyed, &DungeonHud::onPreDestroyed);
  on(combat.CharacterTargetUpdated, &DungeonHud::onTargetUpdated);
  on(combat.PlayerActiveCharacterSwitched, &DungeonHud::onActiveCharacterSwitched);
  on(GameLogic::collectionEvents().SquadChanged, &DungeonHud::RefreshMonsterHudButtons);
  on(GameLogic::flowEvents().FloorProgression, &DungeonHud::onFloorProgression);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &DungeonHud::onStateChanged);
  on(GameLogic::gameplayEvents().RoomCompleted, &DungeonHud::onRoomCompleted);
  on(GameLogic::playerEvents().MissionEnded, &DungeonHud::onMissionEnded);
  on(GameLogic::playerEvents().TutorialCompleted, &DungeonHud::onTutorialCompleted);
  on(GameLogic::playerEvents().ResourcesGained, &DungeonHud::onResourcesGained);
  on(GameLogic::playerEvents().RewardConsumed, &DungeonHud::onRewardConsumed);
  on(GameLogic::playerEvents().MultikillBonusGranted, &DungeonHud::onMultikill);
  on(viewEvents().MenuOpens, &DungeonHud::putFlyingCoinsBehindMenu);
  on(viewEvents().MenuChanged, &DungeonHud::onMenuChanged);
}

void DungeonHud::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  const bool isFirst = !m_content->active();
  m_content->setActive(true);
  RefreshMonsterHudButtons();
  setCharacterHpIndicatorVisibility(squad().ActiveCharacter(), true);
  FloorProgressionRibbon->Initialise(run->Floor);
  openCloseCutsceneBorders(false, 0);
  applyTutorialRestrictions();
  if (!isFirst) return;
  CoinRoot->hideUntilArrived(GameLogic::player().shop.UnshownEarnings.PassiveCoinReward);
  showPendingGainsLater();
}

void DungeonHud::onFloorProgression() {
  if (const auto run = GameLogic::activeRun()) FloorProgressionRibbon->Initialise(run->Floor);
}

// Removes health bars and combat texts. The rest of the HUD stays for the next district.
void DungeonHud::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  m_combatTextSystem->OnGameplayEnded();
  hideHpBars();
}

// Hides the HUD while the street is hidden. If update() did this, the HUD could appear one frame after the
// street.
void DungeonHud::lateUpdate() {
  if (Binder::RoomView) object().findHere<Canvas>()->visible = !Binder::RoomView->IsHidden();
}

void DungeonHud::update() {
  if (!m_content->active() || !GameLogic::activeRun() || !GameLogic::activeRoom()) return;
  m_combatTextSystem->Update(float(clock().delta));
  for (auto& button : m_monsterButtons) button->Refresh();
  SetBossFightMode(GameLogic::isBossFight());
  const auto menus = Binder::System<MenuSystem>;
  const auto stage = Binder::System<StageScreen>;
  if (isSpeechBubbleOpen() || (stage && stage->isAnnouncingDistrict()) ||
      GameLogic::activeRun()->CurrentGameplayState == GameLogic::GameplayState::BOSS_START)
    Floater->endEarly();
  // Update the counters of coins and gems also while a sliding panel is open: the player pays there, and must
  // see how much he has.
  const bool isPanelOnTop = menus && menus->IsInMenu() && isSlidingPanel(menus->topmostActiveMenuType());
  if (menus && (menus->InTransition() || (menus->IsInMenu() && !isPanelOnTop)))
    showPendingGainsLater();
  else if (m_untold.tick(float(clock().unscaledDelta)))
    showPendingGains();
}

void DungeonHud::applyTutorialRestrictions() {
  const bool knows = GameLogic::player().progress.hasCompletedTutorial("District 1 Introduction");
  CoinRoot->object().setActive(knows);
  DiamondRoot->object().setActive(knows);
  PlayerXpBar->object().setActive(knows);
}

void DungeonHud::onTutorialCompleted(const std::string&) {
  applyTutorialRestrictions();
  scene().updateNewComponents(*m_topPanel);
}

void DungeonHud::onStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  if (to == START_CEREMONY_STEP2 || to == ACTION || to == RETIREMENT) refreshButtonHighlights();
  // Remove the coins that still fly to the counter: the prestige takes these, too.
  if (to == RETIREMENT) resetResourceBar();
}

void DungeonHud::refreshButtonHighlights() {
  const auto& player = GameLogic::player();
  const auto run = GameLogic::activeRun();
  const auto hunt = GameLogic::runningHunt();
  const bool story = !player.IsInBossHunt(),
             beginsAnew = run && run->CurrentGameplayState == GameLogic::GameplayState::RETIREMENT;
  m_prestigeButton->child("Call")->setActive(story && !beginsAnew && isUnlocked(FeatureType::Campaign) &&
                                             GameLogic::PlayerCanPrestige(player));
  // LastEventEntered() knows only hunts joined on this device. UserState also knows those of other devices.
  const bool isNew = hunt && hunt->Data.EventID != GameLogic::LastEventEntered() &&
                     hunt->UserState.State == online::EventParticipationState::Unentered;
  const bool invites = story && isNew && isUnlocked(FeatureType::BossHunt);
  m_bossHuntButton->child("Call")->setActive(invites);
  if (invites) data::preloadBody(data::prefabOf(hunt->Data.MonsterId));
}

// Shows or hides the speed lines of a frenzy, and hides or shows the button that changes between story and
// hunt.
void DungeonHud::setFrenzyLook(bool rages) {
  m_berserkSpeedLines->setActive(rages);
  // After `beginning` seconds, the speed lines fade for `fading` seconds, so that the street is seen better.
  constexpr double beginning = 5, fading = 4;
  constexpr float later = 0.3f;
  m_berserkSpeedLines->rect->alpha = 1;
  Tween& fade = m_slides[m_berserkSpeedLines.get()];
  fade.kill();
  if (rages)
    fade = Sequence().wait(beginning).then(fadeTo(*m_berserkSpeedLines, later, fading)).start(object());
  // During a frenzy, hide the hunt button or, in a hunt, the button back to the story. Only make the button
  // invisible: removing it would move others.
  RectTransform& closed = *(GameLogic::player().IsInBossHunt() ? m_prestigeButton : m_bossHuntButton)->rect;
  closed.alpha = rages ? 0 : 1;
  closed.touchable = closed.reacts = !rages;
  Floater->endEarly();
}

void DungeonHud::onRoomCompleted(Ref<GameLogic::Room> room) {
  // Remove the banner about several defeated defenders, so that the player sees how the boss fight ends.
  if (room->MainBossSummoned) Floater->endEarly();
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
  slidePanelTo(*m_topPanel, {0, open ? 0.f : 420.f}, duration, open ? MENU_EASING_OUT : MENU_EASING_IN);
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

// ---- Coins, gems, experience and banners, and the developers' speed button

ResourceCounter* DungeonHud::counterOf(ResourceType type) const {
  return type == ResourceType::Coin      ? CoinRoot.get()
         : type == ResourceType::Diamond ? DiamondRoot.get()
                                         : nullptr;
}

void DungeonHud::flyToHud(ResourceType type, double amount, Vector2 from, bool fromMenu, float delay) {
  const auto& flights = fromMenu ? m_menuResourceGainVisualizer : m_gameplayResourceGainVisualizer;
  if (fromMenu) flights->object().findHereOrAbove<Canvas>()->order = aboveMenus;
  if (auto* counter = counterOf(type)) counter->flyToCounter(amount, from, *flights, fromMenu, delay);
}

void DungeonHud::flyToHud(const std::vector<GameLogic::Reward>& rewards, Vector2 from, bool fromMenu) {
  float delay = 0;
  for (const auto type : {ResourceType::Coin, ResourceType::Diamond}) {
    double sum = 0;
    for (auto& reward : rewards) sum += amountForCounter(reward, type);
    if (sum <= 0) continue;
    flyToHud(type, sum, from, fromMenu, delay);
    delay += HUD_RESOURCE_GAIN_VISUALIZATION_INTERVAL;
  }
}

void DungeonHud::resetResourceBar() {
  for (auto& flights : {m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer})
    flights->emptyAllActiveAnimationResourceChunks();
  for (auto& counter : {CoinRoot, DiamondRoot}) counter->reset();
}

void DungeonHud::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (!gain.worldPt || gain.amount <= 0 || !Binder::RoomView) return;
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(*gain.worldPt);
  constexpr float delay = 0.7f;
  auto* counter = counterOf(gain.type);
  if (seen.z <= 0 || !counter) return;
  const bool isCoin = gain.type == ResourceType::Coin;
  counter->hideUntilArrived(gain.amount);
  counter->flyToCounter(gain.amount, {seen.x, seen.y}, *m_gameplayResourceGainVisualizer, false,
                        isCoin ? delay : 0);
}

// Shows the reward's coins, gems and experience in the HUD only after a moment. The player owns them already.
void DungeonHud::onRewardConsumed(const GameLogic::Reward& reward) {
  for (auto& counter : {CoinRoot, DiamondRoot})
    counter->hideUntilArrived(amountForCounter(reward, counter->Resource));
  if (reward.total(ResourceType::Xp) > 0) m_rankWaits = PlayerXpBar->keepsStill.hold();
  showPendingGainsLater();
}
void DungeonHud::showPendingGainsLater() { m_untold.set(3); }
void DungeonHud::showPendingGains() {
  for (auto& counter : {CoinRoot, DiamondRoot}) counter->showHiddenAmount();
  resumeExperienceBar();
}
void DungeonHud::resumeExperienceBar() { m_rankWaits.release(); }

// Puts coins that still fly from an earlier menu behind the menu that opens, because they would cover its
// texts.
void DungeonHud::putFlyingCoinsBehindMenu(const MenuPlace&) {
  m_menuResourceGainVisualizer->object().findHereOrAbove<Canvas>()->order = belowMenus;
}

void DungeonHud::onMenuChanged(const MenuPlace&, const MenuPlace& now) {
  if (!isSlidingPanel(now.menu)) return;
  // Remove banners: above an open sliding panel, they would cover the monster's face.
  Floater->endEarly();
  if (const auto stage = Binder::System<StageScreen>) stage->endDistrictBanner();
}

void DungeonHud::onMultikill(int killCount, double coins) {
  const auto menus = Binder::System<MenuSystem>;
  // Above an open sliding panel, the text would cover the monster's face.
  if (!menus || !menus->currentSlidingPanel()) Floater->showOrRefreshMultikill(killCount, coins);
  CoinRoot->hideUntilArrived(coins);
  flyToHud(ResourceType::Coin, coins, {0.5f, 0.5f}, false);
}

// For developers: doubles the speed of the game. After speed 8, the next call sets speed 1 again.
void DungeonHud::_ChangeSpeed() {
  const double now = clock().scale,
               next = now >= 1 && now < 8 ? std::exp2(std::floor(std::log2(now)) + 1) : 1;
  GameLogic::Binder::TimeSystem->speedCheat(next);
  SpeedCheatButton->findWithin<Text>()->text = std::to_string(int(next)) + ".0x";
}

// ---- Health bars, and numbers for damage and healing

void DungeonHud::setCharacterHpIndicatorVisibility(Character character, bool visible) {
  const auto known = m_characterHpIndicators.find(character.get());
  const bool hasOne = known != m_characterHpIndicators.end();
  if (visible && character && !character->IsPet && !hasLargeBar(*character)) {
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

void DungeonHud::hideHpBars() {
  for (auto& [character, indicator] : m_characterHpIndicators) {
    if (indicator) Binder::HpIndicatorPool->returnObject(*indicator);
  }
  m_characterHpIndicators.clear();
}

void DungeonHud::ShowInfoCombatText(Vector3 place, const std::string& text) {
  m_combatTextSystem->ShowInfoCombatText(place, text);
}

// Shows the damage of an attack, and the health bar of the character that was hurt.
void DungeonHud::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (!blow.target) return;
  if (!blow.target->IsDead) setCharacterHpIndicatorVisibility(blow.target, true);
  m_combatTextSystem->ShowDamageCombatText(blow);
  if (blow.wasCharged) flashEdges(*Hurt);
}

void DungeonHud::flashEdges(SceneObject& edges) {
  constexpr double seconds = 0.8;
  edges.setActive(true);
  edges.rect->alpha = 1;
  m_slides[&edges] =
      Sequence().then(fadeTo(edges, 0, seconds, Easing::Function::IN_QUAD)).hide(edges).start(object());
}

void DungeonHud::onDodged(Character who) { m_combatTextSystem->showWordCombatText(who, data::L("DODGED")); }
void DungeonHud::onDeflected(Character who) {
  m_combatTextSystem->showWordCombatText(who, data::L("DEFLECTED"));
}

void DungeonHud::onSkillBroken(Character boss) {
  m_combatTextSystem->showTriumph(boss, data::L("STUNNED"));
  flashEdges(*Triumph);
}

// Healing numbers are only shown for visible characters: monsters that wait outside the fight are healed too.
void DungeonHud::onHpGained(Character character, double, bool silent, double gained) {
  const bool isSeen = character->PhysicsBody->object().isSwitchedOn();
  if (!silent && isSeen) m_combatTextSystem->QueueHealingCombatText(gained, character);
}

void DungeonHud::hideHpBarOfVictim(const GameLogic::Kill& kill) {
  setCharacterHpIndicatorVisibility(kill.target, false);
}
void DungeonHud::onPreDestroyed(Character character) { setCharacterHpIndicatorVisibility(character, false); }

// Shows the health bar of the new target, if the active monster or a pet has chosen it. Hides the bar of the
// old target if that character is unhurt, no boss, and not the active monster's target.
void DungeonHud::onTargetUpdated(Character character, Character oldTarget) {
  if (!character || !(character->IsPrimaryPlayerCharacter() || character->IsPet)) return;
  const auto monster = GameLogic::activeMonster();
  if (oldTarget && oldTarget->CurrentHpNormalized() >= 1 && !oldTarget->IsBoss &&
      !(monster && monster->TargetCharacter == oldTarget))
    setCharacterHpIndicatorVisibility(oldTarget, false);
  if (character->TargetCharacter) setCharacterHpIndicatorVisibility(character->TargetCharacter, true);
}

// ---- Buttons that switch between the monsters of the squad

void DungeonHud::RefreshMonsterHudButtons() {
  for (auto& button : m_monsterButtons) button->object().destroyNow();
  m_monsterButtons.clear();
  m_clicks.clear();
  auto& members = squad().CharacterInstances;
  for (size_t i = 0; i < std::min(members.size(), data::squadSize); ++i) {
    if (!members[i]) continue;
    SceneObject* made = resources().instantiate("Prefabs/UI/Hud/MonsterHudButton", *m_monsterHolder);
    made->name = "MonsterSwapTarget" + std::to_string(i + 1);
    auto& button = *made->findHere<MonsterHudButton>();
    button.Initialise(members[i]);
    button.m_button->object().add<TutorialInputTarget>().Rename(made->name);
    m_clicks.push_back(button.m_button->onClick.connect([this, i] { OnMonsterButtonClicked(i); }));
    m_monsterButtons.push_back(button);
  }
  arrangeMonsterButtons();
}

void DungeonHud::arrangeMonsterButtons() {
  for (auto& button : m_monsterButtons) {
    if (button->Character && button->Character->IsPrimaryPlayerCharacter())
      button->object().setSiblingIndex(m_monsterButtons.size());
  }
  for (auto& button : m_monsterButtons) {
    button->object().rect->aside = {-260, 0};
    Sequence()
        .then(slideToOffset(button->object(), {}, 0.2, Easing::Function::OUT_CUBIC))
        .start(button->object());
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
  const auto hasLeft = [](auto& button) { return !button->Character; };
  if (std::ranges::any_of(m_monsterButtons, hasLeft)) return RefreshMonsterHudButtons();
  // Only the buttons of the new and the old monster change places: the player knows where to find the third.
  const auto place = [](auto& button) { return button->object().siblingIndex(); };
  const auto comes = std::ranges::find_if(
      m_monsterButtons, [](auto& button) { return button->Character->IsPrimaryPlayerCharacter(); });
  if (comes != m_monsterButtons.end())
    (*std::ranges::max_element(m_monsterButtons, {}, place))->object().setSiblingIndex(place(*comes));
  arrangeMonsterButtons();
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
