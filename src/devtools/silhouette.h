#pragma once
#include <vector>

#include "engine/picture/picture.h"
#include "engine/scene/scene_object.h"

class Script;

namespace DevTools {
Picture& pictureOf(Script&);  // fails without a window

// Where a picture shows objects and all below them.
class Silhouette {
 public:
  struct Ground {
    double warm;       // the share of it that is as yellow or orange as a helmet
    double lightness;  // 0 is black, 100 white
  };
  Silhouette(Picture&, const std::vector<SceneObject*>&);

  Pixels blackOnWhite() const;
  double contrast() const;  // usual one along their outline: 1 is none, 21 black on white
  Ground ground() const;    // what is round them, below the horizon

 private:
  Pixels m_picture;           // with everything in it
  std::vector<uint8_t> m_is;  // for each pixel
};
}  // namespace DevTools
