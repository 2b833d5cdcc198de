#pragma once
#include <array>
#include <string>

#include "engine/scene/component.h"
#include "engine/scene/rect_transform.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
ENUM(BadgeTypes, None, Exclaimation, New, Tick, Count, Custom, NewUproar)
ENUM(BadgeAlignment, TopRight, TopLeft, BottomRight, BottomLeft, Centered)

// Something that can show a badge, such as a button.
class IBadge {
 public:
  virtual ~IBadge() = default;
  virtual void SetBadgeAlignment(BadgeAlignment) = 0;
  virtual void SetBadge(BadgeTypes, int count = 0, const std::string& text = {}) = 0;
  virtual void ClearBadge() = 0;
};

// A badge, such as a number on a button.
class Badge : public Component, public IBadge {
 public:
  Ref<SmartText> m_countBadgeText, m_customBadgeText;
  Ref<SceneObject> m_exclamationBadge, m_newBadge, m_countBadge, m_tickBadge, m_customBadge, m_newUproarBadge;
  FIELDS(m_countBadgeText, m_customBadgeText, m_exclamationBadge, m_newBadge, m_countBadge, m_tickBadge,
         m_customBadge, m_newUproarBadge)

  // The badge's template must place it at the top right: the other positions are computed from there.
  void SetBadgeAlignment(BadgeAlignment) override;
  void SetBadge(BadgeTypes, int count = 0, const std::string& text = {}) override;
  void ClearBadge() override { SetBadge(BadgeTypes::None); }

 private:
  void created() override;
  // Returns the objects that show the badges, in the order of BadgeTypes without `None`.
  std::array<Ref<SceneObject>, 6> marks() const;
  std::array<RectTransform, 6> m_topRight;
  COMPONENT(Badge)
};
}  // namespace PlayerView
