#pragma once
#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"

// Visual effects on screens, such as pulsing images. They also play while the game is paused.
namespace PlayerView {
// Shows up to three copies of an image or text that grow and fade away.
class PulsatingGraphic : public Component {
 public:
  static constexpr size_t MAX_NUM_SIMULTANEOUS_PULSES = 3;
  float MAX_SCALE = 1.3f, ANIMATION_DURATION = 1.5f, WAIT_BETWEEN_CYCLES = 0.2f;
  Easing::Function EASING = Easing::Function::OUT_CUBIC;
  bool LOOPING = true, PLAY_ON_AWAKE = true;
  FIELDS(MAX_SCALE, ANIMATION_DURATION, WAIT_BETWEEN_CYCLES, EASING, LOOPING, PLAY_ON_AWAKE)

  // Lets a copy of the image or text grow and fade away, again and again if LOOPING is set. Does nothing if
  // no copy is free.
  void play();

 private:
  void enabled() override;
  void disabled() override;
  Routine<> runPulses(size_t copyIndex);
  std::vector<Ref<SceneObject>> m_duplicates;
  std::vector<RoutineHandle> m_pulses;
  COMPONENT(PulsatingGraphic)
};

// Makes an object grow and shrink in turns.
class ScalePulse : public Component {
 public:
  float MAX_SCALE = 1.3f, ANIMATION_DURATION = 1.5f, WAIT_BETWEEN_CYCLES = 0.2f;
  bool LOOPING = true, PLAY_ON_AWAKE = true;
  FIELDS(MAX_SCALE, ANIMATION_DURATION, WAIT_BETWEEN_CYCLES, LOOPING, PLAY_ON_AWAKE)

  void play();
  void stop() { m_enabled = false; }  // stops after the current pulse

 private:
  void enabled() override;
  Routine<> runPulses();
  bool m_enabled = false;
  RoutineHandle m_mainRoutine;
  COMPONENT(ScalePulse)
};

// Makes an image flash once. Nothing in the game uses it yet.
class ImageFlashEffect : public Component {
 public:
  // Called at the end of the flash, but not if hide() ends it early.
  std::function<void(ImageFlashEffect&)> EndCallback;
  FIELDS()

  void show(float duration, Easing::Function entry = Easing::Function::LINEAR,
            Easing::Function exit = Easing::Function::LINEAR, float delay = 0);
  void hide();
  bool Visible() const { return m_flash.running(); }

 private:
  void created() override;
  void disabled() override { hide(); }
  float m_originalAlpha = 1;
  Tween m_flash;
  COMPONENT(ImageFlashEffect)
};

// Shows the scratch of a claw, at a random angle, and fades it out. Nothing in the game uses it yet.
class ScratchEffect : public Component {
 public:
  float EntryDuration = 0.2f, StayDuration = 0.5f, ExitDuration = 0.3f;
  bool RandomizeInitialRotation = true;
  std::function<void(ScratchEffect&)> EndCallback;
  FIELDS(EntryDuration, StayDuration, ExitDuration, RandomizeInitialRotation)

  void show();
  bool Visible() const { return m_scratch.running(); }

 private:
  Tween m_scratch;
  COMPONENT(ScratchEffect)
};
}  // namespace PlayerView
