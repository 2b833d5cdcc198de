#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "screens/store/store.h"

namespace PlayerView {
// The shop's gift for watching a video. While no gift is available, a rubber duck takes its place.
class IviStoreContent : public StoreSection {
 public:
  Ref<SceneObject> m_availableContainer, m_disabledContainer, m_bundleRewardToggle, Box;
  Ref<Image> m_iconImage;
  Ref<SmartText> m_quantityText, m_nameText, m_timerText;
  FIELDS(m_availableContainer, m_disabledContainer, m_bundleRewardToggle, Box, m_iconImage, m_quantityText,
         m_nameText, m_timerText)

  void Initialise() override;
  void _OpenGift();

 private:
  void enabled() override;
  void update() override;
  bool m_hasVideo = false;
  CALLS(_OpenGift)
  COMPONENT(IviStoreContent)
};
}  // namespace PlayerView
