#include "core/pools/game_object_provider.h"

#include "engine/content/resources.h"
#include "engine/system/log.h"

GameObjectProvider::GameObjectProvider(std::string resource, SceneObject& poolParent,
                                       std::optional<Layer> layer)
    : m_resources(resource.ends_with('/') ? resources().all(resource.substr(0, resource.size() - 1))
                                          : std::vector{resource}),
      m_poolParent(poolParent),
      m_layer(layer) {
  if (m_resources.empty()) m_resources.push_back(resource);
}

SceneObject& GameObjectProvider::instantiate() {
  const std::string& resource = m_resources[m_createdCount++ % m_resources.size()];
  SceneObject* object = resources().instantiate(resource, *m_poolParent);
  if (!object) {  // the template is missing: go on with an empty object
    logError("Cannot load resource at path: '" + resource + "'.");
    object = &m_poolParent->addChild(resource);
  }
  if (m_layer) object->layer = *m_layer;
  m_places[object] = object->local();
  // Do not deactivate the object earlier: components run created() only in an active object.
  object->setActive(false);
  return *object;
}

void GameObjectProvider::onReturn(SceneObject& object) {
  object.setActive(false);
  object.setParent(*m_poolParent, SceneObject::Keep::Local);
  object.setLocal(m_places[&object]);
  object.tag = Tags::UNTAGGED;
}

void GameObjectProvider::onDestroy(SceneObject& object) {
  m_places.erase(&object);
  object.destroy();
}
