#include "ui/openings/profile.h"

#include "data/localisation/localisation_utility.h"
#include "devtools/samples/samples.h"
#include "ui/openings/popups.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::L;

[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"name", [] { openMenuWhenFree(menus::EnterName{}); }},
     {"conflict",
      [] {
        openMenuWhenFree(menus::CloudConflict{
            .server = {.PlayerLevel = 18, .PlayerFloor = 31, .LastSaveTimestamp = 1798000000},
            .local = {.PlayerLevel = 2, .PlayerFloor = 3, .LastSaveTimestamp = 1798060000}});
      }},
     {"links",
      [] {
        openMenuWhenFree(menus::Links{.title = L("NOTIFICATION_MISSIONS_TITLE"),
                                      .text = L("NOTIFICATION_MISSIONS_DESC"),
                                      .picture = "city",
                                      .pages = {{L("UI_PROMPT_CHECK_OUT"), "https://localhost/"}}});
      }},
     {"connecting", [] { openMenuWhenFree(menus::Connecting{.hasNoConnection = true}); }}});
}  // namespace
}  // namespace DebugView
