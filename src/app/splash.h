#pragma once
#include "core/root/splash.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace App {
// The screen while the game starts, with a progress bar, the version and the number of the player's account.
class Splash : public ISplash {
 public:
  Ref<SmartText> BuildVersion, RemoteDataVersion, TrivaneId, LoadingPercent, LoadingDescription;
  Ref<Image> ProgressBar;
  Ref<SceneObject> Walker;  // the monster, which stands where the filled part of the bar ends
  float sample = 0;         // progress from 0 to 1 that is shown if only this screen is displayed (--show)
  FIELDS(BuildVersion, RemoteDataVersion, TrivaneId, LoadingPercent, LoadingDescription, ProgressBar, Walker,
         sample)

  void UpdateProgressBar(LoadStep) override;
  RoutineHandle AnimateHide() override;

 private:
  void created() override;
  void enabled() override;
  void firstFrame() override;
  Routine<> fadeAway();
  void showProgress(float);
  void showShareAsPercent(float);
  void showAccount(int64_t id);
  void showDataVersion();

  Tween m_bar, m_fade;
  RoutineHandle m_hiding;
  COMPONENT(Splash)
};
}  // namespace App
