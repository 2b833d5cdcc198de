#include "services/zqt_links.h"

#include "online/platform/links.h"
#include "platform/device/browser.h"

namespace Service::ZQTLinks {
namespace {
void open(std::string_view path) { platform::openUrl(backend::urlOnMakersSite(path)); }
}  // namespace

void FollowOnFacebook() { open("/zqt/facebook"); }
void FollowOnInstagram() { open("/zqt/instagram"); }
void ShowQuillfenPage() { open("/"); }
void ShowFAQ() { open("/zqt/faq"); }
void ShowTermsOfUse() { open("/terms-of-use/"); }
void ShowPrivacyPolicy() { open("/privacy-policy/"); }
}  // namespace Service::ZQTLinks
