#pragma once
#include <list>
#include <memory>
#include <optional>

#include "engine/system/token.h"
#include "fight/dungeon/room.h"
#include "player/events/gameplay_state.h"
#include "view/audio/audio_system.h"
#include "view/events.h"

namespace PlayerView {
// The state of the fight and the menus, by which musicFor() and mixFor() choose the music and the mix.
struct SoundSituation {
  enum class Fight { NotBegun, Street, BossComes, Boss, BossFell, BossStays, SquadLies, SquadLeaves };
  Fight fight = Fight::NotBegun;
  bool rages = false, inHunt = false;
  std::optional<data::AudioSourceType> screen = {};  // the music that the latest screen asks for, if any
  MenuPlace menu = {};                               // the topmost open menu
  bool worldIsNear = false;                          // the 3D world stays loud although a menu is open
};
data::AudioSourceType musicFor(const SoundSituation&);
AudioMixerSnapshotType mixFor(const SoundSituation&);

// Chooses the music and the mix in each frame. Screens need not restore the music that played before them.
class Soundtrack : public Component {
 public:
  [[nodiscard]] Token play(data::AudioSourceType);
  Switch worldIsNear;  // keepWorldLoud() holds it
  // Returns the jingle for a defeat in this district: the first time a long one, and then short ones, since
  // players who are stuck hear it every minute.
  data::AudioSourceType chooseJingleOfDefeat(int district);

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState);
  void onRoomCompleted(Ref<GameLogic::Room>);
  void followFrenzy();
  void onMenuShowStarted(const MenuPlace& place) { m_menu = place; }
  void onMenuChanged(const MenuPlace& /*left*/, const MenuPlace& place) { m_menu = place; }
  SoundSituation now();
  bool isClimax();
  Routine<> playVictoryFanfare();

  using Pieces = std::list<data::AudioSourceType>;
  // Music that open screens ask for. The last piece in the list plays.
  std::shared_ptr<Pieces> m_ofScreens = std::make_shared<Pieces>();
  MenuPlace m_menu;
  SoundSituation::Fight m_fight{};
  Switch m_fanfare;
  bool m_isHuntOn = false;  // whether the player has beaten a boss in the present hunt
  int m_lostDistrict = -1;  // the district whose defeat was last heard
  double m_climaxEnds = 0;  // in the time of Clock::time
  bool m_isFrenzy = false;
  std::optional<data::AudioSourceType> m_music;
  AudioMixerSnapshotType m_mix{};
};

// Plays a screen's own music while the token lives. Without a type there is silence, such as before a
// ceremony.
[[nodiscard]] Token playScreenMusic(data::AudioSourceType = {});

// Keeps the sounds of the 3D world loud while the token lives, even if a menu is open.
[[nodiscard]] Token keepWorldLoud();
}  // namespace PlayerView
