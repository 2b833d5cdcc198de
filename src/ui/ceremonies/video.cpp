#include "ui/ceremonies/video.h"

#include <cmath>

#include "core/root/binder.h"
#include "data/localisation/localisation_utility.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "platform/phone/ad_mediation.h"
#include "player/commands/execute.h"
#include "services/adverts/ads_system.h"
#include "services/adverts/advertising.h"
#include "services/binder.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/popups.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(FullscreenAdMenu)

using Service::AdsSystem;

bool isVideoAvailable() {
  const auto ads = Service::Binder::System<AdsSystem>;
  return ads && ads->IsVideoAvailable(Service::AdPlacement::In_Game_IVI);
}

Routine<bool> watchVideo(data::AdCategory category) {
  // Hold the fight: otherwise a hunt could end now, which would close all menus, also the video.
  const Token fightWaits = GameLogic::holdFight();
  const menus::Video video{.category = category};
  co_await showAboveUntilClosed(video);
  co_return *video.watched;
}

void FullscreenAdMenu::onPreShow() {
  static size_t next = 0;
  const auto& clips = Clips->children();
  for (size_t i = 0; i < clips.size(); ++i) clips[i]->setActive(i == next % clips.size());
  ++next;
  m_begun = clock().unscaledTime;
  if (Binder::AudioSystem) holdWhileShown(Binder::AudioSystem->AdPlays.hold());
}

Routine<> FullscreenAdMenu::onShow() {
  start(m_playing, play());
  co_return;
}

// Plays the video, stores in `watched` whether the player has earned the reward, and closes the screen.
Routine<> FullscreenAdMenu::play() {
  const auto ads = Service::Binder::System<AdsSystem>;
  const std::string placement(nameOf(Service::AdEnumExtentions::GetPlacement(m_shown.category)));
  ads->AdWatchStarted(m_shown.category);
  // Remember that the app is paused for the video, and not because the player leaves.
  App::Binder::VideoAd = App::VideoAdTransitionState::Triggered;
  const auto video = Service::Binder::System<Service::Advertising>->GetVideo(placement);
  const double begun = clock().unscaledTime;
  if (video && video->Show()) co_await until([video] { return video->State() != Service::AdState::Showing; });

  // The player has seen nothing if the video could not be shown.
  const bool wasSeen = video && video->State() >= Service::AdState::Shown;
  const bool lasted = clock().unscaledTime - begun > VIDEO_REWARD_TIMEOUT;
  const bool watched = wasSeen && (video->AwardUser() || lasted);
  *m_shown.watched = watched;
  const char* became = watched ? "finished" : wasSeen ? "skipped" : "failed";
  trace("Video", {{"category", nameOf(m_shown.category)}, {"became", became}});
  ads->AdWatched({.Success = watched, .Category = m_shown.category, .Tracking = became});
  if (wasSeen) co_await unscaledSeconds(1);
  co_await Binder::System<MenuSystem>->untilNoTransition();
  _Close();
  if (!wasSeen)
    GameLogic::execute(showAboveUntilClosed(menus::Info{.title = data::L("MINIPOPUP_ADS_VENDOR_TITLE"),
                                                        .text = data::L("UI_MESSAGE_NO_VIDEOS"),
                                                        .picture = "general-sad"}));
}

void FullscreenAdMenu::update() {
  if (!platform::clipPlayer().isPlaying()) return;
  const double left = std::max(0.0, m_begun + length - clock().unscaledTime);
  Fill->fill = float(1 - left / length);
  Seconds->text = std::to_string(int(std::ceil(left)));
  if (left == 0) platform::clipPlayer().end(true);
}

void FullscreenAdMenu::_Leave() { platform::clipPlayer().end(false); }

// A video that still plays when the menu closes does not count as watched.
void FullscreenAdMenu::onCleanup() {
  platform::clipPlayer().end(false);
  m_playing.stop();
  App::Binder::VideoAd = App::VideoAdTransitionState::None;
  for (auto& clip : Clips->children()) clip->setActive(false);
  m_shown = {};
}
}  // namespace PlayerView
