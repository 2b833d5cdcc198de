#pragma once

namespace DevTools {
bool isUiHidden();  // whether a command has hidden everything over the fight, for a picture
}
