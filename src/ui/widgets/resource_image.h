#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Shows a picture that is read only when it is needed, and forgotten afterwards: portraits, headers of
// popups, rewards. Stands beside an Image.
class ResourceImageHandler : public Component {
 public:
  static constexpr float FADE_DURATION = 0.25f;
  // What fades in. OnlyResourcedImage: a picture that had to be read first.
  ENUM_MEMBER(FadeMode, Never, OnlyResourcedImage, Always)
  bool m_useImageAlpha = true;  // no: it is always opaque in the end
  FadeMode m_fadeMode = FadeMode::OnlyResourcedImage;
  bool LeaveImageUntilLoaded = false;  // what content shows there stays until the first picture has been read
  FIELDS(m_useImageAlpha, m_fadeMode, LeaveImageUntilLoaded)

  void SetResourceObject(const Sprite&,
                         float fadeInDuration = FADE_DURATION);  // an empty one hides the last
  const Sprite& ResourcesObject() const { return m_resourcesObject; }
  void SetColor(Colour);

 private:
  void created() override;
  void update() override;
  void disabled() override { m_fadeIn.complete(); }
  void show(bool fades);

  Sprite m_resourcesObject;
  std::shared_ptr<const SheetRegion> m_picture;  // held until another one comes: else it would be read again
  bool m_isLoading = false;
  FadeMode m_fades{};  // how this picture comes
  float m_fullAlpha = -1, m_fadeInDuration = 0;
  Tween m_fadeIn;
  COMPONENT(ResourceImageHandler)
};
}  // namespace PlayerView
