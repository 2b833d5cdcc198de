#include "screens/summons/first_monster.h"

#include "data/enums/audio_source_type.h"
#include "engine/content/resources.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(GachaCeremonyIntro)

namespace {
// Seconds in which the intro's objects sink into the street when the intro ends.
constexpr double sinks = 1;
}  // namespace

// Shows evening light without fog while the token lives. Then the light changes to that of the district.
Token GachaCeremonyIntro::holdEveningLight() {
  RoomCamera& camera = *Binder::RoomView->RoomCamera;
  camera.PushMood("Mood_EveningSunny_1");
  camera.Light->fogged = false;
  return Token([] {
    if (!Binder::RoomView) return;
    Binder::RoomView->RoomCamera->PopMoodTransition(sinks);
    Binder::RoomView->RoomCamera->Light->fogged = true;
  });
}

void GachaCeremonyIntro::onPreShow() {
  SceneObject* made = resources().instantiate(m_gachaScenePrefab, Binder::RoomView->object(), false);
  const Vector3 place = m_shown.monster->position();
  made->setPosition({place.x, 0.06f, place.z});
  made->setRotation(Quaternion::euler({0, -90, 0}));
  made->setActive(true);
  m_scene = made->findHere<GachaCeremonyIntroScene>();
  m_cues.push_back(m_scene->OnNextReward.connect([this] { start(AnimateMonster()); }));
  m_cues.push_back(m_scene->OnIntroFinished.connect([this] { start(IntroFinished()); }));
  holdWhileShown(holdEveningLight());
  holdWhileShown(keepWorldLoud());    // the landing plays in the street
  holdWhileShown(playScreenMusic());  // no music but the fanfare
  playSound(data::AudioSourceType::SfxUi_GachaStartOneShot);
}

Routine<> GachaCeremonyIntro::AnimateMonster() {
  m_shown.monster->PhysicsBody->object().setActive(true);
  const auto view = Binder::RoomView->getCharacterViewForCharacter(m_shown.monster);
  if (!view) co_return;
  view->setVisibility(true);
  view->Animation->SendTrigger(CharacterAnimationTrigger::DESCENT_END);
  co_await seconds(2);
  constexpr float aboveFanfare = 1.4f;  // factor for the roar's volume
  view->Animation->SendTrigger(CharacterAnimationTrigger::CHEER);
  PlayMonsterVictoryUi(m_shown.monster->Prefab(), aboveFanfare);
}

// Ends the intro. The objects that it has left in the street sink into the ground.
Routine<> GachaCeremonyIntro::IntroFinished() {
  m_scene->VirtualCamera->priority = 0;
  SceneObject& scene = m_scene->object();
  Vector3 below = scene.local().position;
  below.y = -1;
  Sequence().then(tweenPositionTo(scene, below, sinks)).start(scene);
  co_await closeWhenOnTop();
}

void GachaCeremonyIntro::onCleanup() {
  m_cues.clear();
  if (m_shown.monster) m_shown.monster->PhysicsBody->object().setActive(true);
  if (m_scene) m_scene->object().destroyAfter(sinks);
}
}  // namespace PlayerView
