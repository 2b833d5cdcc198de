#include "screens/inbox/community_info_popup.h"

#include "engine/content/call.h"
#include "platform/device/browser.h"

namespace PlayerView {
DEFINE_COMPONENT(CommunityInfoPopupContent)
SPENDING_CALLS(CommunityInfoPopupContent, onLeftButtonClicked, onRightButtonClicked)

void CommunityInfoPopupContent::onPreShow() {
  m_pictureRoot->setActive(!m_shown.picture.empty());
  m_picture->sprite = m_shown.picture;
  BodyText->text = m_shown.text;
  const auto& buttons = Pages->children();
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->setActive(i < m_shown.pages.size());
    if (i < m_shown.pages.size()) buttons[i]->findWithin<SmartText>()->text = m_shown.pages[i].label;
  }
}

void CommunityInfoPopupContent::openInBrowser(size_t page) {
  if (page < m_shown.pages.size() && platform::isWebUrl(m_shown.pages[page].address))
    platform::openUrl(m_shown.pages[page].address);
}
}  // namespace PlayerView
