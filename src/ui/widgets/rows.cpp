#include "ui/widgets/rows.h"

#include "engine/scene/copy_object.h"
#include "engine/scene/scene_object.h"
#include "engine/screens/image.h"

namespace PlayerView {
void showRows(SceneObject& list, size_t count, const std::function<void(SceneObject&, size_t)>& fill) {
  for (size_t i = list.children().size(); i < count; ++i)
    copyObject(*list.children().front(), list).name += std::to_string(i + 1);
  for (size_t i = 0; i < list.children().size(); ++i) {
    SceneObject& row = *list.children()[i];
    row.setActive(i < count);
    if (i < count) fill(row, i);
  }
}

void fillStars(SceneObject& stars, int count) {
  for (auto& star : stars.children()) star->findHere<Image>()->sprite = count-- > 0 ? "star" : "star-empty";
}
}  // namespace PlayerView
