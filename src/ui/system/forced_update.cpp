#include "ui/system/forced_update.h"

#include "core/root/binder.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "platform/device/browser.h"

namespace PlayerView {
DEFINE_COMPONENT(RequiredClientUpdateContent)
SPENDING_CALLS(RequiredClientUpdateContent, onUpdateNowButtonClicked)

using data::L;

void RequiredClientUpdateContent::onPreShow() {
  Description->setTranslatedText([] { return L("CLIENT_UPDATE_DESCRIPTION"); });
  UpdateNowButtonText->setTranslatedText([] { return L("CLIENT_UPDATE_PROMPT_UPDATE_NOW"); });
}

std::string RequiredClientUpdateContent::title() const { return L("CLIENT_UPDATE_PROMPT_UPDATE_NOW"); }

bool RequiredClientUpdateContent::onBackButtonClicked() {
  App::Binder::EventBus.OnApplicationQuitRequested();
  return true;
}

// Opens the page of the new version. The page's address comes from a server, so only https:// is allowed.
void RequiredClientUpdateContent::onUpdateNowButtonClicked() {
  if (m_shown.DownloadUrl.starts_with("https://")) platform::openUrl(m_shown.DownloadUrl);
}
}  // namespace PlayerView
