#pragma once

namespace DebugView {
bool isUiHidden();  // whether a command has hidden the user interface, so that only the fight is visible
}
