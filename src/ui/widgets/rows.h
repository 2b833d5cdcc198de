#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"

namespace PlayerView {
// A list that is as long as what it shows. Its first rows stand in the template; more are copies of the
// first, named Row2, Row3 …, and what is left over is hidden.
//   showRows(*Perks, perks.size(), [&](SceneObject& row, size_t i) { … });
void showRows(SceneObject& list, size_t count, const std::function<void(SceneObject& row, size_t)>& fill);

// The same where all rows are copies of a template of their own. Whoever keeps them fills them.
template <class Row>
void makeRows(std::vector<Ref<Row>>& rows, size_t count, SceneObject& list, std::string_view path) {
  while (rows.size() < count) rows.push_back(resources().instantiate(path, list)->template find<Row>());
  for (size_t i = 0; i < rows.size(); ++i) rows[i]->object().setActive(i < count);
}

// The list that holds them begins at its top.
void scrollToTop(SceneObject& list);

// As many golden ones of UI/Stars.
void showStars(SceneObject& stars, int count);
}  // namespace PlayerView
