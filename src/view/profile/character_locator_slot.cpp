#include "view/profile/character_locator_slot.h"

#include <algorithm>

#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(CharacterLocatorSlot)

const CharacterLocatorSlot::CharacterLocatorPreset* CharacterLocatorSlot::presetOf(
    data::CharacterPrefab kind) const {
  for (const auto wanted : {kind, data::CharacterPrefab::UNSPECIFIED}) {
    const auto found = std::ranges::find(m_characterLocatorPreset, wanted, &CharacterLocatorPreset::m_type);
    if (found != m_characterLocatorPreset.end()) return &*found;
  }
  return nullptr;
}

// Shows a monster. Its animation runs in real time, because the fight may be paused.
void CharacterLocatorSlot::SetMonster(data::CharacterPrefab kind, int tier) {
  if (m_characterView && kind == m_type) {
    m_characterView->TierInMenu = tier;
    return;
  }
  Clear();
  auto& view = Binder::CharacterViewPool->getObject(kind);
  m_characterView = view;
  m_type = kind;
  SceneObject& shown = view.object();
  shown.setParent(object(), SceneObject::Keep::Local);
  shown.setLocal({});
  shown.setActive(true);
  view.initialize({}, true);
  view.TierInMenu = tier;
  view.setVisibility(true);
  if (view.Animation && view.Animation->animator()) view.Animation->animator()->runsOn = RunsOn::RealTime;
  const auto* preset = presetOf(kind);
  for (auto& other : m_characterLocatorPreset) {
    if (other.m_lights) other.m_lights->setActive(&other == preset);
  }
  if (!preset) return;
  shown.setLocal({preset->m_position, preset->m_rotation, Vector3{1, 1, 1} * preset->m_scale});
  FrameTarget = object().addChild("FrameTarget").add<AvatarFrameTarget>();
  FrameTarget->m_bounds = preset->m_bounds;
  FrameTarget->m_offset = preset->m_position + Vector3{0, preset->m_bounds.y / 2, 0};
}

void CharacterLocatorSlot::Clear() {
  if (FrameTarget) FrameTarget->object().destroy();
  FrameTarget = {};
  if (m_characterView) {
    if (const auto animation = m_characterView->Animation; animation && animation->animator())
      animation->animator()->runsOn = RunsOn::GameTime;
    if (Binder::CharacterViewPool) Binder::CharacterViewPool->returnObject(*m_characterView, m_type);
  }
  m_characterView = {};
  m_type = {};
}
}  // namespace PlayerView
