#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Something to which the finger of a lesson can point. Lessons find it by its id, even while it is hidden.
// Templates write that id, for example "BossButton":
//   :TutorialInputTarget BossButton
class TutorialInputTarget : public Component {
 public:
  FreeText m_targetId;
  // If true, the target is the first child, not this object.
  bool m_targetChild = false;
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

// Returns the target with this id; none if there is none. Of several targets with the same id, only the one
// that was enabled first is known. When it is disabled, the others are not found until one of them is enabled
// again.
Ref<TutorialInputTarget> inputTarget(std::string_view id);
}  // namespace PlayerView
