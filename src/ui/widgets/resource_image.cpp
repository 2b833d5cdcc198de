#include "ui/widgets/resource_image.h"

namespace PlayerView {
DEFINE_COMPONENT(ResourceImageHandler)

void ResourceImageHandler::created() {
  if (m_fullAlpha >= 0) return;
  const auto image = object().findHere<Image>();
  m_fullAlpha = m_useImageAlpha ? image->alpha : 1;
  if (!LeaveImageUntilLoaded || image->sprite.empty()) image->setEnabled(!m_resourcesObject.empty());
}

void ResourceImageHandler::SetResourceObject(const Sprite& sprite, float fadeInDuration) {
  created();
  m_fadeIn.kill();
  if (!m_resourcesObject.empty()) object().findHere<Image>()->setEnabled(false);
  m_resourcesObject = sprite;
  m_fadeInDuration = fadeInDuration;
  m_picture = SpriteResources::getSprite(sprite);
  m_isLoading = bool(m_picture);
  // If no image was shown before, a loaded image appears at once. One that still has to be loaded fades in.
  m_currentFadeMode = object().findHere<Image>()->sprite.empty() ? FadeMode::OnlyResourcedImage : m_fadeMode;
  if (m_isLoading && m_picture->sheet->isLoadedOrStartLoading()) show(m_currentFadeMode == FadeMode::Always);
}

void ResourceImageHandler::SetColor(Colour colour) { object().findHere<Image>()->colour = colour; }

void ResourceImageHandler::update() {
  if (m_isLoading && m_picture->sheet->isLoadedOrStartLoading()) show(m_currentFadeMode != FadeMode::Never);
}

void ResourceImageHandler::show(bool fades) {
  const auto image = object().findHere<Image>();
  image->sprite = m_resourcesObject;
  image->setEnabled(true);
  image->alpha = fades ? 0 : m_fullAlpha;
  m_isLoading = false;
  if (!fades) return;
  m_fadeIn =
      Sequence().then(tweenPropertyTo(*image, &Image::alpha, m_fullAlpha, m_fadeInDuration)).start(object());
}
}  // namespace PlayerView
