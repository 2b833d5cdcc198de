#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"

namespace PlayerView {
// Shows `count` rows of the list, and calls `fill` for each. Copies the first row if the list has too few.
void showRows(SceneObject& list, size_t count, const std::function<void(SceneObject& row, size_t)>& fill);

// Shows the first `count` rows, and hides the others. Missing rows are copied from the template `path`.
template <class Row>
void makeRows(std::vector<Ref<Row>>& rows, size_t count, SceneObject& list, std::string_view path) {
  while (rows.size() < count) rows.push_back(resources().instantiate(path, list)->template findHere<Row>());
  for (size_t i = 0; i < rows.size(); ++i) rows[i]->object().setActive(i < count);
}

// Shows `count` golden stars on a copy of UI/Stars. The other stars are empty.
void fillStars(SceneObject& stars, int count);
}  // namespace PlayerView
