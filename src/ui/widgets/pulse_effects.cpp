#include "ui/widgets/pulse_effects.h"

#include "data/config/app.h"
#include "engine/screens/rect.h"
#include "engine/screens/smart_text.h"
#include "engine/system/random.h"

namespace PlayerView {
DEFINE_COMPONENT(PulsatingGraphic)
DEFINE_COMPONENT(ScalePulse)
DEFINE_COMPONENT(ImageFlashEffect)
DEFINE_COMPONENT(ScratchEffect)

// ---- PulsatingGraphic

// Creates the copies of the object that pulse around it, and starts them if PLAY_ON_AWAKE is set. Does
// nothing on slow devices.
void PulsatingGraphic::enabled() {
  if (App::ConfigDevice::DeviceQuality() < App::DeviceQualityType::Med) return;
  SceneObject& parent = *object().parent();
  for (size_t i = m_duplicates.size(); i < MAX_NUM_SIMULTANEOUS_PULSES; ++i) {
    SceneObject& copy = parent.addChild(object().name + "-duplicate", false);
    copy.rect = std::make_unique<RectTransform>(*object().rect);
    copy.rect->touchable = false;
    copy.rect->free = true;
    copy.setSiblingIndex(object().siblingIndex());
    if (object().findHere<Image>()) copy.add<Image>();
    if (object().findHere<SmartText>()) copy.add<SmartText>();
    m_duplicates.push_back(copy);
  }
  m_pulses.assign(m_duplicates.size(), {});
  if (PLAY_ON_AWAKE) play();
}

void PulsatingGraphic::disabled() {
  for (auto& pulse : m_pulses) pulse.stop();
  for (auto& copy : m_duplicates) {
    if (copy) copy->setActive(false);
  }
}

void PulsatingGraphic::play() {
  for (size_t i = 0; i < m_pulses.size(); ++i) {
    if (!m_pulses[i].running()) return start(m_pulses[i], runPulses(i));
  }
}

// Lets one copy of the image or text grow and fade away: once, or again and again if LOOPING is set.
Routine<> PulsatingGraphic::runPulses(size_t copyIndex) {
  const Ref<SceneObject> copy = m_duplicates[copyIndex];
  do {
    if (const auto image = object().findHere<Image>()) {
      const auto shown = copy->findHere<Image>();
      shown->sprite = image->sprite;
      shown->colour = image->colour;
      shown->fit = image->fit;
    }
    if (const auto text = object().findHere<SmartText>()) {
      const auto shown = copy->findHere<SmartText>();
      shown->text = text->text;
      shown->style = text->style;
      shown->colour = text->colour;
      shown->size = text->size;
      shown->align = text->align;
    }
    copy->setActive(true);
    copy->setLocalScale({1, 1, 1});
    copy->rect->alpha = 1;
    co_await Sequence()
        .then(scaleTo(*copy, MAX_SCALE, ANIMATION_DURATION, EASING))
        .with(fadeTo(*copy, 0, ANIMATION_DURATION, EASING))
        .start(*copy);
    co_await unscaledSeconds(WAIT_BETWEEN_CYCLES);
  } while (LOOPING);
  copy->setActive(false);
}

// ---- ScalePulse

void ScalePulse::enabled() {
  m_enabled = PLAY_ON_AWAKE;
  if (m_enabled) start(m_mainRoutine, runPulses());
}

void ScalePulse::play() {
  if (!object().active()) return;
  m_enabled = true;
  start(m_mainRoutine, runPulses());
}

Routine<> ScalePulse::runPulses() {
  while (m_enabled) {
    object().setLocalScale({1, 1, 1});
    co_await Sequence()
        .then(scaleTo(object(), MAX_SCALE, ANIMATION_DURATION / 2, Easing::Function::SMOOTHSTEP))
        .then(scaleTo(object(), 1, ANIMATION_DURATION / 2, Easing::Function::SMOOTHSTEP))
        .start(object());
    co_await unscaledSeconds(WAIT_BETWEEN_CYCLES);
    if (!LOOPING) m_enabled = false;
  }
}

// ---- ImageFlashEffect, ScratchEffect

void ImageFlashEffect::created() {
  const auto image = object().findHere<Image>();
  m_originalAlpha = image->alpha;
  image->setEnabled(false);
}

void ImageFlashEffect::show(float duration, Easing::Function entry, Easing::Function exit, float delay) {
  object().setActive(true);
  const Ref<Image> image = object().findHere<Image>();
  m_flash = Sequence()
                .wait(delay)
                .call([image] {
                  if (!image) return;
                  image->alpha = 0;
                  image->setEnabled(true);
                })
                .then(tweenPropertyTo(*image, &Image::alpha, m_originalAlpha, duration / 2, entry))
                .then(tweenPropertyTo(*image, &Image::alpha, 0, duration / 2, exit))
                .call([self = Ref(this), image] {
                  if (!self) return;
                  image->setEnabled(false);
                  if (self->EndCallback) self->EndCallback(*self);
                })
                .start(object());
}

void ImageFlashEffect::hide() {
  m_flash.kill();
  object().findHere<Image>()->setEnabled(false);
}

void ScratchEffect::show() {
  if (RandomizeInitialRotation)
    object().setLocalRotation(Quaternion::around({0, 0, 1}, float(cosmeticRandom().whole(0, 360))));
  object().rect->alpha = 1;
  object().setLocalScale({0, 0, 1});
  m_scratch = Sequence()
                  .then(scaleTo(object(), 1, EntryDuration, Easing::Function::OUT_BOUNCE))
                  .wait(StayDuration)
                  .then(fadeTo(object(), 0, ExitDuration))
                  .call([self = Ref(this)] {
                    if (self && self->EndCallback) self->EndCallback(*self);
                  })
                  .start(object());
}
}  // namespace PlayerView
