#pragma once

namespace DevTools {
bool isBare();  // nothing lies over the fight, for a picture
}
