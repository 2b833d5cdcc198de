#include "engine/picture/sprites.h"

#include <algorithm>
#include <filament/MaterialInstance.h>
#include <filament/TextureSampler.h>

#include "engine/motion/model.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/convert.h"
#include "engine/picture/quality.h"
#include "engine/picture/seen_particles.h"

using filament::TextureSampler;
using filament::VertexAttribute;
using filament::VertexBuffer;

namespace {
const uint8_t spritePackage[] = {
#include "materials/sprite.inc"
};
// Where sprite.mat finds its shapes.
constexpr Rect spot{0, 0, 1, 1}, ribbon{0, 2, 1, 1}, image{0, 4, 1, 1};
Rect uvOf(SoftShape shape) { return {0, image.y + 2 * float(shape), 1, 1}; }

// Returns the width of a soft particle, as a share of its height.
float slimness(SoftShape shape) {
  return shape == SoftShape::streak ? 0.14f : shape == SoftShape::flame ? 0.6f : 1;
}

// Returns the colour as sprite.mat needs it. With `adds`, the sprite only adds light to what is behind it.
std::array<float, 4> toMaterialColour(Colour colour, float opacity, bool adds) {
  const auto c = toLinearLight(colour);
  return {c.r * opacity, c.g * opacity, c.b * opacity, adds ? 0 : opacity};
}
}  // namespace

Sprites::Sprites(Drawing& drawing, TextureCache& textures)
    : m_drawing(drawing), m_textures(textures), m_material(drawing.makeMaterial(spritePackage)) {
  Pixels white(1, 1);
  white.rgba = {255, 255, 255, 255};
  m_white = drawing.makeTexture(white);
}

Sprites::~Sprites() {
  m_batches.clear();
  for (auto& [id, material] : m_sheetMaterials) m_drawing.engine.destroy(material.paint);
  m_drawing.engine.destroy(m_white);
  m_drawing.engine.destroy(m_material);
}

void Sprites::addVertexAttributes(VertexBuffer::Builder& corner) {
  corner
      .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT3, offsetof(Corner, place),
                 sizeof(Corner))
      .attribute(VertexAttribute::UV0, 0, VertexBuffer::AttributeType::FLOAT2, offsetof(Corner, u),
                 sizeof(Corner))
      .attribute(VertexAttribute::COLOR, 0, VertexBuffer::AttributeType::FLOAT4, offsetof(Corner, colour),
                 sizeof(Corner));
}

const Sprites::SheetMaterial& Sprites::materialFor(const std::shared_ptr<const Sheet>& sheet) {
  SheetMaterial& material = m_sheetMaterials[sheet ? sheet->id : 0];
  if (material.paint) return material;
  material.sheet = sheet;
  material.paint = m_material->createInstance();
  return material;
}

// Gives the material the texture of its sheet. Call this in each frame: the old texture may have been freed.
void Sprites::assignSheetTexture(const SheetMaterial& material) {
  material.paint->setParameter(
      "picture", material.sheet ? m_textures.find(*material.sheet, true) : m_white,
      TextureSampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR, TextureSampler::MagFilter::LINEAR));
}

Sprites::Batch& Sprites::batchFor(const std::shared_ptr<const Sheet>& sheet, uint8_t seenBy) {
  Batch& batch = m_batches[{sheet ? sheet->id : 0, seenBy}];
  if (!batch.mesh)
    batch.mesh =
        std::make_unique<DynamicMesh>(m_drawing, materialFor(sheet).paint, addVertexAttributes, false);
  return batch;
}

void Sprites::add(Batch& batch, Vector3 middle, Frame frame, std::array<float, 4> colour, Rect uv) {
  if (batch.corners.size() + 4 > DynamicMesh::maxCorners) return;
  const float right = uv.x + uv.width, low = uv.y + uv.height;
  batch.corners.push_back({middle - frame.right - frame.up, uv.x, low, colour});
  batch.corners.push_back({middle + frame.right - frame.up, right, low, colour});
  batch.corners.push_back({middle + frame.right + frame.up, right, uv.y, colour});
  batch.corners.push_back({middle - frame.right + frame.up, uv.x, uv.y, colour});
}

void Sprites::add(const WorldSprite& sprite, uint8_t seenBy, const Camera& camera) {
  auto& cut = m_cuts[sprite.sprite];
  if (!cut) cut = SpriteResources::getSprite(sprite.sprite);
  const Placement& place = sprite.object().world();
  Frame frame{place.rotation * Vector3{-1, 0, 0}, place.rotation * Vector3{0, 1, 0}};
  if (sprite.faces) frame = {camera.right(), camera.up()};
  if (sprite.lies) frame = {{-1, 0, 0}, {0, 0, 1}};
  Rect uv = cut ? cut->uvRect() : spot;
  if (cut) uv.y += image.y;
  add(batchFor(cut ? cut->sheet : nullptr, seenBy), place.position,
      {frame.right * (sprite.size.x * place.scale.x / 2), frame.up * (sprite.size.y * place.scale.y / 2)},
      toMaterialColour(sprite.colour, sprite.colour.a, sprite.adds), uv);
}

void Sprites::add(const Trail& trail, uint8_t seenBy, const Camera& camera) {
  const auto& points = trail.points;
  if (points.size() < 2) return;
  Batch& ribbons = batchFor(nullptr, seenBy);
  const double now = trail.clock().time;
  const auto edge = [&](size_t i) {
    const Vector3 along = points[i > 0 ? i - 1 : i].place - points[std::min(i + 1, points.size() - 1)].place;
    const float left = std::max(1 - float((now - points[i].time) / trail.seconds), 0.0f);
    return normalised(cross(along, points[i].place - camera.object().position())) * (trail.width / 2 * left);
  };
  Vector3 before = edge(0);
  for (size_t i = 1; i < points.size() && ribbons.corners.size() + 4 <= DynamicMesh::maxCorners; ++i) {
    const Vector3 after = edge(i);
    const auto colour = [&](size_t at) {
      return toMaterialColour(
          trail.colour, trail.colour.a * std::max(1 - float((now - points[at].time) / trail.seconds), 0.0f),
          trail.adds);
    };
    const Vector3 from = points[i - 1].place, to = points[i].place;
    ribbons.corners.push_back({from - before, 0, ribbon.y, colour(i - 1)});
    ribbons.corners.push_back({from + before, 0, ribbon.y + 1, colour(i - 1)});
    ribbons.corners.push_back({to + after, 1, ribbon.y + 1, colour(i)});
    ribbons.corners.push_back({to - after, 1, ribbon.y, colour(i)});
    before = after;
  }
}

void Sprites::add(const ParticleSystem& system, uint8_t seenBy, const Camera& camera) {
  const Shower& shower = system.shower;
  // Light also covers what is behind it: on a bright street, light that is only added would have no colour.
  const float covers = shower.soft == SoftShape::mist ? 1 : shower.soft == SoftShape::pool ? 0.6f : 0.9f;
  const float slim = slimness(shower.soft);
  Batch& batch = batchFor(nullptr, seenBy);
  for (const Particle& p : system.particles) {
    auto [place, velocity, size] = seen(p, system, 1, seenBy, camera);
    if (size <= 0) continue;
    // The ground would cut a ball of mist with a hard edge.
    if (shower.soft == SoftShape::mist && place.y > 0) place.y = std::max(place.y, 0.8f * size);
    const float turn = p.turn * degreesToRadians;
    Frame frame{camera.right() * std::cos(turn) + camera.up() * std::sin(turn),
                camera.up() * std::cos(turn) - camera.right() * std::sin(turn)};
    if (shower.look == ParticleLook::level) {
      frame = {{-1, 0, 0}, {0, 0, 1}};
    } else if (shower.look == ParticleLook::way && shower.soft == SoftShape::ring) {
      const Quaternion ahead = Quaternion::looking(velocity);
      frame = {ahead * Vector3{1, 0, 0}, ahead * Vector3{0, 1, 0}};
    } else if (shower.look == ParticleLook::way) {
      frame.up = normalised(velocity);
      frame.right = normalised(cross(frame.up, place - camera.object().position()));
    }
    frame = {frame.right * (size * slim), frame.up * size};
    const bool stands = shower.soft == SoftShape::flame || shower.soft == SoftShape::beam;
    if (stands) place = place + frame.up;
    auto colour = toMaterialColour(system.colourOf(p), system.opacityOf(p), false);
    colour[3] *= covers;
    add(batch, place, frame, colour, uvOf(shower.soft));
  }
}

// Gives a character a dark spot on the ground. Without it, the character would seem to float: its shadow
// falls beside it. The spot fades while the character jumps.
void Sprites::addSpotBelow(Model& model, uint8_t seenBy) {
  // Without shadows, the spot is larger and darker. `wide`: its size, as a multiple of the body's.
  const bool hasShadow = quality().shadows && model.shadow;
  const float opacity = hasShadow ? 0.5f : 0.65f, wide = hasShadow ? 1.5f : 1.9f;
  // Violet, like shadows under the sky: spots of two fighters overlap, and black ones would hide the street.
  const Colour shade{0.24f, 0.16f, 0.32f};
  constexpr float aboveGround = 0.2f;  // in metres, because pavements are higher than the street
  // The spot begins to fade while the feet are higher than this share of the body's height.
  constexpr float ankles = 0.15f;
  const ModelFile* file = model.data();
  if (!file || file->clips.empty()) return;
  const Placement& body = model.object().world();
  const Vector3 size = file->bounds.size() * body.scale, reach = size * (wide / 2);
  const auto onGround = [&](Vector3 way) {
    way = body.rotation * way;
    return Vector3{way.x, 0, way.z};
  };
  // A lunging monster stands far from the middle of its model. For models without feet, such as tanks,
  // worldPlacementOfBone() returns that middle.
  const Vector3 left = model.worldPlacementOfBone("footL").position,
                right = model.worldPlacementOfBone("footR").position;
  // The ground is at height 0, except in some menus, where it is lower.
  const float lifted = std::min(left.y, right.y) / std::max(size.y, 0.01f);
  const float visible = std::clamp(1 + ankles - lifted, 0.f, 1.f);
  if (visible == 0) return;
  add(batchFor(nullptr, seenBy),
      {(left.x + right.x) / 2, std::min(body.position.y, 0.f) + aboveGround, (left.z + right.z) / 2},
      {onGround({-reach.x, 0, 0}), onGround({0, 0, reach.z})},
      toMaterialColour(shade, opacity * visible, false), uvOf(SoftShape::shadow));
}

void Sprites::updateMeshes(const SeenBy& seenBy) {
  const auto eyesOf = [&](const Component& c) { return seenBy[size_t(c.object().layer)]; };
  const auto eye = [&](const Component& c) -> const Camera& {
    return nearestCamera(eyesOf(c), c.object().position());
  };
  for (Model* model : Model::all()) {
    if ((model->shadow || model->spot) && eyesOf(*model)) addSpotBelow(*model, eyesOf(*model));
  }
  std::vector<const WorldSprite*> sprites;
  for (const WorldSprite* sprite : WorldSprite::all()) {
    if (eyesOf(*sprite)) sprites.push_back(sprite);
  }
  const auto depth = [&](const WorldSprite* s) {
    return std::pair(s->order, -eye(*s).toViewport(s->object().position()).z);
  };
  std::ranges::stable_sort(sprites, {}, depth);
  for (const WorldSprite* sprite : sprites) add(*sprite, eyesOf(*sprite), eye(*sprite));
  for (const Trail* trail : Trail::all()) {
    if (quality().trails && eyesOf(*trail)) add(*trail, eyesOf(*trail), eye(*trail));
  }
  for (const bool isMist : {true, false}) {  // light shines through mist
    for (const ParticleSystem* system : ParticleSystem::all()) {
      const SoftShape shape = system->shower.soft;
      if (shape == SoftShape::none || (shape == SoftShape::mist) != isMist || system->particles.empty())
        continue;
      if (eyesOf(*system)) add(*system, eyesOf(*system), eye(*system));
    }
  }
  for (auto& [key, batch] : m_batches) {
    if (!batch.corners.empty()) assignSheetTexture(m_sheetMaterials[key.first]);
    std::vector<uint16_t> triangles;
    triangles.reserve(batch.corners.size() / 4 * 6);
    for (size_t first = 0; first < batch.corners.size(); first += 4) {
      for (const size_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(uint16_t(first + corner));
    }
    batch.mesh->show(batch.corners, triangles, key.second);
  }
}
