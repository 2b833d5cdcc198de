#pragma once
#include <vector>

#include "data/characters/prefabs.h"
#include "view/characters/character_view.h"
#include "view/profile/avatar_frame.h"

namespace PlayerView {
// A place for a monster in a menu's 3D scene. Position, size and lights can differ for each kind of monster.
class CharacterLocatorSlot : public Component {
 public:
  struct CharacterLocatorPreset {
    // The kind of monster for which the values below are. UNSPECIFIED: all kinds that have no values of their
    // own.
    data::CharacterPrefab m_type{};
    Vector3 m_position;
    Quaternion m_rotation;
    float m_scale = 1;
    Vector2 m_bounds{4, 5};     // width and height, in metres, that the camera shows around the monster
    Ref<SceneObject> m_lights;  // lights that are switched on for monsters of the kind `m_type`
    WORDS(m_type)
    FIELDS(m_type, m_position, m_rotation, m_scale, m_bounds, m_lights)
  };
  std::vector<CharacterLocatorPreset> m_characterLocatorPreset;

  // Shows this kind of monster. `tier` is its tier of evolution, which decides which trophies it wears.
  void SetMonster(data::CharacterPrefab, int tier = 0);
  void Clear();
  data::CharacterPrefab CharacterType() const { return m_type; }
  Ref<PlayerView::CharacterView> CharacterView() const { return m_characterView; }
  bool IsOccupied() const { return bool(m_characterView); }
  Ref<AvatarFrameTarget> FrameTarget;  // the camera looks at this object to show the character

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
