#pragma once
#include <vector>

#include "engine/picture/picture.h"
#include "engine/scene/scene_object.h"

class Script;

namespace DevTools {
Picture& pictureOf(Script&);  // fails without a window

// Where a picture shows an object and all below it.
class Silhouette {
 public:
  Silhouette(Picture&, SceneObject&);

  Pixels blackOnWhite() const;
  double contrast() const;  // usual one along its outline: 1 is none, 21 black on white

 private:
  Pixels m_picture;           // with everything in it
  std::vector<uint8_t> m_is;  // for each pixel
};
}  // namespace DevTools
