#pragma once
#include <vector>

#include "data/characters/prefabs.h"
#include "view/characters/character_view.h"
#include "view/profile/avatar_frame.h"

namespace PlayerView {
// A place in a menu's scene where a monster stands, for each kind as it looks best.
class CharacterLocatorSlot : public Component {
 public:
  struct CharacterLocatorPreset {
    data::CharacterPrefab m_type{};  // without one: whoever has no line of his own
    Vector3 m_position;
    Quaternion m_rotation;
    float m_scale = 1;
    Vector2 m_bounds{4, 5};     // what a frame makes room for
    Ref<SceneObject> m_lights;  // that shine for this kind only
    WORDS(m_type)
    FIELDS(m_type, m_position, m_rotation, m_scale, m_bounds, m_lights)
  };
  std::vector<CharacterLocatorPreset> m_characterLocatorPreset;

  void SetMonster(data::CharacterPrefab, int tier = 0);  // of its evolution, by which it wears trophies
  void Clear();
  data::CharacterPrefab CharacterType() const { return m_type; }
  Ref<PlayerView::CharacterView> CharacterView() const { return m_characterView; }
  bool IsOccupied() const { return bool(m_characterView); }
  Ref<AvatarFrameTarget> FrameTarget;  // of whoever stands there

  LINES(m_characterLocatorPreset)
  FIELDS(m_characterLocatorPreset)
  COMPONENT(CharacterLocatorSlot)

 private:
  void disabled() override { Clear(); }
  const CharacterLocatorPreset* presetOf(data::CharacterPrefab) const;

  data::CharacterPrefab m_type{};
  Ref<PlayerView::CharacterView> m_characterView;
};
}  // namespace PlayerView
