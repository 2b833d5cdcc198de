#pragma once

namespace DebugView::MarketingBuildController {
bool UiHidden();  // whether a command has hidden the user interface, so that only the fight is visible
}
