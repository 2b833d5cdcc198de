#include "ui/hud/floor_ribbon.h"

#include <algorithm>
#include <cmath>

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/loop/trace.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "ui/hud/hud_art.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
DEFINE_COMPONENT(FloorProgressionRibbon)
SPENDING_CALLS(FloorProgressionRibbon, OnForfeit)

using data::AudioSourceType;
using data::L;
using GameLogic::activeRoom;
using GameLogic::activeRun;
using GameLogic::player;

float killProgressToBoss(int remaining, int required) {
  if (required <= 0) return 1;
  const float left = float(remaining) / float(required);
  return std::clamp(1 - left, left < 1 ? 0.1f : 0.f, 1.f);
}

void FloorProgressionRibbon::enabled() {
  const Ref<FloorProgressionRibbon> self = this;
  m_backKey = App::Binder::BackKey.addListener(App::BackKeyRank::BossFight, [self] {
    if (!self || !GameLogic::canForfeitBoss()) return App::BackKeyAnswer::NotMine;
    self->OnForfeit();
    // `Hidden` means that the back key has been handled, and that no button sound is played.
    return App::BackKeyAnswer::Hidden;
  });
}

// Shows `floor` as the current district. Does nothing while the camera shows a defeated boss: update() tries
// again later.
void FloorProgressionRibbon::Initialise(int floor) {
  // Show the next district later: in a frenzy, it can begin while the camera still shows the defeated boss.
  if (Binder::RoomView->RoomCamera->VirtualCameraController->isDeathCameraActive()) return;
  const int before = std::exchange(m_floor, floor);
  const auto animator = object().findHere<Animator>();
  // Let the row slide to its end, which fills it: a new district is announced several times.
  if (floor == before && animator->state().name == "DistrictProgressionProgress") return;
  m_counterShown = -1;
  if (floor != before + 1 || before < 0) {
    animator->play("DistrictProgressionIdle");
    return fillStops();
  }
  fillStop(*After, floor + 1);
  animator->play("DistrictProgressionProgress");
}
void FloorProgressionRibbon::_OnDistrictProgressionFinished() { fillStops(); }

void FloorProgressionRibbon::fillStops() {
  if (!activeRun()) return;
  Before->setActive(m_floor > 0);
  if (m_floor > 0) fillStop(*Before, m_floor - 1);
  fillStop(*Now, m_floor);
  fillStop(*Next, m_floor + 1);
  Number->text = std::to_string(m_floor + 1);
  const bool hasPortrait = Now->child("Icon")->active();
  Number->object().parent()->setActive(hasPortrait);
}

// Shows the portrait of the district's boss or, without one, the district's number.
void FloorProgressionRibbon::fillStop(SceneObject& stop, int floor) {
  const Sprite portrait =
      GameLogic::DistrictUtils::isBossSkipped(player(), floor)
          ? Sprite()
          : portraitOfBoss(GameLogic::DistrictUtils::getBossIdForDistrict(player(), floor));
  Image& icon = *stop.child("Icon")->findHere<Image>();
  icon.sprite = portrait;
  icon.colour = m_darkenedColour;
  icon.object().setActive(!portrait.empty());
  stop.child("Text")->findHere<SmartText>()->text = portrait.empty() ? std::to_string(floor + 1) : "";
}

void FloorProgressionRibbon::update() {
  if (!activeRun() || !activeRoom()) return;
  // A super frenzy counts up districts, but the run stays in one.
  const int floor = GameLogic::isSuperFrenzyActive()
                        ? int(GameLogic::Binder::SuperFrenzySystem->shownDistrict())
                        : activeRun()->Floor;
  if (floor != m_floor) Initialise(floor);
  if (floor == m_floor) showOrHideBossParts();
  refreshFrenzyTimer();
  if (TimerButtonRoot->isSwitchedOn()) refreshEnemyCounter();
  if (BossBarRoot->isSwitchedOn()) showBoss();
}

// Slides the boss's bar to the middle while there is no button beside it.
static void placeBossBar(SceneObject& bar, bool isBesideButton, float seconds) {
  constexpr float halfOfButton = 98, rate = 8;
  const Vector2 place = anchoredPosition(bar);
  const float wanted = isBesideButton ? 0 : -halfOfButton;
  setAnchoredPosition(bar, {std::lerp(place.x, wanted, std::min(1.f, rate * seconds)), place.y});
}

// Shows or hides what is about bosses, such as the boss's health and the button that calls the boss.
void FloorProgressionRibbon::showOrHideBossParts() {
  const bool frenzy = player().squad.BerserkActive, bossFight = GameLogic::isBossFight();
  const auto& rage = GameLogic::Binder::BerserkSystem;
  // If the boss comes uncalled, the button would only flash.
  const bool call = GameLogic::canCallBoss() && !BossSummoningLocked && !activeRun()->isBossUncalled() &&
                    !(rage && rage->BerserkWillBecomeActive());
  const bool autoSummon = !bossFight && !call && !frenzy && isUnlocked(data::FeatureType::AutoSummon);
  if (call && !ChallengeButtonRoot->isSwitchedOn()) {
    CallFace->sprite = portraitOfBoss(activeRun()->BossId);
    playSound(AudioSourceType::SfxUi_BossBrawlButtonIntro);
    trace("BossCanBeCalled", {{"boss", activeRun()->BossId}});
    ChallengeButtonRoot->setActive(true);
    object().findHere<Animator>()->play("BossBrawl");
    // After a defeat, shrink the button at once, and do not urge the player to call the boss again: the squad
    // has to become stronger first.
    m_callCame = player().progress.LastBossEncounterFailed ? 0 : clock().unscaledTime;
  }
  if (!call) ChallengeButtonRoot->setActive(false);
  shrinkBossCallIfDue();
  // In a frenzy, the next boss can come before the bar of the last one has disappeared.
  const bool isShown = BossBarRoot->isSwitchedOn() && m_districtOfBossBar == activeRun()->Floor;
  if (bossFight && !isShown) {
    m_districtOfBossBar = activeRun()->Floor;
    BossFace->sprite = portraitOfBoss(activeRun()->BossId);
    BossBarTitle->setTranslatedText([boss = activeRun()->BossId] { return nameOfBoss(boss); });
    BossBar->setNormalizedValue(m_bossShown = 1);
  }
  BossBarRoot->setActive(bossFight);
  TimerButtonRoot->parent()->setActive(!bossFight);
  // In a boss train, the squad fights only bosses: hide the number of remaining defenders.
  TimerButtonRoot->setActive(!call && !player().progress.BossTrain.Active);
  m_forfeitButton->setActive(GameLogic::canForfeitBoss());
  if (bossFight) placeBossBar(*BossBarRoot, m_forfeitButton->isSwitchedOn(), float(clock().unscaledDelta));
  AutoSummonBossesRoot->setActive(autoSummon);
  const bool uncalled = player().settings.AutoSummonBosses;
  AutoSummonBossesToggle->sprite = uncalled ? "switch-on" : "switch-off";
  if (autoSummon && std::exchange(m_bossesComeUncalled, uncalled) != uncalled) showAutoSummonSetting();
  Now->child("Icon")->findHere<Image>()->colour = bossFight ? Colour() : m_darkenedColour;
}

// Shrinks the button "Call the boss!" after 3 seconds, because it covers the middle of the fight.
void FloorProgressionRibbon::shrinkBossCallIfDue() {
  constexpr double read = 3;
  const auto menus = Binder::System<MenuSystem>;
  if (m_callCame >= 0 && menus && menus->IsInMenu())
    // A menu covers the button: start the delay again, so that the player sees the button before it shrinks.
    m_callCame = clock().unscaledTime;
  if (m_callCame < 0 || clock().unscaledTime - m_callCame < read) return;
  if (!ChallengeButtonRoot->isSwitchedOn() || !player().progress.hasCompletedTutorial("First Boss")) return;
  ChallengeButtonRoot->findHere<Animator>()->play(player().progress.LastBossEncounterFailed ? "Quiet"
                                                                                            : "Small");
  m_callCame = -1;
}

void FloorProgressionRibbon::refreshEnemyCounter() {
  const int remaining = activeRun()->getRemainingMinionKillsUntilFloorCompletion();
  const float progress = killProgressToBoss(remaining, activeRun()->GetNumberOfEnemiesKilledToProgress());
  TimerButtonText->text = remaining > 1    ? L("HUD_UI_ENEMY_COUNTER", remaining)
                          : remaining == 1 ? L("HUD_UI_ENEMY_COUNTER_SINGULAR", remaining)
                                           : L("HUD_UI_ENEMY_COUNTER_COMPLETE");
  if (progress == m_counterShown) return;
  if (m_counterShown < 0)
    TimerProgressBar->setNormalizedValue(progress);
  else
    TimerProgressBar->animateToNormalizedValue(progress, {.duration = 0.4});
  m_counterShown = progress;
}

// Shows the health of all living bosses together. As long as one lives, the bar is not quite empty.
void FloorProgressionRibbon::showBoss() {
  const auto left = float(GameLogic::healthLeftToBosses());
  // If no boss is alive, the boss's health bar is full before the boss arrives, and empty after its defeat.
  const bool hasFallen = activeRoom()->CompletionTriggered || activeRun()->Floor != m_floor;
  const float share = left > 0 ? std::clamp(left, 0.075f, 1.f) : hasFallen ? 0 : 1;
  // Slide the empty bar off the screen while the boss falls: the cheering squad then has the sky to itself.
  // The slide starts slowly, so that the player sees the bar run empty.
  constexpr float slide = 0.45f;  // in real seconds, because the boss falls in slow motion
  m_bossBarSlide = share > 0 ? 0 : std::min(1.f, m_bossBarSlide + float(clock().unscaledDelta) / slide);
  BossBarRoot->rect->aside.x = std::pow(m_bossBarSlide, 4.f) * (sizeOf(*BossBarRoot).x + 100);
  if (share == m_bossShown) return;
  m_bossShown = share;
  BossBar->animateToNormalizedValue(share, {.duration = App::ConfigUi::HP_LOSS_INDICATOR_ANIMATION_SPEED});
}

void FloorProgressionRibbon::refreshFrenzyTimer() {
  const auto& rage = GameLogic::Binder::BerserkSystem;
  const float left = player().squad.BerserkActive && rage ? rage->BerserkSecondsRemaining() : 0;
  m_berserkDurationTimerText->text = MenuHelpers::frenzyTimeToString(left);
  // If the time runs out during a boss fight, the frenzy still lasts until the end of that fight.
  m_berserkTimerBarToggle->setActive(!m_berserkDurationTimerText->text.empty());
  if (left > 0) m_berserkTimerBar->fill = rage->shareLeft();
}

// Shows for two seconds what the switch AutoSummonBosses does now, because the switch has no label.
void FloorProgressionRibbon::showAutoSummonSetting() {
  SceneObject& words = AutoSummonBossesText->object();
  AutoSummonBossesText->text = L(m_bossesComeUncalled ? "HUD_BOSS_AUTO_SUMMON" : "HUD_BOSS_CALLED_BY_YOU");
  words.setActive(true);
  words.rect->alpha = 0;
  m_saying =
      Sequence().then(fadeTo(words, 1, 0.15)).wait(2).then(fadeTo(words, 0, 0.3)).hide(words).start(words);
}

void FloorProgressionRibbon::_BossBrawl() {
  playSound(AudioSourceType::SfxUi_BossBrawlButtonPress);
  if (!GameLogic::canCallBoss()) return;
  GameLogic::execute(GameLogic::CmdStartBossFight(GameLogic::BossSummonMethod::Player));
}

void FloorProgressionRibbon::OnForfeit() { GameLogic::CmdForfeitBoss(); }

void FloorProgressionRibbon::_AutoSummonBossesAuxButtonClicked() {
  if (activeRun()) player().settings.AutoSummonBosses ^= true;
}
}  // namespace PlayerView
