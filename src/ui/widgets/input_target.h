#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// An object at which a lesson's finger can point. In a template: `:TutorialInputTarget BossButton`, with the
// object's id.
class TutorialInputTarget : public Component {
 public:
  FreeText m_targetId;
  // If true, lessons point at the first child, not at this object.
  bool m_targetChild = false;
  WORDS(m_targetId)
  FIELDS(m_targetId, m_targetChild)

  SceneObject& Target() const;
  void Show(bool targetVisible);
  void Rename(const std::string& id);

 private:
  void enabled() override { Register(); }
  void disabled() override { Unregister(); }
  void destroyed() override { Unregister(); }
  void Register();
  void Unregister();
  COMPONENT(TutorialInputTarget)
};

// Returns the target with this id, or null. Of several with the same id, only the one that was enabled first
// is found.
Ref<TutorialInputTarget> GetTutorialTarget(std::string_view id);
}  // namespace PlayerView
