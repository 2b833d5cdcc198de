#include "view/city/city_culling.h"

#include <algorithm>
#include <cmath>

namespace PlayerView {
void CityCullingManager::Init(Vector2 southWestCorner, Vector2 size, float squareLength, float cullDistance,
                              float overlapRadiusScale) {
  CleanUp();
  m_start = southWestCorner;
  m_gridSize = squareLength;
  m_columns = int(std::ceil(size.x / squareLength));
  m_rows = int(std::ceil(size.y / squareLength));
  const float half = squareLength / 2, radius = std::sqrt(2 * half * half) * overlapRadiusScale;
  for (int column = 0; column < m_columns; ++column) {
    for (int row = 0; row < m_rows; ++row) {
      const Vector3 middle{southWestCorner.x + half + float(column) * squareLength, half,
                           southWestCorner.y + half + float(row) * squareLength};
      m_watch.spheres.push_back({middle, radius});
    }
  }
  m_listeners.resize(m_watch.spheres.size());
  // `cullDistance` is measured to the centre of a square, `farthest` to the nearest point of the sphere
  // around the square.
  m_watch.farthest = cullDistance - radius;
  m_watch.changed = [this](size_t square, bool seen) { (seen ? m_comes : m_goes).push_back(square); };
}

void CityCullingManager::CleanUp() {
  m_watch = {};
  m_listeners.clear();
  m_goes.clear();
  m_comes.clear();
}

void CityCullingManager::AddCullableListener(ICullable& cullable, Vector3 position) {
  const auto place = [&](float at, float start, int count) {
    return std::clamp(int((at - start) / m_gridSize), 0, count - 1);
  };
  const int column = place(position.x, m_start.x, m_columns), row = place(position.z, m_start.y, m_rows);
  const auto square = size_t(column * m_rows + row);
  m_listeners.at(square).push_back(cullable);
  if (m_watch.sees(square)) cullable.OnReveal();
}

void CityCullingManager::removeListener(ICullable& cullable) {
  for (auto& listeners : m_listeners) std::erase(listeners, Ref(cullable));
}

void CityCullingManager::lateUpdate() {
  if (!camera || !camera->isEnabled()) return;
  m_watch.camera = camera;
  m_watch.reference = reference;
  m_watch.look();
  const auto tell = [&](std::vector<size_t>& squares, void (ICullable::*what)()) {
    for (const size_t square : std::exchange(squares, {})) {
      for (auto& cullable : std::vector(m_listeners[square])) {
        if (cullable) (*cullable.*what)();
      }
    }
  };
  // Hide objects first, so that others can use their pooled models.
  tell(m_goes, &ICullable::OnCull);
  tell(m_comes, &ICullable::OnReveal);
}
}  // namespace PlayerView
