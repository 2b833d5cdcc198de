#pragma once
#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"

// What draws the eye to an image or a word. All of it runs in real time.
namespace PlayerView {
// Rings that grow out of its image or text and fade away. At most three at once; none on weak devices.
class PulsatingGraphic : public Component {
 public:
  static constexpr size_t MAX_NUM_SIMULTANEOUS_PULSES = 3;
  float MAX_SCALE = 1.3f, ANIMATION_DURATION = 1.5f, WAIT_BETWEEN_CYCLES = 0.2f;
  Easing::Function EASING = Easing::Function::OUT_CUBIC;
  bool LOOPING = true, PLAY_ON_AWAKE = true;
  FIELDS(MAX_SCALE, ANIMATION_DURATION, WAIT_BETWEEN_CYCLES, EASING, LOOPING, PLAY_ON_AWAKE)

  void play();  // one ring more

 private:
  void enabled() override;
  void disabled() override;
  Routine<> pulse(size_t ring);
  std::vector<Ref<SceneObject>> m_duplicates;
  std::vector<RoutineHandle> m_pulses;
  COMPONENT(PulsatingGraphic)
};

// Swells and shrinks back, again and again.
class ScalePulse : public Component {
 public:
  float MAX_SCALE = 1.3f, ANIMATION_DURATION = 1.5f, WAIT_BETWEEN_CYCLES = 0.2f;
  bool LOOPING = true, PLAY_ON_AWAKE = true;
  FIELDS(MAX_SCALE, ANIMATION_DURATION, WAIT_BETWEEN_CYCLES, LOOPING, PLAY_ON_AWAKE)

  void play();
  void stop() { m_enabled = false; }  // after the swell that is under way

 private:
  void enabled() override;
  Routine<> pulse();
  bool m_enabled = false;
  RoutineHandle m_mainRoutine;
  COMPONENT(ScalePulse)
};

// Lights up once, and goes out.
class ImageFlashEffect : public Component {
 public:
  std::function<void(ImageFlashEffect&)> EndCallback;  // unless it is hidden before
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

// A claw's scratch: there it is, at some angle; it stays and fades.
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
