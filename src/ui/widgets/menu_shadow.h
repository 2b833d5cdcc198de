#pragma once
#include "engine/screens/mesh_effects.h"

namespace PlayerView {
// The shadow of pictures in menus. Weak devices do without it.
class FixedMenuShadow : public Shadow {
 public:
  ENUM_MEMBER(Kind, Deep, Soft, Stars)  // Deep is missing on weak devices only, Soft on all but strong ones
  Kind m_kind{};
  WORDS(m_kind)
  FIELDS(m_kind)

  void created() override;
  COMPONENT(FixedMenuShadow)
};
}  // namespace PlayerView
