#include "engine/content/scenes.h"

#include <stdexcept>

#include "engine/content/resources.h"

namespace {
std::string requireScenePath(const std::string& name) {
  if (!resources().has("Scenes/" + name)) throw std::runtime_error("there is no scene '" + name + "'");
  return "Scenes/" + name;
}
}  // namespace

Scenes& scenesIn(Scene& scene) {
  if (const auto scenes = scene.root().findHere<Scenes>()) return *scenes;
  return scene.root().add<Scenes>();
}

Routine<> Scenes::load(std::string name) {
  const Ref<SceneObject> loaded = resources().instantiate(requireScenePath(name), scene().root());
  std::erase_if(m_loaded, [](auto& old) { return !old; });
  m_loaded.push_back(loaded);
  co_await nextFrame();
}

Routine<> Scenes::loadAsOnlyScene(std::string name) {
  // Call this first: it throws if the scene does not exist, and then the loaded scenes must stay.
  requireScenePath(name);
  for (auto& old : std::exchange(m_loaded, {})) {
    if (old) old->destroyNow();
  }
  co_await load(std::move(name));
}

Routine<> Scenes::unload(std::string name) {
  if (auto* old = findLoaded(name)) old->destroyNow();
  co_await nextFrame();
}

SceneObject* Scenes::findLoaded(std::string_view name) const {
  for (auto& loaded : m_loaded) {
    if (loaded && loaded->name == name) return loaded.get();
  }
  return nullptr;
}

SceneObject& Scenes::active() const {
  if (m_active) return *m_active;
  for (auto& loaded : m_loaded) {
    if (loaded) return *loaded;
  }
  return scene().root();
}

void Scenes::setActive(std::string_view name) {
  m_active = findLoaded(name);
  if (!m_active) throw std::runtime_error("the scene '" + std::string(name) + "' is not loaded");
}
