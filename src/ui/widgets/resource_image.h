#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Loads an image when it is to be shown, and frees it when another one replaces it.
class ResourceImageHandler : public Component {
 public:
  static constexpr float FADE_DURATION = 0.25f;
  // Which images fade in. `OnlyResourcedImage`: those that have to be loaded first.
  ENUM_MEMBER(FadeMode, Never, OnlyResourcedImage, Always)
  bool m_useImageAlpha = true;  // false: the image becomes opaque, even if the template makes it transparent
  FadeMode m_fadeMode = FadeMode::OnlyResourcedImage;
  bool LeaveImageUntilLoaded = false;  // true: keeps the template's image until another one is loaded
  FIELDS(m_useImageAlpha, m_fadeMode, LeaveImageUntilLoaded)

  // Hides the last sprite, and shows the new one as soon as it is loaded. The new one can be empty.
  void SetResourceObject(const Sprite&, float fadeInDuration = FADE_DURATION);
  const Sprite& ResourcesObject() const { return m_resourcesObject; }
  void SetColor(Colour);

 private:
  void created() override;
  void update() override;
  void disabled() override { m_fadeIn.complete(); }
  void show(bool fades);

  Sprite m_resourcesObject;
  // Keeps the image in memory until another one replaces it.
  std::shared_ptr<const SheetRegion> m_picture;
  bool m_isLoading = false;
  FadeMode m_currentFadeMode{};  // `m_fadeMode`, but `OnlyResourcedImage` for the first image
  float m_fullAlpha = -1, m_fadeInDuration = 0;
  Tween m_fadeIn;
  COMPONENT(ResourceImageHandler)
};
}  // namespace PlayerView
