#pragma once
#include "core/root/back_key.h"
#include "engine/screens/image.h"

namespace PlayerView {
// The busy overlay: shows an hourglass, and blocks all touches and the back key, while the game waits for the
// server.
class RequestDarkenator : public Component {
 public:
  Ref<SceneObject> m_content, m_sign;
  FIELDS(m_content, m_sign)

 private:
  void created() override;
  void update() override;

  Token m_backKey;
  double m_shownFor = 0;  // seconds of real time since the hourglass appeared
  COMPONENT(RequestDarkenator)
};
}  // namespace PlayerView
