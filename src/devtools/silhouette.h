#pragma once
#include <vector>

#include "engine/picture/picture.h"
#include "engine/scene/scene_object.h"

class Script;

namespace DebugView {
// Returns the component that draws the game. Throws if there is no window.
Picture& requireGameRenderer(Script&);

// Finds the pixels that show the given objects, or their children, in the image that the game draws.
class Silhouette {
 public:
  struct GroundColours {
    double warm;       // share of strongly yellow, orange or red pixels on the ground, from 0 to 1
    double lightness;  // mean brightness of the ground in the image: 0 is black, 100 is white
  };
  Silhouette(Picture&, const std::vector<SceneObject*>&);

  Pixels blackOnWhite() const;
  // Returns how different the objects and their background look, as the median along the outline: 0 is the
  // same colour, about 75 is black on white.
  double contrast() const;
  // Measures the colours of the ground: of all pixels below the horizon that do not belong to the silhouette.
  GroundColours measureGroundColours() const;

 private:
  Pixels m_picture;           // the image as the game has drawn it
  std::vector<uint8_t> m_is;  // for each pixel of the image: 1 if it shows one of the objects, otherwise 0
};
}  // namespace DebugView
