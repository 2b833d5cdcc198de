#include "ui/openings/popups.h"

#include "core/root/binder.h"
#include "data/localisation/localisation_utility.h"
#include "devtools/samples/samples.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/several_contents.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::L, data::MenuType;

[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"info",
      [] {
        openMenuWhenFree(menus::Info{.title = L("BOOSTS_TITLE"),
                                     .text = L("CLIENT_UPDATE_DESCRIPTION"),
                                     .button = {},
                                     .picture = "summon"});
      }},
     {"question",
      [] {
        openMenuWhenFree(menus::Question{.title = L("UI_PROMPT_PRESTIGE"),
                                         .text = L("CLIENT_UPDATE_DESCRIPTION"),
                                         .yes = L("VENDOR_VISIT_SHOP"),
                                         .no = L("UI_PROMPT_RESUME")});
      }},
     {"paused", [] { openMenuWhenFree(menus::Pause{}); }},
     {"news", [] { openMenuWhenFree(menus::VersionNews{.text = L("CM_BODY_UPDATE")}); }},
     {"tech", [] { openMenuWhenFree(menus::Message{.Text = L("POPUP_ERROR_GENERAL_RESTART_DESC")}); }},
     {"message",
      [] {
        openMenuWhenFree(menus::Message{.menu = MenuType::MessagePopupMenu,
                                        .Text = L("POPUP_ERROR_GENERAL_RESTART_DESC")});
      }},
     {"update", [] { openMenuWhenFree(menus::ForcedUpdate{.DownloadUrl = "https://localhost/"}); }},
     {"quit", [] { App::Binder::EventBus.OnApplicationQuitRequested(); }},
     {"rate", [] { openMenuWhenFree(menus::Rating{}); }},
     {"notify", [] { openMenuWhenFree(menus::MayNotify{}); }},
     {"tabs",
      [] {
        openMenuWhenFree(
            menus::Tabs{.contents = {menus::NoEnergy{}, menus::VersionNews{.text = L("CM_BODY_UPDATE")},
                                     menus::Pause{}}});
      }},
     {"stack",
      [] {
        openMenuWhenFree(menus::VersionNews{.menu = MenuType::StackedPopupMenu, .text = L("CM_BODY_UPDATE")});
      }},
     {"card",  // opens one more page in the topmost menu if that menu is a `StackedPopupMenu`
      [] {
        const auto top = PlayerView::Binder::System<MenuSystem>->topmostActiveMenu();
        if (auto* stack = dynamic_cast<StackedPopupMenu*>(top.get())) stack->pushContent(menus::NoEnergy{});
      }},
     {"none", [] { PlayerView::Binder::System<MenuSystem>->instantCloseAllMenus(); }}});
}  // namespace
}  // namespace DebugView
