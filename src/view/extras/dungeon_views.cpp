#include "view/extras/dungeon_views.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "engine/motion/timed_line.h"
#include "engine/picture/cameras/camera.h"
#include "engine/system/random.h"
#include "fight/dungeon/dungeon_boost.h"
#include "player/rewards/reward.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(DungeonDropView)
DEFINE_COMPONENT(DungeonBoostView)

void DungeonDropView::initialize(Ref<GameLogic::Reward> reward) {
  Reward = reward;
  hidePictures();
  object().setLocalScale({1, 1, 1});
}

void DungeonDropView::hidePictures() {
  for (auto* group : {&Diamonds, &Coins, &Chest, &Xp}) {
    if (*group) (*group)->setActive(false);
  }
}

void DungeonDropView::startChestDropSequence() {
  if (Binder::AudioSystem) Binder::AudioSystem->playSfxGrp(data::AudioGroupType::SfxGrpUi_DungeonDrop);
  if (Chest) Chest->setActive(true);
  m_drops = true;
}

void DungeonDropView::cleanUpForReuse() {
  m_drops = false;
  object().setLocalPosition({});
  hidePictures();
}

std::unique_ptr<IInstanceProvider<DungeonDropView>> makeDropViewProvider(std::string resource,
                                                                         SceneObject& poolParent) {
  return std::make_unique<ComponentProvider<DungeonDropView>>(std::move(resource), poolParent);
}

void DungeonBoostView::created() {
  m_renderers = object().findAllWithin<Model>(true);
  m_originalLocalRotation = object().local().rotation;
}

void DungeonBoostView::initialize(const GameLogic::DungeonBoost& boost) {
  BoostType = boost.Properties.Type;
  object().name = "DungeonBoost_" + std::string(nameOf(BoostType)) + "_" + std::string(nameOf(PrefabType));
  object().setPosition(boost.object().position());
  object().setLocalRotation(Quaternion::euler({0, cosmeticRandom().between(0, 360), 0}) *
                            m_originalLocalRotation);
  setActive(false);
}

void DungeonBoostView::setActive(bool isBroken) {
  if (ActiveRoot) ActiveRoot->setActive(isBroken);
  if (InactiveRoot) InactiveRoot->setActive(!isBroken);
}

bool DungeonBoostView::isOnscreen() const {
  return std::ranges::any_of(m_renderers, [](auto& model) {
    if (!model || !model->object().active()) return false;
    const Bounds bounds = model->worldBoundsAtRest();
    return std::ranges::any_of(Camera::enabledInOrder(), [&](const Camera* camera) {
      return camera->sees(bounds.centre(), length(bounds.size()) / 2);
    });
  });
}

void DungeonBoostView::scale(float target, float seconds) {
  if (object().local().scale == Vector3{target, target, target}) return;
  m_scaling = Sequence()
                  .then(scaleTo(object(), target, seconds, Easing::Function::OUT_BACK))
                  .start(object(), RunsOn::RealTime);
  if (seconds <= 0) m_scaling.complete();
}

std::unique_ptr<IInstanceProvider<DungeonBoostView>> makeBoostViewProvider(const std::string& category,
                                                                           data::DungeonBoostType type,
                                                                           SceneObject& poolParent) {
  return std::make_unique<ComponentProvider<DungeonBoostView>>(
      "JDW/Prefabs/DungeonBoosts/" + category + "/" + std::string(nameOf(type)) + "/", poolParent);
}
}  // namespace PlayerView
