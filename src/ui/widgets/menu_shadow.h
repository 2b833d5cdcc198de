#pragma once
#include "engine/screens/mesh_effects.h"

namespace PlayerView {
// The shadow of an image in a menu. Nothing in the game uses it yet.
class FixedMenuShadow : public Shadow {
 public:
  // How dark the shadow is: `Deep` is the darkest, then `Stars`, then `Soft`. Only `Stars` is drawn on all
  // devices.
  ENUM_MEMBER(Kind, Deep, Soft, Stars)
  Kind m_kind{};
  WORDS(m_kind)
  FIELDS(m_kind)

  void created() override;
  COMPONENT(FixedMenuShadow)
};
}  // namespace PlayerView
