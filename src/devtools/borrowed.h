#pragma once

namespace DevTools {
// What lessons borrow: time, the player's touch, the finger, the bubble. Asked again and again while somebody
// plays, it throws if one of them is not given back.
void checkBorrowed();
}  // namespace DevTools
