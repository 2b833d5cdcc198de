#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// What the finger of a lesson can point at. Lessons know it by its id, also while it is hidden.
//   :TutorialInputTarget BossButton
class TutorialInputTarget : public Component {
 public:
  FreeText m_targetId;
  bool m_targetChild = false;  // the first object below it is meant
  WORDS(m_targetId)
  FIELDS(m_targetId, m_targetChild)

  SceneObject& Target() const;
  void Show(bool);
  void Rename(const std::string& id);

 private:
  void enabled() override { Register(); }
  void disabled() override { Unregister(); }
  void destroyed() override { Unregister(); }
  void Register();
  void Unregister();
  COMPONENT(TutorialInputTarget)
};

// Of several with the same id the first one that was seen; none if there is none.
Ref<TutorialInputTarget> inputTarget(std::string_view id);
}  // namespace PlayerView
