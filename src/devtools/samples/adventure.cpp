#include "devtools/samples/samples.h"
#include "screens/profile/profile_popups.h"
#include "ui/openings/story.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::MenuContentType;

[[maybe_unused]] const bool registeredAtStart =
    addSamples({{"hunt", [] { openOrClosePanel(menus::Story{.content = MenuContentType::BossHuntContent}); }},
                {"ended", showHuntIsOver},
                {"district", [] { openAbove(menus::DistrictHint{.district = 1}); }}});
}  // namespace
}  // namespace DebugView
