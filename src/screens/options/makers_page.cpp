#include "screens/options/makers_page.h"

#include "engine/scene/scene_object.h"
#include "online/platform/links.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/browser.h"
#include "platform/device/project_config.h"
#include "player/binder.h"
#include "services/zqt_links.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/rate_popup.h"
#include "ui/openings/options.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MakersPage)

namespace {
bool canOpenPage() { return !Binder::System<MenuSystem>->refusesMenuChanges(); }
}  // namespace

void MakersPage::created() {
  if (SmartText::showsSamples) setEnabled(false);
}

void MakersPage::enabled() {
  const auto& build = platform::projectConfig();
  m_gameVersion->setTranslatedText([&build] {
    return data::L("SETTINGS_VERSION", build.AppVersion) + " (" + std::string(build.BuildNumber) + ")";
  });
  const std::pair<const char*, std::string_view> doors[] = {{"Support", build.SupportSite},
                                                            {"Terms", build.PlatformSite},
                                                            {"MoreGames", build.PlatformSite},
                                                            {"Facebook", build.PlatformSite},
                                                            {"Instagram", build.PlatformSite}};
  for (const auto& [door, site] : doors)
    object().findDescendant("Doors")->child(door)->setActive(platform::isNotPlaceholderUrl(site));
  const auto platform = GameLogic::Binder::TrivaneManager;
  if (platform) say(*m_quillfenPlusId, "SETTINGS_QX_ID", platform->identity.TrivaneID());
}

void MakersPage::_OnSupportButtonClicked() {
  if (canOpenPage()) platform::openUrl(supportUrl(clock()));
}
void MakersPage::_OnTermsOfServiceButtonClicked() {
  if (canOpenPage()) platform::openUrl(backend::urlOnMakersSite("/zqt/terms"));
}
void MakersPage::_OnMoreGamesButtonClicked() {
  if (canOpenPage()) platform::openUrl(backend::MoreGames());
}
void MakersPage::_OnFacebookButtonClicked() {
  if (canOpenPage()) Service::ZQTLinks::FollowOnFacebook();
}
void MakersPage::_OnInstagramButtonClicked() {
  if (canOpenPage()) Service::ZQTLinks::FollowOnInstagram();
}
void MakersPage::_OnCreditsButtonClicked() { openAbove(menus::Credits()); }
}  // namespace PlayerView
