#pragma once
#include <vector>

#include "engine/picture/picture.h"
#include "engine/scene/scene_object.h"

class Script;

namespace DevTools {
Picture& gamePicture(Script&);  // returns the component that draws the game; throws if there is no window

// Finds the pixels of the game's image that show the given objects.
class Silhouette {
 public:
  struct Ground {
    double warm;       // share of the ground's pixels that are strongly yellow, orange or red
    double lightness;  // mean lightness of the ground in the image: 0 is black, 100 is white
  };
  Silhouette(Picture&, const std::vector<SceneObject*>&);

  Pixels blackOnWhite() const;
  // Returns the contrast at the objects' outline, from 1 (none) to 21.
  double contrast() const;
  // Measures the colours of the ground, without the objects on it.
  Ground ground() const;

 private:
  Pixels m_picture;           // the image as the game has drawn it
  std::vector<uint8_t> m_is;  // for each pixel of the image: 1 if it shows one of the objects, otherwise 0
};
}  // namespace DevTools
