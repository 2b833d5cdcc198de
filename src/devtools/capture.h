#pragma once

namespace DevTools {
bool isUiHidden();  // nothing lies over the fight, for a picture
}
