#include "view/audio/soundtrack.h"

#include <algorithm>
#include <array>

#include "core/root/binder.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/menu_content_type.h"
#include "data/looks/sounds.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioSourceType, data::MenuType;
using Fight = SoundSituation::Fight;
using Mix = AudioMixerSnapshotType;
namespace DistrictUtils = GameLogic::DistrictUtils;

AudioSourceType musicFor(const SoundSituation& now) {
  using enum AudioSourceType;
  const bool hasBoss = now.fight == Fight::BossComes || now.fight == Fight::Boss;
  // The music of a frenzy goes on under screens. Only the silence before a ceremony interrupts it.
  if (now.screen && (!now.rages || *now.screen == UNSPECIFIED)) return *now.screen;
  if (now.fight == Fight::SquadLies) return data::soundNamed("Music_KnockedOut");
  if (now.fight == Fight::NotBegun || now.fight == Fight::SquadLeaves) return UNSPECIFIED;
  if (now.rages) return hasBoss ? SfxBerserk_Music_Boss_Loop : SfxBerserk_Music_Main_Loop;
  if (now.fight == Fight::Boss) return Music_Boss;
  if (now.fight == Fight::Street) return now.inHunt ? Music_Gameplay_Bosshunt : Music_Gameplay;
  return UNSPECIFIED;  // no music: a jingle plays, or the squad has given up the boss fight
}

// Returns the mixer's snapshot for this situation, such as `Menu`, in which the fight is softer.
Mix mixFor(const SoundSituation& now) {
  if (now.menu.menu == MenuType::FullscreenAdMenu) return Mix::Clip;
  if (now.fight == Fight::NotBegun) return Mix::Startup;
  if (now.fight == Fight::SquadLies) return Mix::KnockedDown;
  // The fanfare after a boss must be heard until the reward ceremony opens.
  const bool isFanfare = now.fight == Fight::BossFell && now.menu.menu != MenuType::RewardCeremonyMenu;
  // Do not lower the sounds of the fight while the options are open: the player sets their volume there.
  const bool isNear = now.menu.menu == MenuType::NONE || now.worldIsNear || isFanfare ||
                      now.menu.content == data::MenuContentType::OptionsContent;
  if (!isNear) return Mix::Menu;
  if (now.fight == Fight::BossComes || now.fight == Fight::Boss || now.fight == Fight::BossFell)
    return Mix::Boss;
  return now.rages ? Mix::Frenzy : Mix::Gameplay;
}

// ---- Music and mix for the current situation

namespace {
// Returns none between two runs: the music of the previous phase then goes on.
std::optional<Fight> currentFightPhase() {
  using GameLogic::GameplayState, GameLogic::RoomEndCondition;
  const auto run = GameLogic::activeRun();
  const auto state = run ? run->CurrentGameplayState : GameplayState::ENDED;
  if (state == GameplayState::RETIREMENT) return Fight::SquadLeaves;
  if (state == GameplayState::UNDETERMINED || state == GameplayState::ENDED ||
      state == GameplayState::START_POST_RETIREMENT || !run->ActiveRoom)
    return {};
  const GameLogic::Room& room = *run->ActiveRoom;
  if (!room.MainBossSummoned) return Fight::Street;
  if (!room.CompletionTriggered) return state == GameplayState::BOSS_START ? Fight::BossComes : Fight::Boss;
  switch (room.EndCondition) {
    case RoomEndCondition::FAIL: return Fight::SquadLies;
    case RoomEndCondition::BOSS_FORFEIT: return Fight::BossStays;
    case RoomEndCondition::NORMAL_COMPLETION:
      return Fight::BossFell;  // the fight stays in this phase until the next district begins
    case RoomEndCondition::BERSERK_COMPLETION: break;
  }
  return Fight::Street;
}

// Whether the jingle of the boss's arrival still plays. The music of the fight begins after its last bar.
bool isBossAnnounced() {
  constexpr double lastBarEnds = 3.7;  // seconds from the start of the jingle; its echo is longer
  const auto jingle = Binder::AudioSystem->getFirstPlayingAudioSource(AudioSourceType::Music_JingleBoss);
  return jingle && jingle->AudioSource->time() < lastBarEnds;
}
}  // namespace

// Whether the fight against the boss is at its height: the boss charges a skill, or has lost two thirds of
// its health.
bool Soundtrack::isClimax() {
  constexpr float weak = 1 / 3.f;   // share of the boss's health
  constexpr double lastsFor = 2.5;  // seconds after a charge, so that the boss's blow belongs to it
  const auto boss = GameLogic::getFirstAliveBoss();
  if (!boss) return false;
  if (boss->CurrentHpNormalized() < weak || GameLogic::Binder::SkillBreakSystem->activeCharge())
    m_climaxEnds = clock().time + lastsFor;
  return clock().time < m_climaxEnds;
}

// Plays the last chord of a frenzy when it ends.
void Soundtrack::followFrenzy() {
  const auto& player = GameLogic::Binder::GameState.Player;
  const bool rages = player && player->squad.BerserkActive;
  if (std::exchange(m_isFrenzy, rages) && !rages && !m_fanfare.on())
    playSound(data::soundNamed("Music_JingleFrenzyEnds"));
}

SoundSituation Soundtrack::now() {
  m_fight = currentFightPhase().value_or(m_fight);
  const auto& player = GameLogic::Binder::GameState.Player;
  SoundSituation moment{.fight = m_fight, .menu = m_menu, .worldIsNear = worldIsNear.on()};
  if (m_fight == Fight::Boss && isBossAnnounced()) moment.fight = Fight::BossComes;
  if (m_fanfare.on() && m_fight == Fight::Street) moment.fight = Fight::BossFell;
  // Play the street's music after the fanfare, although the next district has not begun.
  if (!m_fanfare.on() && m_fight == Fight::BossFell) moment.fight = Fight::Street;
  // If sounds are off, no jingle plays, so the music need not be silent for it.
  if (player && !player->settings.SoundEnabled) {
    if (moment.fight == Fight::BossComes) moment.fight = Fight::Boss;
    if (moment.fight == Fight::BossFell) moment.fight = Fight::Street;
  }
  // In a frenzy, only the victory that ends it has a fanfare.
  moment.rages = player && player->squad.BerserkActive && !m_fanfare.on();
  moment.inHunt = player && player->IsInBossHunt();
  if (!m_ofScreens->empty()) moment.screen = m_ofScreens->back();
  return moment;
}

void Soundtrack::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &Soundtrack::onGameStateInitialized);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &Soundtrack::onGameplayStateChanged);
  on(GameLogic::gameplayEvents().RoomCompleted, &Soundtrack::onRoomCompleted);
  on(viewEvents().MenuShowStarted, &Soundtrack::onMenuShowStarted);
  on(viewEvents().MenuChanged, &Soundtrack::onMenuChanged);
}

void Soundtrack::onGameStateInitialized() {
  m_fight = Fight::NotBegun;
  m_isHuntOn = false;
  m_isFrenzy = false;
}

void Soundtrack::update() {
  AudioSystem& audio = *Binder::AudioSystem;
  if (audio.isInBackground()) return;
  followFrenzy();
  const SoundSituation moment = now();
  // While the game goes to a hunt or comes back, the music from before goes on until the curtain closes.
  const bool isOnTheWay = moment.fight == Fight::NotBegun && !moment.screen && m_music;
  const AudioSourceType music = App::Binder::HardResetRunning.on() ? AudioSourceType::UNSPECIFIED
                                : isOnTheWay                       ? *m_music
                                                                   : musicFor(moment);
  if (std::exchange(m_music, music) != music) audio.playMusic(music);
  audio.isClimax = isClimax();
  const Mix mix = mixFor(moment);
  if (mix == m_mix) return;
  m_mix = mix;
  const bool isAtOnce = mix == Mix::Startup || mix == Mix::Clip;
  audio.transitionToSnapshot(mix, isAtOnce ? 0 : AudioSystem::FADE_DURATION_AGGRESSIVE);
}

void Soundtrack::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  const auto run = GameLogic::activeRun();
  if (to == ROOM_COMPLETION && !run->isTutorialDungeon() &&
      run->ActiveRoom->EndCondition == GameLogic::RoomEndCondition::NORMAL_COMPLETION)
    start(playVictoryFanfare());
  if (to != BOSS_START) return;
  if (GameLogic::player().squad.BerserkActive) return playSound(AudioSourceType::SfxUi_BannerAnnounceBoss);
  constexpr float silence = 0.4f;  // seconds until the jingle. From now on, it lowers everything else
  playSound(m_isHuntOn ? data::soundNamed("Music_JingleNextBoss") : AudioSourceType::Music_JingleBoss,
            {.DelayMin = silence, .DelayMax = silence});
}

void Soundtrack::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  const auto run = GameLogic::activeRun();
  if (!room || !run || run->isTutorialDungeon()) return;
  const bool isWon = room->EndCondition == NORMAL_COMPLETION || room->EndCondition == BERSERK_COMPLETION;
  if (room->MainBossSummoned && isWon) m_isHuntOn = GameLogic::player().IsInBossHunt();
  if (room->MainBossSummoned && room->EndCondition == BERSERK_COMPLETION) {
    // The music of the frenzy goes on. Play the jingle late and loudly, or the boss's fall would drown it.
    constexpr float bossHasFallen = 1;  // seconds of real time
    playSound(data::soundNamed("Music_JingleBossBeaten"),
              {.DelayMin = bossHasFallen, .DelayMax = bossHasFallen, .VolumeMultiplier = 1.6f});
  }
  if (!room->MainBossSummoned && room->EndCondition == NORMAL_COMPLETION)
    playSound(data::soundNamed("Music_JingleDistrictWon"));
}

AudioSourceType Soundtrack::chooseJingleOfDefeat(int district) {
  const bool isAgain = std::exchange(m_lostDistrict, district) == district;
  return data::soundNamed(isAgain ? "Music_JingleDefeatAgain" : "Music_JingleDefeat");
}

Routine<> Soundtrack::playVictoryFanfare() {
  // Seconds from the boss's fall until the monster cheers, and until the music of the street begins.
  constexpr double monsterCheersAt = 0.5, fanfareEnds = 3.5;
  // The fanfare starts so many seconds later, of real time. So its great chord comes when the boss hits the
  // ground.
  constexpr float bossIsHeardFor = 0.25;
  const Token alone = m_fanfare.hold();
  // The jingle of the boss's arrival still plays if the boss falls within a few seconds.
  Binder::AudioSystem->fadeOutAudioSources(AudioSourceType::Music_JingleBoss, bossIsHeardFor);
  playSound(AudioSourceType::Music_JingleVictory, {.DelayMin = bossIsHeardFor, .DelayMax = bossIsHeardFor});
  co_await seconds(monsterCheersAt);
  if (const auto monster = GameLogic::activeMonster()) PlayMonsterVictory(monster->Prefab());
  co_await seconds(fanfareEnds - monsterCheersAt);
}

// ---- Music of screens

Token Soundtrack::play(AudioSourceType music) {
  const auto mine = m_ofScreens->insert(m_ofScreens->end(), music);
  return Token([all = m_ofScreens, mine] { all->erase(mine); });
}

Token playScreenMusic(AudioSourceType music) {
  const auto soundtrack = Binder::System<Soundtrack>;
  return soundtrack ? soundtrack->play(music) : Token();
}

Token keepWorldLoud() {
  const auto soundtrack = Binder::System<Soundtrack>;
  return soundtrack ? soundtrack->worldIsNear.hold() : Token();
}
}  // namespace PlayerView
