#include "ui/hud/floor_ribbon.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/formats/utf8.h"
#include "engine/loop/trace.h"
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
    if (!self || !GameLogic::isBossFight()) return App::BackKeyAnswer::NotMine;
    self->OnForfeit();  // does nothing in a frenzy
    // `Hidden` means that the back key has been handled, and that no button sound is played.
    return App::BackKeyAnswer::Hidden;
  });
}

void FloorProgressionRibbon::Initialise(int floor) {
  // In a frenzy, a district can end while the row still slides. Show what that animation would have shown.
  if (m_floor >= 0) Init();
  const int before = std::exchange(m_floor, floor);
  const auto animator = object().findHere<Animator>();
  m_counterShown = -1;
  if (floor == 0 || floor == before || before < 0) {
    animator->play("DistrictProgressionIdle");
    return Init();
  }
  fillFloorIcon(*After, floor + 1);
  animator->play("DistrictProgressionProgress");
}
void FloorProgressionRibbon::_OnDistrictProgressionFinished() { Init(); }

void FloorProgressionRibbon::Init() {
  if (!activeRun()) return;
  Before->setActive(m_floor > 0);
  if (m_floor > 0) fillFloorIcon(*Before, m_floor - 1);
  fillFloorIcon(*Now, m_floor);
  fillFloorIcon(*Next, m_floor + 1);
}

namespace {
// Returns the portrait of a city's boss, or one portrait for all other bosses; none if the district has no
// boss.
Sprite portraitForDistrict(int floor) {
  using namespace GameLogic::DistrictUtils;
  const std::string boss = getBossIdForDistrict(player(), floor);
  if (boss.empty() || (floor >= 30 && IsInTutorial(player(), activeRun()->Floor))) return {};
  return portraitOfBoss(DoesDistrictHaveACityBoss(player(), floor) ? boss : "boss_mech_v1");
}
}  // namespace

// Shows the portrait of the district's boss or, without one, the district's number.
void FloorProgressionRibbon::fillFloorIcon(SceneObject& icon, int floor) {
  const Sprite portrait = portraitForDistrict(floor);
  Image& image = *icon.child("Icon")->findHere<Image>();
  image.sprite = portrait;
  image.colour = m_darkenedColour;
  image.object().setActive(!portrait.empty());
  icon.child("Text")->findHere<SmartText>()->text = portrait.empty() ? std::to_string(floor + 1) : "";
}

void FloorProgressionRibbon::update() {
  if (!activeRun() || !activeRoom()) return;
  // A super frenzy counts up districts, but the run stays in one.
  const int floor = GameLogic::isSuperFrenzyActive()
                        ? int(GameLogic::Binder::SuperFrenzySystem->shownDistrict())
                        : activeRun()->Floor;
  if (floor != m_floor) Initialise(floor);
  Refresh();
  refreshFrenzyTimer();
  if (TimerButtonRoot->isSwitchedOn()) refreshTimerProgressBar();
  if (BossBarRoot->isSwitchedOn()) RefreshBossBar();
}

// Shows or hides what is about bosses, such as the boss's health and the button that calls the boss.
void FloorProgressionRibbon::Refresh() {
  const bool frenzy = player().squad.BerserkActive, bossFight = GameLogic::isBossFight();
  const auto& rage = GameLogic::Binder::BerserkSystem;
  const auto menus = Binder::System<MenuSystem>;
  const bool isCovered = menus && menus->topmostActiveMenuType() == data::MenuType::StackedPopupMenu;
  const bool call = GameLogic::canCallBoss() && !BossSummoningLocked && !isCovered &&
                    !(rage && rage->BerserkWillBecomeActive());
  if (call && !ChallengeButtonRoot->isSwitchedOn()) {
    CallFace->sprite = portraitOfBoss(activeRun()->BossId);
    playSound(AudioSourceType::SfxUi_BossBrawlButtonIntro);
    trace("BossCanBeCalled", {{"boss", activeRun()->BossId}});
    object().findHere<Animator>()->play("BossBrawl");
  }
  ChallengeButtonRoot->setActive(call);
  // In a frenzy, the next boss can come before the bar of the last one has disappeared.
  const bool isShown = BossBarRoot->isSwitchedOn() && m_districtOfBossBar == activeRun()->Floor;
  if (bossFight && !isShown) InitialiseBossBar();
  BossBarRoot->setActive(bossFight);
  // In a boss train, the squad fights only bosses: hide the number of remaining defenders.
  TimerButtonRoot->setActive(!bossFight && !call && !player().progress.BossTrain.Active);
  m_forfeitButton->setActive(GameLogic::canForfeitBoss());
  AutoSummonBossesRoot->setActive(!bossFight && !call && !frenzy &&
                                  isUnlocked(data::FeatureType::AutoSummon));
  AutoSummonBossesToggle->sprite = player().settings.AutoSummonBosses ? "switch-on" : "switch-off";
  Now->child("Icon")->findHere<Image>()->colour = bossFight ? Colour() : m_darkenedColour;
}

void FloorProgressionRibbon::InitialiseBossBar() {
  m_districtOfBossBar = activeRun()->Floor;
  BossBarTitle->setTranslatedText([boss = activeRun()->BossId] { return upperCase(nameOfBoss(boss)); });
  BossBar->setNormalizedValue(m_bossShown = 1);
}

void FloorProgressionRibbon::refreshTimerProgressBar() {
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
void FloorProgressionRibbon::RefreshBossBar() {
  const auto left = float(GameLogic::healthLeftToBosses());
  // If no boss is alive, the bar is full before the boss arrives, and empty after its defeat.
  const float share = left > 0 ? std::clamp(left, 0.075f, 1.f) : activeRoom()->CompletionTriggered ? 0 : 1;
  if (std::exchange(m_bossShown, share) == share) return;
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
