#include "data/config/audio.h"

#include <set>

#include "core/root/binder.h"
#include "data/characters/prefabs.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/menu_content_type.h"
#include "data/looks/sounds.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/sound/sound_player.h"
#include "engine/system/preferences.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/skill_break_system.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "player/profile/hero_stats.h"
#include "seen_fight.h"
#include "ui/stage/event_mode_transition_effect.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/audio/sound_settings.h"
#include "view/audio/soundtrack.h"

namespace {
using data::AudioGroupType, data::AudioSourceType;
using Snapshot = PlayerView::AudioMixerSnapshotType;

struct AudioSystemTest : testing::Test, SeenFight {
  PlayerView::AudioSystem& audio = *View::AudioSystem;

  void wait(double seconds) { frames(int(seconds * 50)); }
  std::string music() const {
    const auto source = audio.GetActiveMusicSource();
    return source ? std::string(source->clip) : "";
  }
  int playing(AudioGroupType group) const { return audio.numberOfSfxAudioGroupPlaying(group); }
  void winBossFight() {
    room.MainBossSummoned = room.CompletionTriggered = true;
    room.EndCondition = GameLogic::RoomEndCondition::NORMAL_COMPLETION;
    GameLogic::gameplayEvents().GameplayStateChanged({}, GameLogic::GameplayState::ROOM_COMPLETION);
  }
};
}  // namespace

TEST_F(AudioSystemTest, EqualSoundsAreLimitedAndReturnToThePool) {
  constexpr auto shot = AudioGroupType::SfxGameplay_Soldier_Rifle_Attack_fire;
  for (int i = 0; i < 30; ++i) audio.playSfxGrp(shot);
  EXPECT_EQ(playing(shot), 1) << "levels.txt limits how soon the same sound starts again";
  frames(500);
  EXPECT_EQ(playing(shot), 0);
  EXPECT_EQ(View::PersistentAudioSourcePool->takenCount(), 0);
}

TEST_F(AudioSystemTest, TheSettingsTurnOffSoundsAndMusic) {
  player.settings.SoundEnabled = false;
  for (auto sound : {AudioSourceType::SfxUi_Revive, AudioSourceType::Music_JingleBoss,
                     data::soundNamed("SfxGameplay_DinoStep"), AudioSourceType::Atmos_Event})
    audio.playSfx(sound);
  EXPECT_EQ(View::PersistentAudioSourcePool->takenCount(), 0);
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(2);
  EXPECT_EQ(music(), "boss");
  player.settings.MusicEnabled = false;
  wait(2);
  EXPECT_EQ(music(), "");
  player.settings.MusicEnabled = true;
  wait(2);
  EXPECT_EQ(music(), "boss") << "turning music on again continues the last piece";
}

TEST(AudioGroup, EachSoundOfAGroupPlaysBeforeOneRepeats) {
  Random chance(1);
  const auto& sounds =
      App::ConfigAudio::SFX_AUDIO_GROUP(AudioGroupType::SfxGameplay_Soldier_Rifle_Attack_fire);
  PlayerView::AudioGroup group(sounds, chance);
  group.GetNextAst();
  for (size_t i = 2; i < sounds.size(); ++i) group.GetNextAst();
  for (int round = 0; round < 5; ++round) {
    std::set<AudioSourceType> heard;
    for (size_t i = 0; i < sounds.size(); ++i) heard.insert(group.GetNextAst());
    EXPECT_EQ(heard.size(), sounds.size());
  }
  PlayerView::AudioGroup alone({AudioSourceType::SfxUi_Revive}, chance);
  EXPECT_EQ(alone.GetNextAst(), AudioSourceType::SfxUi_Revive);
}

TEST_F(AudioSystemTest, AFadingSoundDoesNotAffectTheNextOneOnItsSource) {
  const auto roar = data::soundNamed("SfxGameplay_DinoCheer");
  audio.playSfx(roar);
  audio.fadeOutAudioSources(roar, 5);
  audio.PitchOutAudioSources(roar, 5);
  audio.stopAudioSources(roar);
  frames(2);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(roar), 0);
  wait(1);
  audio.playSfx(AudioSourceType::SfxUi_Revive);
  const auto next = audio.getFirstPlayingAudioSource(AudioSourceType::SfxUi_Revive);
  const float pitch = next->AudioSource->pitch;
  frames(10);
  EXPECT_EQ(next->AudioSource->volume, next->OrigVolume);
  EXPECT_EQ(next->AudioSource->pitch, pitch);
}

TEST_F(AudioSystemTest, EachSkillOfABossHasItsOwnSignal) {
  auto& boss = defender({0, 0, 5}, "gorilla_boss");
  boss.IsBoss = true;
  for (size_t skill : {0, 1, 2}) {
    boss.ChargedSkill = *boss.Skills.at(skill);
    GameLogic::skillEvents().CharacterSkillChargeUpStarted(&boss, 1, 0.5f);
    const auto signal = data::soundNamed("SfxGameplay_BossChargeUp" + std::to_string(skill + 1));
    const auto source = audio.getFirstPlayingAudioSource(signal);
    ASSERT_TRUE(source);
    EXPECT_EQ(std::string(source->AudioSource->clip), "boss_charges_" + std::to_string(skill + 1));
    wait(2);
  }
}

TEST_F(AudioSystemTest, MusicChangesToTheLastPieceThatWasAskedFor) {
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(1);
  ASSERT_EQ(music(), "boss");
  audio.playMusic(AudioSourceType::SfxBerserk_Music_Main_Loop);
  wait(0.1);
  audio.playMusic(AudioSourceType::Music_Gacha_Summoning_Loop);
  audio.playMusic(AudioSourceType::Music_Supplies_Loop);
  wait(0.5);
  EXPECT_EQ(music(), "frenzy") << "a change of music that has begun is finished";
  wait(1);
  EXPECT_EQ(music(), "market") << "only the latest request is played next";
}

TEST_F(AudioSystemTest, TheStreetsMusicContinuesInANewMood) {
  dungeon.MoodId = "Mood_Garden_1";
  audio.playMusic(AudioSourceType::Music_Gameplay);
  wait(5);
  dungeon.MoodId = "Mood_Beach_1";
  wait(30);
  ASSERT_EQ(music(), "garden") << "a piece has begun only now, and must not end so soon";
  dungeon.MoodId = "Mood_Garden_1";
  wait(15);
  dungeon.MoodId = "Mood_Beach_1";
  wait(2);
  EXPECT_EQ(music(), "garden") << "the squad may only pass through this district";
  wait(4);
  EXPECT_EQ(music(), "garden") << "its melody has not ended";
  wait(4);
  EXPECT_EQ(music(), "beach");
  const double heard = audio.GetActiveMusicSource()->time();
  EXPECT_LT(heard, 5) << "a piece begins with its first melody";
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(3);
  audio.playMusic(AudioSourceType::Music_Gameplay);
  wait(1);
  EXPECT_EQ(music(), "beach");
  EXPECT_NEAR(audio.GetActiveMusicSource()->time(), heard + 1.5, 0.6)
      << "the street's music continues where the boss interrupted it";
  audio.playMusic(AudioSourceType::Music_Boss);
  wait(3);
  dungeon.MoodId = "Mood_Garden_1";
  audio.playMusic(AudioSourceType::Music_Gameplay);
  wait(1);
  EXPECT_EQ(music(), "garden") << "after a boss, the next district begins with its own music";
}

TEST_F(AudioSystemTest, AScreensPiecesTakeTurnsAndGoOnWhereTheyStopped) {
  const auto visit = [&](double seconds, AudioSourceType after) {
    audio.playMusic(after);
    wait(2);
    audio.playMusic(AudioSourceType::Music_Gacha_Summoning_Loop);
    wait(seconds);
    return std::pair(music(), audio.GetActiveMusicSource()->time());
  };
  constexpr auto street = AudioSourceType::Music_Gameplay, boss = AudioSourceType::Music_Boss;
  EXPECT_EQ(visit(1, street).first, "menu") << "the screen's music begins at once";
  audio.playMusic(street);
  wait(25);
  EXPECT_EQ(music(), "garden") << "and ends with the visit";
  const auto [first, reached] = visit(30, boss);
  EXPECT_EQ(first, "menu");
  EXPECT_EQ(visit(70, boss).first, "evening") << "a piece does not change during a visit";
  const auto [again, goesOn] = visit(30, boss);
  EXPECT_EQ(again, "menu");
  EXPECT_NEAR(goesOn, reached + 30, 1) << "it goes on where the first visit ended";
}

TEST_F(AudioSystemTest, AFrenzyKeepsItsMusicUntilItsLastChord) {
  const auto lastChord = data::soundNamed("Music_JingleFrenzyEnds");
  GameLogic::Binder::BerserkSystem->setSavedSeconds(1000);
  player.squad.BerserkActive = true;
  wait(30);
  EXPECT_EQ(music(), "frenzy");
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(lastChord), 0);
  player.squad.BerserkActive = false;
  wait(0.5);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(lastChord), 1);
}

TEST_F(AudioSystemTest, MoreInstrumentsJoinTheMusicWhenABossIsNearlyBeaten) {
  room.MainBossSummoned = true;
  auto& enemy = defender({3, 0, 0}, "boss_alarm_clock");
  enemy.IsBoss = true;
  const auto added = [this]() -> Ref<AudioSource> {
    for (auto& source : audio.object().findAllWithin<AudioSource>()) {
      if (std::string(source->clip) == "boss_climax" && source->isPlaying()) return source;
    }
    return {};
  };
  wait(5);
  ASSERT_EQ(music(), "boss");
  EXPECT_FALSE(added());
  enemy.CurrentHp = 0.2 * enemy.MaxLife();
  wait(2);
  ASSERT_TRUE(added());
  EXPECT_NEAR(added()->time(), audio.GetActiveMusicSource()->time(), 0.02);
  enemy.CurrentHp = enemy.MaxLife();
  wait(5);
  EXPECT_FALSE(added());
}

TEST_F(AudioSystemTest, TheMusicOfABossFightFollowsItsJingle) {
  room.MainBossSummoned = true;
  audio.playSfx(AudioSourceType::Music_JingleBoss);
  wait(3);
  EXPECT_EQ(music(), "");
  wait(2);
  EXPECT_EQ(music(), "boss");
}

TEST_F(AudioSystemTest, AVictoryInAFrenzyIsHeardWithTheMusic) {
  room.MainBossSummoned = room.CompletionTriggered = true;
  room.EndCondition = GameLogic::RoomEndCondition::BERSERK_COMPLETION;
  GameLogic::gameplayEvents().RoomCompleted(&room);
  wait(0.7);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(data::soundNamed("Music_JingleBossBeaten")), 1);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::Music_JingleVictory), 0);
}

TEST_F(AudioSystemTest, AQuickVictoryHasItsFanfareAndThenTheStreet) {
  dungeon.MoodId = "Mood_Garden_1";
  room.MainBossSummoned = true;
  audio.playSfx(AudioSourceType::Music_JingleBoss);
  wait(2);
  winBossFight();
  wait(1);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::Music_JingleBoss), 0);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::Music_JingleVictory), 1);
  EXPECT_EQ(music(), "");
  wait(4);
  EXPECT_EQ(music(), "garden") << "the next district has not begun";
  EXPECT_EQ(nameOf(audio.activeSnapshot()), nameOf(Snapshot::Gameplay));
}

TEST_F(AudioSystemTest, ADistrictWithoutABossEndsWithACallOfTheBand) {
  const auto call = data::soundNamed("Music_JingleDistrictWon");
  // The game has recorded the victory before it raises the event.
  GameLogic::player().progress.recordReachedDistrict(GameLogic::activeRun()->Floor + 1);
  room.EndCondition = GameLogic::RoomEndCondition::BERSERK_COMPLETION;
  GameLogic::gameplayEvents().RoomCompleted(&room);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(call), 0)
      << "in a frenzy, districts follow each other too quickly";
  room.EndCondition = GameLogic::RoomEndCondition::NORMAL_COMPLETION;
  GameLogic::gameplayEvents().RoomCompleted(&room);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(call), 1);
}

TEST_F(AudioSystemTest, EachFightBeginsWithAnotherMelody) {
  constexpr double melody = 14.4;  // seconds
  for (double begins : {0.0, melody, 2 * melody}) {
    audio.playMusic(AudioSourceType::Music_Boss);
    wait(5);
    EXPECT_NEAR(audio.GetActiveMusicSource()->time(), begins + 5, 0.2);
    audio.stopMusic();
    wait(2);
  }
}

TEST_F(AudioSystemTest, ThePiecesOfFrenziesTakeTurnsWithoutInterruptingTheBeat) {
  constexpr auto street = AudioSourceType::SfxBerserk_Music_Main_Loop;
  GameLogic::Binder::BerserkSystem->setSavedSeconds(1000);
  audio.playMusic(street);
  wait(30);
  const auto first = audio.GetActiveMusicSource();
  audio.playMusic(AudioSourceType::SfxBerserk_Music_Boss_Loop);
  wait(25);
  EXPECT_EQ(music(), "frenzy") << "a boss does not change the music";
  double before = 0;
  for (; music() == "frenzy" && before < 80; wait(0.02)) before = first->time();
  ASSERT_EQ(music(), "rage");
  constexpr double melody = 12.8;  // seconds
  EXPECT_NEAR(std::remainder(audio.GetActiveMusicSource()->time() - before, melody), 0, 0.1);
  EXPECT_NEAR(std::remainder(before, melody), 0, 1) << "a melody is played to its end";
  audio.stopMusic();
  wait(2);
  audio.playMusic(street);
  wait(2);
  EXPECT_EQ(music(), "frenzy") << "the next frenzy begins with the other piece";
}

TEST_F(AudioSystemTest, DrumsReplaceTheMusicOnTheWayToAHunt) {
  using PlayerView::EventModeTransitionEffect;
  const auto curtain = [this] {
    const auto made =
        resources().instantiate("Prefabs/UI/ScreenTransitions/EventModeTransitionEffect", scene.root());
    const Ref effect = made->findHere<EventModeTransitionEffect>();
    static_cast<App::ISplash&>(*effect).begin(App::GameLoadType::SwitchToBossHunt);
    return effect;
  };
  wait(1);
  ASSERT_EQ(music(), "garden");
  const Token leavesCity = App::Binder::HardResetRunning.hold();
  const auto closes = curtain();
  wait(1);
  EXPECT_EQ(music(), "") << "the hard reset would cut it off";
  EXPECT_TRUE(closes->m_drums->isPlaying() && !closes->m_drums->mute);
  static_cast<App::ISplash&>(*closes).AnimateHide();
  wait(0.4);
  EXPECT_LT(closes->m_drums->volume, 0.5);
  player.settings.MusicEnabled = false;
  EXPECT_TRUE(curtain()->m_drums->mute);
}

TEST_F(AudioSystemTest, ALongStayBringsOtherMusic) {
  const auto stay = [&](AudioSourceType street, std::string_view mood, std::vector<std::string> expected) {
    dungeon.MoodId = mood;
    audio.playMusic(street);
    wait(4);
    std::vector<std::string> heard{music()};
    for (int second = 0; second < 600 && heard.size() < expected.size(); ++second) {
      wait(1);
      if (music() != heard.back()) heard.push_back(music());
    }
    EXPECT_EQ(heard, expected) << mood;
  };
  stay(AudioSourceType::Music_Gameplay, "Mood_Garden_1", {"garden", "day", "garden", "evening", "garden"});
  stay(AudioSourceType::Music_Gameplay_Bosshunt, "Mood_Beach_1", {"heat", "beach", "heat"});
}

TEST_F(AudioSystemTest, AChargingBossIsHeardAboveTheFight) {
  const auto house = data::soundNamed("SfxGameplay_BuildingCollapsingLarge");
  audio.playSfx(house);
  const auto source = audio.getFirstPlayingAudioSource(house);
  const float usual = source->AudioSource->volume;
  auto& boss = defender({3, 0, 0}, "gorilla");
  boss.IsBoss = true;
  GameLogic::skillEvents().CharacterSkillChargeUpStarted(boss, 1.5f, 0.5f);
  for (double moment : {0.2, 0.6}) {  // during the common signal, and during the boss's own voice
    wait(moment);
    EXPECT_LT(source->AudioSource->volume, 0.6f * usual) << moment;
  }
  wait(1);
  EXPECT_GT(source->AudioSource->volume, 0.65f * usual) << "it comes back before the charge ends";
  audio.stopAudioSources(PlayerView::bossSound(boss.Prefab(), "Charges"));
  frames(2);
  GameLogic::skillEvents().CharacterSkillChargeUpStarted(boss, 0.5f, 0.5f);
  const auto voice = audio.getFirstPlayingAudioSource(PlayerView::bossSound(boss.Prefab(), "Charges"));
  ASSERT_TRUE(voice);
  EXPECT_GT(voice->AudioSource->pitch, 1.2f) << "the voice of a short charge rises faster";
}

TEST_F(AudioSystemTest, UnimportantNoiseDoesNotBeginDuringABlow) {
  const auto step = data::soundNamed("SfxGameplay_DinoStep"), blow = data::soundNamed("SfxGameplay_DinoHit");
  audio.playSfx(blow);
  audio.playSfx(step);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(step), 0);
  wait(1);
  audio.playSfx(step);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(step), 1);
}

TEST_F(AudioSystemTest, NoiseGetsQuietJustBeforeABossStrikesButTheMelodyGoesOn) {
  room.MainBossSummoned = true;
  auto& boss = defender({3, 0, 0});
  boss.IsBoss = true;
  wait(1);
  GameLogic::skillEvents().CharacterSkillChargeUpStarted(boss, 1.5f, 0.5f);
  wait(1.75);
  const auto house = data::soundNamed("SfxGameplay_BuildingCollapsingLarge");
  audio.playSfx(house);
  const auto source = audio.getFirstPlayingAudioSource(house);
  ASSERT_TRUE(source);
  const float before = source->AudioSource->volume;
  wait(0.2);
  EXPECT_LT(source->AudioSource->volume, 0.8f * before);
  EXPECT_LT(audio.mixer().musicDucking, 4);
}

TEST_F(AudioSystemTest, ACriticalHitSoonAfterAnotherSoundsLikeAnOrdinaryBlow) {
  auto& dino = monster("dino");
  auto& soldier = defender({3, 0, 0});
  const auto expectHeard = [&](int critical, int ordinary) {
    GameLogic::combatEvents().CharacterMeleeAttackContact(
        {.source = dino, .target = soldier, .critted = true});
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(data::soundNamed("SfxGameplay_DinoHitCrit")), critical);
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(data::soundNamed("SfxGameplay_DinoHit")), ordinary);
  };
  expectHeard(1, 0);
  expectHeard(1, 1);
}

TEST_F(AudioSystemTest, EachThirdBlowAndTheLastOneAreHeavy) {
  auto& dino = monster("dino");
  auto& soldier = defender({3, 0, 0});
  const auto heavy = data::soundNamed("SfxGameplay_DinoHitHeavy");
  for (const int blow : {1, 2, 3}) {
    dino.AttackSourceCounter = blow;
    GameLogic::combatEvents().CharacterMeleeAttackContact({.source = dino, .target = soldier});
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(heavy), blow == 3);
  }
  wait(3);
  GameLogic::combatEvents().CharacterKilled({.target = soldier, .killer = dino});
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(heavy), 1);
}

// The music depends only on the present situation, not on what has played before.
TEST(Soundtrack, EachSituationHasItsMusicAndMix) {
  using namespace PlayerView;
  using enum AudioSourceType;
  using Fight = SoundSituation::Fight;
  using data::MenuType, data::MenuContentType;
  const MenuPlace shop{.menu = MenuType::ThinPopupMenu}, ad{.menu = MenuType::FullscreenAdMenu},
      options{.menu = MenuType::ThinPopupMenu, .content = MenuContentType::OptionsContent},
      prizes{.menu = MenuType::RewardCeremonyMenu};
  const auto knockedOut = data::soundNamed("Music_KnockedOut");
  struct {
    std::string_view what;
    SoundSituation now;
    AudioSourceType music;
    Snapshot mix;
  } const moments[] = {
      {"the game comes up", {}, UNSPECIFIED, Snapshot::Startup},
      {"the street", {.fight = Fight::Street}, Music_Gameplay, Snapshot::Gameplay},
      {"a hunt", {.fight = Fight::Street, .inHunt = true}, Music_Gameplay_Bosshunt, Snapshot::Gameplay},
      {"a rage", {.fight = Fight::Street, .rages = true}, SfxBerserk_Music_Main_Loop, Snapshot::Frenzy},
      {"its boss", {.fight = Fight::Boss, .rages = true}, SfxBerserk_Music_Boss_Loop, Snapshot::Boss},
      {"an offer in a rage",
       {.fight = Fight::Street, .rages = true, .screen = Music_Supplies_Loop, .menu = shop},
       SfxBerserk_Music_Main_Loop,
       Snapshot::Menu},
      {"a boss comes", {.fight = Fight::BossComes}, UNSPECIFIED, Snapshot::Boss},
      {"he fights", {.fight = Fight::Boss}, Music_Boss, Snapshot::Boss},
      {"an offer in his fight",
       {.fight = Fight::Boss, .screen = Music_Supplies_Loop, .menu = shop},
       Music_Supplies_Loop,
       Snapshot::Menu},
      {"he has fallen", {.fight = Fight::BossFell}, UNSPECIFIED, Snapshot::Boss},
      {"a page in his fanfare", {.fight = Fight::BossFell, .menu = shop}, UNSPECIFIED, Snapshot::Boss},
      {"his chest in it", {.fight = Fight::BossFell, .menu = prizes}, UNSPECIFIED, Snapshot::Menu},
      {"the squad retreats", {.fight = Fight::BossStays}, UNSPECIFIED, Snapshot::Gameplay},
      {"he has won", {.fight = Fight::SquadLies}, knockedOut, Snapshot::KnockedDown},
      {"and somebody shops", {.fight = Fight::SquadLies, .menu = shop}, knockedOut, Snapshot::KnockedDown},
      {"or sees a clip", {.fight = Fight::SquadLies, .menu = ad}, knockedOut, Snapshot::Clip},
      {"the street behind a page", {.fight = Fight::Street, .menu = shop}, Music_Gameplay, Snapshot::Menu},
      {"behind the settings", {.fight = Fight::Street, .menu = options}, Music_Gameplay, Snapshot::Gameplay},
      {"somebody evolves",
       {.fight = Fight::Street, .screen = UNSPECIFIED, .menu = shop, .worldIsNear = true},
       UNSPECIFIED,
       Snapshot::Gameplay},
      {"a new beginning", {.fight = Fight::SquadLeaves}, UNSPECIFIED, Snapshot::Gameplay}};
  for (auto& [what, now, music, mix] : moments) {
    EXPECT_EQ(nameOf(musicFor(now)), nameOf(music)) << what;
    EXPECT_EQ(nameOf(mixFor(now)), nameOf(mix)) << what;
  }
}

TEST_F(AudioSystemTest, ClosingAScreenRestoresTheMusic) {
  using PlayerView::playScreenMusic, PlayerView::viewEvents;
  const auto expectHeard = [&](AudioSourceType wanted, Snapshot mix, std::string_view when) {
    frames(2);
    EXPECT_EQ(nameOf(audio.GetTargetMusic()), nameOf(wanted)) << when;
    EXPECT_EQ(nameOf(audio.activeSnapshot()), nameOf(mix)) << when;
  };
  const PlayerView::MenuPlace page{.menu = data::MenuType::ThinPopupMenu};
  room.MainBossSummoned = true;
  expectHeard(AudioSourceType::Music_Boss, Snapshot::Boss, "a boss fights");
  Token shop = playScreenMusic(AudioSourceType::Music_Gacha_Summoning_Loop),
        offer = playScreenMusic(AudioSourceType::Music_Supplies_Loop);
  expectHeard(AudioSourceType::Music_Supplies_Loop, Snapshot::Boss, "an offer lies over the shop");
  offer.release();
  expectHeard(AudioSourceType::Music_Gacha_Summoning_Loop, Snapshot::Boss, "the shop again");
  shop.release();
  expectHeard(AudioSourceType::Music_Boss, Snapshot::Boss, "the boss again");

  room.CompletionTriggered = true;
  room.EndCondition = GameLogic::RoomEndCondition::FAIL;
  viewEvents().MenuShowStarted(page);
  expectHeard(data::soundNamed("Music_KnockedOut"), Snapshot::KnockedDown, "he has won");
  room.MainBossSummoned = room.CompletionTriggered = false;
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Menu, "the fight begins anew behind a panel");
  viewEvents().MenuChanged(page, {});
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Gameplay, "it closes");

  winBossFight();
  shop = playScreenMusic(AudioSourceType::Music_Supplies_Loop);
  wait(5);
  shop.release();
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Gameplay, "the next district has not begun");
  viewEvents().MenuShowStarted(page);
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Menu, "nor does it behind a page");
  viewEvents().MenuChanged(page, {});
  player.settings.SoundEnabled = false;
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Gameplay,
              "nobody waits for a jingle he does not hear");
  player.settings.SoundEnabled = true;
  room.MainBossSummoned = room.CompletionTriggered = false;
  expectHeard(AudioSourceType::Music_Gameplay, Snapshot::Gameplay, "it has");
}

TEST_F(AudioSystemTest, MusicIsQuieterDuringAmbientSounds) {
  Mixer& mixer = audio.mixer();
  audio.PlayAmbient(AudioSourceType::Atmos_Event, 1, 1);
  wait(1.4);
  EXPECT_NEAR(mixer.musicDucking, 10, 1);
  View::System<PlayerView::SoundSettings>->switchSoundEffects(false);
  View::System<PlayerView::SoundSettings>->switchSoundEffects(true);
  wait(6);
  EXPECT_NEAR(mixer.musicDucking, 0, 0.1) << "the settings end ambient sounds, and do not only mute them";
  preferences().removeAll();
}

TEST_F(AudioSystemTest, TheAmbienceOfAHuntEndsInTheStory) {
  const auto isHeardInDistrict = [&] {
    GameLogic::gameplayEvents().GameplayStateChanged({}, GameLogic::GameplayState::START_CEREMONY_STEP1);
    for (int seconds = 0; seconds < 70; ++seconds) {
      if (audio.mixer().musicDucking > 1) return true;
      wait(1);
    }
    return false;
  };
  player.EventIdForProfileData = 1;
  EXPECT_TRUE(isHeardInDistrict());
  player.EventIdForProfileData = 0;
  wait(5);
  EXPECT_FALSE(isHeardInDistrict());
}

TEST_F(AudioSystemTest, TheStreetIsHeardOnlyWhileSoundsAreOn) {
  dungeon.MoodId = "Mood_Garden_1";
  const auto isHeard = [&] {
    return std::ranges::any_of(scene.root().findAllWithin<AudioSource>(), [](auto& source) {
      return source->loop && source->group == MixerGroup::SFXGameplay && source->isPlaying() &&
             source->volume > 0 && !source->clip.empty();
    });
  };
  wait(2);
  EXPECT_TRUE(isHeard());
  player.settings.SoundEnabled = false;
  wait(2);
  EXPECT_FALSE(isHeard());
  player.settings.SoundEnabled = true;
  wait(2);
  EXPECT_TRUE(isHeard());
}

TEST_F(AudioSystemTest, EachPurchasePlaysItsSound) {
  const auto expectHeard = [&](AudioSourceType sound) {
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(sound), 1) << data::nameOfSound(sound);
    wait(2);  // these sounds share one recording, which cannot start twice at the same moment
  };
  GameLogic::collectionEvents().MonsterLevelUp({});
  expectHeard(AudioSourceType::SfxUi_MonsterLevelUp);
  GameLogic::collectionEvents().PerkUpgraded("perk", true);
  expectHeard(AudioSourceType::SfxUi_SquadPerkBought);
  GameLogic::shopEvents().PrestigeBuffPurchased("buff", 1);
  expectHeard(AudioSourceType::SfxUi_PrestigeBoostBought);
}

TEST_F(AudioSystemTest, TheSoundOfAStunnedBossEndsWithTheStun) {
  const auto isHeard = [&] {
    return audio.numberOfSfxAudioSourcePlaying(AudioSourceType::SfxGameplay_BossStunned) > 0;
  };
  auto& boss = defender({0, 0, 5});
  boss.IsBoss = true;
  const auto breakSkill = [&](float seconds) {
    GameLogic::skillEvents().CharacterSkillChargeUpStarted(boss, 1, 1);
    GameLogic::Binder::SkillBreakSystem->SkillBreak(boss);
    GameLogic::Binder::BuffSystem->startBuff(boss, {.Stuns = true, .DurationSeconds = seconds});
    wait(0.5);
    EXPECT_TRUE(isHeard());
  };
  breakSkill(1);
  wait(3);
  EXPECT_FALSE(isHeard()) << "the stun is over";

  breakSkill(20);
  {
    const Token pause = GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::Default);
    wait(1);
    EXPECT_FALSE(isHeard()) << "the sound stops while the game is paused";
  }
  wait(0.5);
  EXPECT_TRUE(isHeard());
  player.settings.SoundEnabled = false;
  wait(1);
  EXPECT_FALSE(isHeard()) << "sounds are turned off";
  player.settings.SoundEnabled = true;
  wait(0.5);
  EXPECT_TRUE(isHeard());
  room.CompletionTriggered = true;
  wait(1);
  EXPECT_FALSE(isHeard()) << "the fight is over";
}

TEST_F(AudioSystemTest, AnInterruptedBossIsHeardBesideItsBlows) {
  auto& boss = defender({0, 0, 5});
  boss.IsBoss = true;
  GameLogic::skillEvents().CharacterSkillChargeUpStarted(boss, 1, 1);
  for (auto blow : {AudioGroupType::SfxGameplay_MechBoss_01_AttackCast,
                    AudioGroupType::SfxGameplay_MechBoss_01_AttackHit}) {
    audio.playSfxGrp(blow);
    ASSERT_EQ(playing(blow), 1);
  }
  GameLogic::Binder::SkillBreakSystem->SkillBreak(boss);
  frames(2);
  EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::SfxGameplay_BossSkillBreak), 1);
}

TEST_F(AudioSystemTest, BossesPlayTheirOwnSoundsWhenTheyStrikeAndFall) {
  auto& dino = monster("dino");
  for (auto id : {"gorilla", "alien", "robodino"}) {
    auto& boss = defender({0, 0, 5}, id);
    boss.IsBoss = true;
    const auto isHeard = [&](std::string_view what) {
      return audio.numberOfSfxAudioSourcePlaying(PlayerView::monsterSound(boss.Prefab(), what)) == 1;
    };
    GameLogic::combatEvents().CharacterMeleeAttackContact({.source = boss, .target = dino});
    EXPECT_TRUE(isHeard("BossHit")) << id;
    GameLogic::combatEvents().CharacterKilled({.target = boss, .killer = dino});
    EXPECT_TRUE(isHeard("Death") && isHeard("BossDeath")) << id;
    wait(3);
  }
  auto& machine = defender({0, 0, 5}, "boss_alarm_clock");
  machine.IsBoss = true;
  GameLogic::skillEvents().CharacterSkillChargeUpStarted(machine, 1, 1);
  for (const bool isClone : {true, false}) {
    machine.IsBossClone = isClone;
    GameLogic::combatEvents().CharacterKilled({.target = machine, .killer = dino});
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(AudioSourceType::SfxGameplay_MechBoss_01_Death), !isClone);
    wait(0.3);
    EXPECT_EQ(audio.numberOfSfxAudioSourcePlaying(PlayerView::bossSound(machine.Prefab(), "Charges")),
              isClone)
        << "only the boss itself stops charging";
  }
}

TEST_F(AudioSystemTest, EachBossHasItsOwnVoice) {
  std::set<std::string> recordings;
  int bosses = 0;
  for (auto id : {"dino", "gorilla", "moth", "tortoise", "blob", "dragon", "alien", "plant", "robodino",
                  "yeti", "pig", "rabbit", "boss_mech_v1_s3_01", "boss_mech_v2_s4_01", "boss_mech_v3_s5_01",
                  "boss_carrier", "boss_alarm_clock"}) {
    const auto who = defender({0, 0, 5}, id).Prefab();
    ++bosses;
    for (auto what : {"Charges", "Reels", "Flinches"}) {
      const auto& clips = data::recordingsOf(PlayerView::bossSound(who, what)).clips;
      ASSERT_FALSE(clips.empty()) << id << " is silent when it " << what;
      recordings.insert(std::string(clips.front()));
    }
  }
  EXPECT_EQ(recordings.size(), 3 * bosses) << "two bosses share a recording";
}

TEST(MonsterVoices, EachSkillBeginsWithItsOwnSound) {
  std::set<std::string> recordings;
  size_t skills = 0;
  for (auto& [name, number] : namesOf(data::CharacterPrefab{})) {
    const auto monster = data::CharacterPrefab(number);
    if (kindOf(monster) != data::CharacterKind::Monster) continue;
    for (auto skill : {"Skill_01", "Skill_02", "Skill_03"}) {
      const auto& clips = data::recordingsOf(PlayerView::monsterSound(monster, skill)).clips;
      ASSERT_EQ(clips.size(), 2) << name << " " << skill;
      for (auto& clip : clips) recordings.insert(std::string(clip));
      ++skills;
    }
  }
  EXPECT_EQ(recordings.size(), 2 * skills) << "two skills share a recording";
}

TEST_F(AudioSystemTest, VolumesAreSavedAndSilenceIsAFiniteLevel) {
  using PlayerView::SoundSettings;
  EXPECT_EQ(SoundSettings::decibelsAt(1), 0);
  EXPECT_NEAR(SoundSettings::decibelsAt(0.5f), -6, 0.1);
  EXPECT_EQ(SoundSettings::decibelsAt(0), Mixer::silence);
  preferences().set("SFXVolume", -12.f);
  preferences().set("MusicEnabled", 0);
  auto& settings = *View::System<SoundSettings>;
  settings.setEnabled(false);
  settings.setEnabled(true);
  EXPECT_EQ(audio.mixer().level(MixerGroup::SFXUI), -12);
  EXPECT_EQ(audio.mixer().level(MixerGroup::SFXGameplay), -12);
  EXPECT_EQ(audio.mixer().level(MixerGroup::MusicMaster), 0);
  EXPECT_FALSE(player.settings.MusicEnabled);
  preferences().removeAll();
}

TEST_F(AudioSystemTest, APausedAppIsMutedUntilThePlayerReturns) {
  audio.transitionToSnapshot(Snapshot::Menu, 0);
  {
    const Token ad = audio.AdPlays.hold();
    application().paused(true);
    frames(5);
    EXPECT_EQ(audio.activeSnapshot(), Snapshot::Menu) << "the advertisement's own sound goes on";
  }
  frames(2);
  EXPECT_EQ(audio.activeSnapshot(), Snapshot::Muted);
  application().paused(false);
  EXPECT_EQ(audio.activeSnapshot(), Snapshot::Menu);
}
