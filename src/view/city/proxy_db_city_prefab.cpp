#include "view/city/proxy_db_city_prefab.h"

#include "engine/picture/quality.h"
#include "view/city/district.h"

namespace PlayerView {
namespace {
struct ModelProvider : IInstanceProvider<Model> {
  Ref<SceneObject> parent;

  Model& instantiate() override { return parent->addChild("model", false).add<Model>(); }
  void onReturn(Model& model) override {
    model.object().setActive(false);
    model.object().setParent(*parent, SceneObject::Keep::Local);
    model.object().setLocal({});
    model.looks = {};
  }
  void onDestroy(Model& model) override { model.object().destroy(); }
};
}  // namespace

std::unique_ptr<ModelPool> makeModelPool(SceneObject& parent) {
  auto provider = std::make_unique<ModelProvider>();
  provider->parent = parent;
  return std::make_unique<ModelPool>(std::move(provider), 16, ObjectPoolExpansionMethod::DOUBLE);
}

void ProxyDbCityPrefab::OnReveal() {
  if (m_instance || !m_district || file().empty()) return;
  m_instance = m_district->models().getObject();
  m_instance->file = file();
  // Prop::updateDetail() adds the shadows of props near the fight. Houses never cast a shadow: those behind
  // the camera would cover half of the road, and the defenders on it.
  m_instance->shadow = false;
  m_instance->object().setParent(object(), SceneObject::Keep::Local);
  m_instance->object().setActive(true);
  InitInstance();
  OnProxySpawned(m_instance->object());
}

void ProxyDbCityPrefab::RefreshProxy() {
  OnCull();
  findTableRow();
  OnReveal();
}

void ProxyDbCityPrefab::OnCull() {
  if (!m_instance) return;
  PrepareForReuse();
  if (m_district) m_district->models().returnObject(*m_instance);
  m_instance = {};
}
}  // namespace PlayerView
