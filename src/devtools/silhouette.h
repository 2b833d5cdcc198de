#pragma once
#include <vector>

#include "engine/picture/picture.h"
#include "engine/scene/scene_object.h"

class Script;

namespace DevTools {
Picture& pictureOf(Script&);  // returns the image that the game draws; throws if there is no window

// Which pixels of the image show these objects or anything below them.
class Silhouette {
 public:
  struct Ground {
    double warm;       // the share of its pixels that are as yellow or orange as a helmet
    double lightness;  // 0 is black, 100 is white
  };
  Silhouette(Picture&, const std::vector<SceneObject*>&);

  Pixels blackOnWhite() const;
  // Returns the median contrast along the outline: from 1, no difference, to 21, black on white.
  double contrast() const;
  // Returns the colours of everything else, below the horizon.
  Ground ground() const;

 private:
  Pixels m_picture;           // image with all objects, from which the others are told apart
  std::vector<uint8_t> m_is;  // one value for each pixel: 1 if it shows the objects
};
}  // namespace DevTools
