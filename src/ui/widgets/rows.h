#pragma once
#include <functional>

class SceneObject;

namespace PlayerView {
// A list that is as long as what it shows. Its first rows stand in the template; more are copies of the
// first, named Row2, Row3 …, and what is left over is hidden.
//   showRows(*Perks, perks.size(), [&](SceneObject& row, size_t i) { … });
void showRows(SceneObject& list, size_t count, const std::function<void(SceneObject& row, size_t)>& fill);

// The list that holds them begins at its top.
void scrollToTop(SceneObject& list);

// As many golden ones of UI/Stars.
void showStars(SceneObject& stars, int count);
}  // namespace PlayerView
