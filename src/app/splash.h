#pragma once
#include "core/root/splash.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace App {
// A monster walks along a bar as far as the game has come up. Below stand what is being done and what was
// built.
class Splash : public ISplash {
 public:
  Ref<Text> BuildVersion, RemoteDataVersion, TrivaneId, LoadingPercent, LoadingDescription;
  Ref<Image> ProgressBar;
  Ref<SceneObject> Walker;  // goes where the bar ends
  float sample = 0;         // the share that it shows where it is looked at alone
  FIELDS(BuildVersion, RemoteDataVersion, TrivaneId, LoadingPercent, LoadingDescription, ProgressBar, Walker,
         sample)

  void UpdateProgressBar(LoadStep) override;
  RoutineHandle AnimateHide() override;

 private:
  void created() override;
  void enabled() override;
  void firstFrame() override;
  Routine<> fadeAway();
  void showShare(float);
  void showPercent(float);
  void showAccount(int64_t id);
  void showDataVersion();

  Tween m_bar, m_fade;
  RoutineHandle m_hiding;
  COMPONENT(Splash)
};
}  // namespace App
