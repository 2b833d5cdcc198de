#include "engine/picture/camera_views.h"

#include <filament/Camera.h>
#include <filament/ColorGrading.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

#include "engine/picture/convert.h"

using namespace filament;

// Returns the camera that shows `place`. It is the nearest one, because 3D scenes behind menus lie far from
// the city and have their own cameras.
const ::Camera& nearestCamera(uint8_t seenBy, Vector3 place) {
  const auto& cameras = ::Camera::enabledInOrder();
  const ::Camera* nearest = nullptr;
  for (size_t i = 0; i < std::min(cameras.size(), CameraViews::most); ++i) {
    const auto away = [&](const ::Camera* camera) { return distance(camera->object().position(), place); };
    if (seenBy & 1u << i && (!nearest || away(cameras[i]) < away(nearest))) nearest = cameras[i];
  }
  return *nearest;
}

CameraViews::~CameraViews() {
  for (auto& eye : m_eyes) {
    m_drawing.engine.destroyCameraComponent(eye.entity);
    m_drawing.engine.destroy(eye.view);
  }
  if (m_grading) m_drawing.engine.destroy(m_grading);
}

SeenBy CameraViews::camerasByLayer() const {
  SeenBy seenBy{};
  const auto& cameras = ::Camera::enabledInOrder();
  for (size_t i = 0; i < std::min(cameras.size(), most); ++i) {
    if (cameras[i]->covered.on()) continue;
    for (size_t layer = 0; layer < seenBy.size(); ++layer) {
      if (cameras[i]->layers & 1u << layer) seenBy[layer] |= uint8_t(1u << i);
    }
  }
  return seenBy;
}

View& CameraViews::prepareView(size_t number, const ::Camera& camera, int width, int height, int samples,
                               float scale) {
  Engine& engine = m_drawing.engine;
  if (!m_grading) {
    m_grading = ColorGrading::Builder()
                    .quality(ColorGrading::QualityLevel::MEDIUM)
                    .toneMapping(ColorGrading::ToneMapping::ACES_LEGACY)
                    .contrast(1.1f)
                    .saturation(1.15f)
                    .vibrance(1.1f)
                    .build(engine);
  }
  while (m_eyes.size() <= number) {
    Eye& eye = m_eyes.emplace_back(Eye{engine.createView(), utils::EntityManager::get().create()});
    eye.view->setScene(&m_drawing.worldScene);
    eye.view->setCamera(engine.createCamera(eye.entity));
    eye.view->setVisibleLayers(0xff, uint8_t(1u << (m_eyes.size() - 1)));
    eye.view->setColorGrading(m_grading);
    // Store colours in 4 bytes per pixel instead of 6.
    eye.view->setRenderQuality({.hdrColorBuffer = View::QualityLevel::MEDIUM});
    // Leave bloom on: without it, a graphics driver that draws in software shows garbage.
    eye.view->setBloomOptions({.strength = 0.1f, .enabled = true});
    // Without a graphics card, dithering is slow. Only the sky needs it, and sky.mat has its own.
    eye.view->setDithering(View::Dithering::NONE);
  }
  View& view = *m_eyes[number].view;
  const auto edge = [](float share, int whole) { return int32_t(std::lround(share * float(whole))); };
  const Rect& part = camera.viewport;
  const int32_t left = edge(part.x, width), bottom = edge(part.y, height);
  view.setViewport({left, bottom, uint32_t(std::max(edge(part.x + part.width, width) - left, 1)),
                    uint32_t(std::max(edge(part.y + part.height, height) - bottom, 1))});

  const auto from = camera.object().position();
  auto& lens = view.getCamera();
  lens.lookAt(to3(from), to3(from + camera.object().forward()), to3(camera.up()));
  const double aspect = camera.aspect(), half = camera.orthographicSize;
  if (half > 0) {
    lens.setProjection(filament::Camera::Projection::ORTHO, -half * aspect, half * aspect, -half, half,
                       camera.near, camera.far);
  } else {
    lens.setProjection(camera.verticalFieldOfView(), aspect, camera.near, camera.far,
                       filament::Camera::Fov::VERTICAL);
  }
  view.setSampleCount(uint8_t(samples));
  view.setDynamicResolutionOptions({.minScale = math::float2(scale),
                                    .maxScale = math::float2(scale),
                                    .enabled = scale < 1,
                                    .homogeneousScaling = true});
  return view;
}
