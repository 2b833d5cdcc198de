#include "ui/news/announcement_banners.h"

#include "data/enums/audio_source_type.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "fight/events/flow_events.h"
#include "player/gameplay_holds.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(AnnouncementBanner)

namespace {
void shakeCamera(float intensity) {
  if (Binder::RoomView && Binder::RoomView->RoomCamera)
    Binder::RoomView->RoomCamera->shakeCamera(intensity * 20, 0.3f);
}
}  // namespace

void AnnouncementBanner::created() {
  if (!SmartText::showsSamples) object().rect->alpha = 0;
  m_skipButton->setActive(false);
}

// Unrolls the banner's cloth, or rolls it up.
static Sequence unroll(SceneObject& cloth, float height, double duration, Easing::Function ease) {
  return Sequence().then(tweenPropertyTo(
      cloth, height, duration, [](SceneObject& o) { return o.local().scale.y; },
      [](SceneObject& o, float y) {
        o.setLocalScale({1, y, 1});
      },
      ease));
}

void AnnouncementBanner::show(Lines lines) {
  object().setActive(true);
  trace("Banner", {{"says", lines.text1}});
  start(m_activeRoutine, openRoutine(std::move(lines)));
}

void AnnouncementBanner::setTexts(const Lines& lines) {
  Text1->text = upperCase(lines.text1);
  Text2->text = upperCase(lines.text2);
  Text3->text = lines.text3;
  Text2->object().rect->aside = {0, lines.text1.empty() ? 86.f : 0.f};
  if (!lines.category.empty())
    Bg->findHere<Image>()->colour =
        Binder::ArtResources->MonsterCategories.GetResourceByString(lines.category).Primary;
  for (auto& line : {Text1, Text2, Text3}) line->object().rect->alpha = 0;
}

// Unrolls the banner, shows its texts, and hides it again. While this routine runs, the game calls no boss by
// itself.
Routine<> AnnouncementBanner::openRoutine(Lines lines) {
  const Token read = GameLogic::gameplayHolds().bossMustWait.hold();
  const double pace = lines.durationMultiplier;
  setTexts(lines);
  object().rect->alpha = 1;
  m_skipButton->setActive(true);
  Bg->setLocalScale({1, 0, 1});
  unroll(*Bg, 1, 0.35 * pace, Easing::Function::OUT_BOUNCE).start(object());
  co_await unscaledSeconds(0.5 * pace);
  const double goes = clock().time + 2 * pace;
  if (lines.slam) {
    co_await unscaledSeconds(0.25 * pace);
    co_await stampLine(Text1->object(), 0.9f, 0.1f, pace);
    co_await stampLine(Text2->object(), 0.8f, 0.2f, pace);
    for (const float aftershock : {0.03f, 0.02f, 0.01f}) {
      shakeCamera(aftershock);
      co_await unscaledSeconds(0.1 * pace);
    }
  } else {
    for (auto& line : {Text1, Text2, Text3})
      Sequence().then(fadeTo(line->object(), 1, 0.3 * pace)).start(object());
  }
  co_await until([this, goes] { return clock().time >= goes; });
  co_await Hide(pace);
}

Routine<> AnnouncementBanner::stampLine(Ref<SceneObject> line, float pitch, float shake, double pace) {
  const float delay = 0.1f * float(pace);
  playSound(data::AudioSourceType::SfxUi_UISlam,
            {.DelayMin = delay, .DelayMax = delay, .PitchMin = pitch, .PitchMax = pitch});
  line->rect->alpha = 1;
  line->setLocalScale({5, 5, 1});
  co_await Sequence().then(scaleTo(*line, 1, 0.1 * pace, Easing::Function::IN_QUART)).start(object());
  shakeCamera(shake);
  co_await unscaledSeconds(0.3 * pace);
}

Routine<> AnnouncementBanner::Hide(double pace) {
  for (auto& line : {Text1, Text2, Text3})
    Sequence().then(fadeTo(line->object(), 0, 0.15 * pace)).start(object());
  co_await unroll(*Bg, 0, 0.2 * pace, Easing::Function::IN_BACK).start(object());
  object().rect->alpha = 0;
  m_skipButton->setActive(false);
  GameLogic::flowEvents().AnnouncementBannerHidden();
}

void AnnouncementBanner::SkipBanner() { start(m_activeRoutine, Hide(0.25)); }
}  // namespace PlayerView
