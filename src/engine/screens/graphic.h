#pragma once
#include <memory>
#include <vector>

#include "engine/screens/draw_list.h"
#include "engine/screens/node.h"

struct SheetRegion;

// What a graphic draws, around its object's pivot. It holds the pictures that it shows: their graphic may
// have looked up others since.
struct Mesh {
  struct Piece {
    std::shared_ptr<const SheetRegion> picture;  // on whose sheet the quads lie; none: the letters'
    size_t quads;
    std::shared_ptr<const Sheet> sheet() const;
    bool masked = false;
    bool plain = false;  // one colour, or a few that blend
  };
  std::vector<ScreenVertex> vertices;  // four make a quad
  std::vector<Piece> pieces;
  std::vector<int> characters;  // of a text: which character each quad shows
  int characterCount = 0;
  float unit = 1;      // how many of the object's units one unit of these places is
  bool sharp = false;  // its pixels should meet those of the screen

  void clear();
  ScreenVertex* add(const std::shared_ptr<const SheetRegion>&, size_t quads = 1);
};

// Paints all of a mesh in one colour.
class VertexColorObject {
 public:
  explicit VertexColorObject(Mesh& mesh) : m_mesh(mesh) {}
  void setColor(Colour c) {
    for (ScreenVertex& vertex : m_mesh.vertices) vertex.colour = c.bytes();
  }

 private:
  Mesh& m_mesh;
};

// Changes what the graphic on the same object draws: a gradient, a shadow, letters that fade in.
class MeshEffect : public ScreenPart {
 public:
  virtual bool outdated() = 0;  // since the last call
  virtual void change(Mesh&) = 0;
};

// What can be seen: an image or a text.
class Graphic : public ScreenPart {
 public:
  const Mesh& mesh() const { return m_mesh; }
  bool renew(const ScreenNode&);  // yes if it looks different now
  void append(DrawList&, const ScreenNode&) const;
  bool covers(Vector2) const override { return true; }
  virtual void letGo();  // of its pictures, until it is drawn again: unseen, it would keep them

 protected:
  virtual bool outdated(const ScreenNode&) = 0;  // since the last call
  virtual void build(const ScreenNode&, Mesh&) = 0;

 private:
  Mesh m_mesh;
  bool m_hasLetGo = false;
};
