#pragma once
#include <list>
#include <memory>
#include <optional>

#include "engine/system/token.h"
#include "logic/dungeon/room.h"
#include "view/audio/audio_system.h"
#include "view/events.h"

namespace PlayerView {
// What is going on, as far as it decides what is heard.
struct SoundSituation {
  enum class Fight { NotBegun, Street, BossComes, Boss, BossFell, BossStays, SquadLies, SquadLeaves };
  Fight fight = Fight::NotBegun;
  bool rages = false, inHunt = false;
  std::optional<data::AudioSourceType> screen = {};  // the music of the screen that opened last
  MenuPlace menu = {};                               // on top
  bool worldIsNear = false;                          // though a menu is open
};
data::AudioSourceType musicFor(const SoundSituation&);
AudioMixerSnapshotType mixFor(const SoundSituation&);

// The one place that knows which music and which mix fit now. Nobody remembers what was heard before him:
// whatever ends, this is asked again.
class Soundtrack : public Component {
 public:
  [[nodiscard]] Token play(data::AudioSourceType);
  Switch worldIsNear;  // held by a scene in a menu that is as loud as a fight

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onMenuOpens(const MenuPlace& place) { m_menu = place; }
  void onMenuChanged(const MenuPlace& /*left*/, const MenuPlace& place) { m_menu = place; }
  SoundSituation now();
  Routine<> fanfare();

  using Pieces = std::list<data::AudioSourceType>;
  std::shared_ptr<Pieces> m_ofScreens = std::make_shared<Pieces>();  // the last one is heard
  MenuPlace m_menu;
  SoundSituation::Fight m_fight{};
  Switch m_fanfare;
  std::optional<data::AudioSourceType> m_music;
  AudioMixerSnapshotType m_mix{};
};

// A screen's own music, as long as it keeps the token; without a name, silence before something large.
[[nodiscard]] Token screenMusic(data::AudioSourceType = {});
}  // namespace PlayerView
