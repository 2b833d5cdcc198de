#pragma once
#include "engine/screens/mesh_effects.h"

namespace PlayerView {
// The shadow of an image in a menu. Nothing in the game uses it yet.
class FixedMenuShadow : public Shadow {
 public:
  // `Deep` is left out on slow devices, `Soft` also on medium ones. `Stars` is always drawn.
  ENUM_MEMBER(Kind, Deep, Soft, Stars)
  Kind m_kind{};
  WORDS(m_kind)
  FIELDS(m_kind)

  void created() override;
  COMPONENT(FixedMenuShadow)
};
}  // namespace PlayerView
