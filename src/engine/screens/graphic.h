#pragma once
#include <memory>
#include <vector>

#include "engine/screens/draw_list.h"
#include "engine/screens/node.h"

struct SheetRegion;

// The quads that a graphic draws, relative to the pivot of its object.
struct Mesh {
  struct Piece {
    // The image that the first quad shows. Others can show other images of the same sheet. Null: letters or a
    // plain colour.
    std::shared_ptr<const SheetRegion> picture;
    size_t quads;
    const std::shared_ptr<const Sheet>& sheet() const;
    bool masked = false;
    bool plain = false;  // true: the quads show a colour or a gradient, and no image
    // Set by Graphic::updateMesh(): the smallest rectangle around the quads, and whether anything of them can
    // be seen.
    Rect bounds;
    bool visible = false;
  };
  std::vector<ScreenVertex> vertices;  // four vertices for each quad
  std::vector<Piece> pieces;
  std::vector<int> characters;  // in a text: index of the character that each quad shows
  int characterCount = 0;
  float unit = 1;  // drawing multiplies the positions in `vertices` by this
  // Whether the mesh is moved to whole pixels of the screen, so that texts are sharp.
  bool sharp = false;

  void clear();
  ScreenVertex* add(const std::shared_ptr<const SheetRegion>&, size_t quads = 1);
};

// Sets all vertices of a mesh to one colour. Only tests use it so far.
class VertexColorObject {
 public:
  explicit VertexColorObject(Mesh& mesh) : m_mesh(mesh) {}
  void setColor(Colour c) {
    for (ScreenVertex& vertex : m_mesh.vertices) vertex.colour = c.bytes();
  }

 private:
  Mesh& m_mesh;
};

// Base class of effects on the graphic of the same object, such as a gradient or a shadow.
class MeshEffect : public ScreenPart {
 public:
  // Whether the effect's values have changed since the last call. The graphic must then be rebuilt.
  virtual bool hasLookChanged() = 0;
  virtual void change(Mesh&) = 0;
};

// Base class of what can be seen on a screen: images and texts.
class Graphic : public ScreenPart {
 public:
  const Mesh& mesh() const { return m_mesh; }
  bool updateMesh(const ScreenNode&);  // updates the mesh; returns whether it has changed
  // Tells the writer of a draw list what the graphic draws. writeVertices() then writes it.
  void addTo(DrawListWriter&, const ScreenNode&) const;
  void writeVertices(DrawListWriter&, const ScreenNode&) const;
  bool catchesTouchAt(Vector2) const override { return true; }
  // Frees the mesh and its images until the graphic is drawn again. For hidden graphics, to save memory.
  virtual void freeMesh();

 protected:
  virtual bool hasLookChanged(const ScreenNode&) = 0;  // whether the mesh has to be built again
  virtual void build(const ScreenNode&, Mesh&) = 0;

 private:
  ScreenMatrix meshToPixels(const ScreenNode&) const;

  Mesh m_mesh;
  bool m_hasLetGo = false;
};
