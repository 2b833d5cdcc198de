#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"

namespace PlayerView {
// Shows an image that is only loaded when needed, and freed afterwards. Needs an Image on the same object.
class ResourceImageHandler : public Component {
 public:
  static constexpr float FADE_DURATION = 0.25f;
  // Which images fade in when they replace another one. `OnlyResourcedImage`: only those that are not loaded
  // yet.
  ENUM_MEMBER(FadeMode, Never, OnlyResourcedImage, Always)
  bool m_useImageAlpha = true;  // false: images are shown opaque, whatever alpha the Image on this object had
  FadeMode m_fadeMode = FadeMode::OnlyResourcedImage;
  // If true, the image of the template stays visible until the first image from SetResourceObject() is
  // loaded.
  bool LeaveImageUntilLoaded = false;
  FIELDS(m_useImageAlpha, m_fadeMode, LeaveImageUntilLoaded)

  // Shows the sprite as soon as it is loaded. An empty sprite hides the previous one.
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
  // Whether the current image fades in. `OnlyResourcedImage`: only if the image has to be loaded first.
  FadeMode m_currentFadeMode{};
  float m_fullAlpha = -1, m_fadeInDuration = 0;
  Tween m_fadeIn;
  COMPONENT(ResourceImageHandler)
};
}  // namespace PlayerView
