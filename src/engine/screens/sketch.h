#pragma once
#include <string>
#include <vector>

#include "engine/scene/colour.h"
#include "engine/screens/part.h"

class Text;

// A screen in front of all others that is said anew in every frame, for the tools of developers. Places are
// pixels from the upper left corner, or from that of the list that is open.
//   Sketch& sketch = sketchOf(scene());
//   sketch.box({20, 20, 900, 40}, Colour::named("ink"));
//   if (sketch.field({20, 20, 900, 40}, m_line)) run(m_line);
class Sketch : public Component {
 public:
  void box(Rect, Colour);
  void label(Rect, const std::string&, Colour = {}, float size = 24);
  bool button(Rect, const std::string&);  // was it clicked since the last frame?
  bool field(Rect, std::string& text);    // did the enter key end it?
  void beginList(Rect, float height);     // what follows lies in a list that a finger scrolls
  void endList();

  void created() override;
  void layOut() override;  // before its canvas: what nobody has said again goes

 private:
  enum class Kind { Box, Label, Button, Field, List };
  struct Thing {
    Kind kind;
    Ref<SceneObject> object;
    bool happened = false;  // clicked, or ended
    bool said = false;      // in this frame
  };
  // The next one of that kind, in the order in which they are said.
  Thing& next(Kind, Rect);
  void make(Thing&, SceneObject& parent);
  void write(SceneObject&, const std::string&, Colour, float size);

  std::vector<std::unique_ptr<Thing>> m_things;
  std::vector<Subscription> m_heard;
  Ref<SceneObject> m_screen, m_list;
};

Sketch& sketchOf(Scene&);
