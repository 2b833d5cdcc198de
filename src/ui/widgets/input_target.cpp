#include "ui/widgets/input_target.h"

#include <map>

#include "engine/scene/rect_transform.h"

namespace PlayerView {
DEFINE_COMPONENT(TutorialInputTarget)

namespace {
std::map<std::string, Ref<TutorialInputTarget>, std::less<>>& targets() {
  static std::map<std::string, Ref<TutorialInputTarget>, std::less<>> all;
  return all;
}
}  // namespace

Ref<TutorialInputTarget> GetTutorialTarget(std::string_view id) {
  const auto found = targets().find(id);
  return found == targets().end() ? Ref<TutorialInputTarget>() : found->second;
}

SceneObject& TutorialInputTarget::Target() const {
  if (m_targetChild) {
    for (auto& child : object().children()) {
      if (child->rect) return *child;
    }
  }
  return object();
}

void TutorialInputTarget::Register() {
  if (m_targetId.empty()) return;
  auto& place = targets()[m_targetId];
  if (!place) place = this;
}
void TutorialInputTarget::Unregister() {
  const auto found = targets().find(m_targetId);
  if (found != targets().end() && (!found->second || found->second.get() == this)) targets().erase(found);
}

void TutorialInputTarget::Rename(const std::string& id) {
  Unregister();
  m_targetId = id;
  Register();
}

void TutorialInputTarget::Show(bool targetVisible) {
  Target().setActive(targetVisible);
  object().setActive(targetVisible);
  // Keep the hidden object registered, so that lessons can find it and show it again.
  if (!targetVisible) Register();
}
}  // namespace PlayerView
