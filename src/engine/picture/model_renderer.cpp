#include "engine/picture/model_renderer.h"

#include <filament/RenderableManager.h>
#include <filament/TransformManager.h>
#include <limits>
#include <utils/EntityManager.h>

#include "engine/picture/convert.h"
#include "engine/picture/drawn_in_front.h"
#include "engine/system/log.h"

using namespace filament;

namespace {
// Returns the box that must be in view for the mesh to be drawn. It is larger if bones move the vertices.
Box boxOf(const Bounds& bounds, bool skinned) {
  const Vector3 size = bounds.size();
  const float reach = skinned ? std::max({size.x, size.y, size.z}) / 2 : 0;
  return {to3(bounds.centre()), to3(size / 2) + math::float3{reach}};
}

// Whether the object is the one that is drawn in front, or below it.
bool isInFront(const SceneObject& object) {
  const SceneObject* const front = drawnInFront().get();
  const SceneObject* above = &object;
  while (front && above && above != front) above = above->parent();
  return front && above;
}
}  // namespace

ModelRenderer::~ModelRenderer() {
  for (auto& [model, figure] : m_figures) tearDown(figure);
}

void ModelRenderer::build(Figure& figure, Model& model) {
  figure.model = model;
  figure.file = model.file;
  figure.placeVersion = figure.shownPlaceVersion = model.object().placeVersion() - 1;
  try {
    figure.meshes = &m_meshes.acquireMeshes(model.file);
  } catch (...) {
    // The model stays invisible. Its error is logged now, and not again in each frame.
    logFailure(std::current_exception());
    return;
  }
  const ModelFile& file = *figure.meshes->model;
  figure.bends = std::ranges::all_of(file.parts, [](auto& part) { return part.mesh < 0 || part.skinned; });
  figure.playing = {{-1, 0, 0}};  // no clip has the index -1, so the first pose counts as new
  for (const auto& part : file.parts) {
    if (part.mesh < 0) continue;
    const auto& mesh = figure.meshes->meshes[size_t(part.mesh)];
    const utils::Entity entity = figure.entities.emplace_back(utils::EntityManager::get().create());
    RenderableManager::Builder builder(1);
    builder.geometry(0, RenderableManager::PrimitiveType::TRIANGLES, mesh.corners, mesh.triangles)
        .material(0, m_paints.shared(nullptr))
        .boundingBox(boxOf(part.skinned ? file.bounds : file.meshes[size_t(part.mesh)], part.skinned))
        .layerMask(0xff, 0)
        .castShadows(false)
        .receiveShadows(true);
    if (part.skinned) builder.skinning(file.bones.size());
    builder.build(m_drawing.engine, entity);
    m_drawing.engine.getTransformManager().create(entity);
    m_drawing.worldScene.addEntity(entity);
  }
  figure.shadow = false;
  figure.seenBy = 0;
}

void ModelRenderer::tearDown(Figure& figure) {
  for (utils::Entity entity : figure.entities) {
    m_drawing.worldScene.remove(entity);
    m_drawing.engine.destroy(entity);
    utils::EntityManager::get().destroy(entity);
  }
  if (figure.own) m_paints.destroyAtNextRefresh(figure.own);
  if (figure.meshes) m_meshes.releaseMeshes(*figure.meshes);
  figure = {};
}

void ModelRenderer::updateMaterial(Figure& figure, const Model& model) {
  // Enough to draw the model over others that are half as far from the camera. The unit is the last bit of
  // the depth buffer's numbers. They are floating-point numbers, so the offset grows with the depth.
  constexpr float nearer = -1.2e7f;
  const bool inFront = isInFront(model.object());
  const bool plain = model.looks == Looks{} && !inFront;
  if (plain && !figure.own && model.material == figure.material) return;
  auto& renderables = m_drawing.engine.getRenderableManager();
  const auto wear = [&](ModelMaterials::Paint* paint) {
    for (utils::Entity entity : figure.entities) {
      renderables.setMaterialInstanceAt(renderables.getInstance(entity), 0, paint);
    }
  };
  ModelMaterials::Paint* old = figure.own;
  const bool other = model.material != figure.material;
  figure.material = model.material;
  if (plain) {
    wear(m_paints.shared(model.material));
    figure.own = nullptr;
  } else {
    if (!old || other) wear(figure.own = m_paints.makeUnsharedMaterial(model.material));
    m_paints.show(*figure.own, model.material, model.looks);
    figure.own->setPolygonOffset(0, inFront ? nearer : 0);
  }
  if (old && old != figure.own) m_paints.destroyAtNextRefresh(old);
}

void ModelRenderer::updateBounds(Figure& figure, Model& model) {
  const unsigned place = model.object().placeVersion();
  if (std::exchange(figure.placeVersion, place) == place) return;
  const Bounds bounds = model.worldBoundsAtRest();
  figure.middle = bounds.centre();
  figure.reach = length(bounds.size()) / (figure.meshes->model->clips.empty() ? 2 : 1);
}

// Shows the model in its current pose. Out of view, the model may keep its old pose, to save time.
void ModelRenderer::updatePose(Figure& figure, Model& model, uint8_t seenBy, bool shadow) {
  if (figure.shownPlaceVersion == figure.placeVersion && model.playing == figure.playing &&
      model.gaze == figure.gaze && model.headTurn == figure.headTurn)
    return;
  figure.shownPlaceVersion = figure.placeVersion;
  auto& transforms = m_drawing.engine.getTransformManager();
  auto& renderables = m_drawing.engine.getRenderableManager();
  const auto world = matrix(model.object().world());
  const auto sees = [&](const ::Camera& camera) { return camera.sees(figure.middle, figure.reach * 1.5f); };
  if (figure.bends && !shadow && !isInView(seenBy, sees)) {
    for (utils::Entity entity : figure.entities)
      transforms.setTransform(transforms.getInstance(entity), world);
    return;
  }
  figure.playing = model.playing;
  figure.gaze = model.gaze;
  figure.headTurn = model.headTurn;
  const ModelFile& file = *figure.meshes->model;
  const auto places = file.placementsOfParts(model.pose());
  size_t next = 0;
  for (size_t i = 0; i < file.parts.size(); ++i) {
    if (file.parts[i].mesh < 0) continue;
    const utils::Entity entity = figure.entities[next++];
    const bool skinned = file.parts[i].skinned;
    transforms.setTransform(transforms.getInstance(entity), skinned ? world : world * matrix(places[i]));
    if (!skinned) continue;
    std::vector<math::mat4f> bones;
    for (size_t bone = 0; bone < file.bones.size(); ++bone)
      bones.push_back(matrix(file.skinning(places, bone)));
    renderables.setBones(renderables.getInstance(entity), bones.data(), bones.size());
  }
}

float ModelRenderer::depthOfNearestShadow() const {
  float nearest = std::numeric_limits<float>::max();
  for (auto& [model, figure] : m_figures) {
    if (figure.shadow)
      nearest =
          std::min(nearest, nearestCamera(uint8_t(figure.seenBy), figure.middle).toViewport(figure.middle).z);
  }
  return nearest;
}

void ModelRenderer::preloadNewModels() {
  for (const Model* model : Model::all()) {
    if (!m_figures.contains(model)) preloadModel(model->file);
  }
}

void ModelRenderer::updateModels(const SeenBy& seenBy, bool shadows, Vector3 sunWay) {
  auto& renderables = m_drawing.engine.getRenderableManager();
  const bool newMaterials = std::exchange(m_materials, m_paints.version()) != m_paints.version();
  for (Model* model : Model::all()) {
    Figure& figure = m_figures[model];
    if (newMaterials || figure.model.get() != model || figure.file != model->file) tearDown(figure);
    figure.shown = true;
  }
  for (auto entry = m_figures.begin(); entry != m_figures.end();) {
    const bool shown = std::exchange(entry->second.shown, false);
    if (!shown) tearDown(entry->second);
    entry = shown ? std::next(entry) : m_figures.erase(entry);
  }
  for (Model* model : Model::all()) {
    Figure& figure = m_figures[model];
    if (!figure.model) build(figure, *model);
    if (!figure.meshes) continue;
    updateMaterial(figure, *model);
    updateBounds(figure, *model);
    const uint8_t bits = seenBy[size_t(model->object().layer)];
    const bool shadow = shadows && model->shadow && isInView(bits, [&](const ::Camera& camera) {
                          return camera.seesShadow(figure.middle, figure.reach, sunWay);
                        });
    updatePose(figure, *model, bits, shadow);
    if (bits != figure.seenBy || shadow != figure.shadow) {
      for (utils::Entity entity : figure.entities) {
        renderables.setLayerMask(renderables.getInstance(entity), 0xff, bits);
        renderables.setCastShadows(renderables.getInstance(entity), shadow);
      }
      figure.seenBy = bits;
      figure.shadow = shadow;
    }
  }
}
