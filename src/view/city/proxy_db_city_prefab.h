#pragma once
#include "core/pools/object_pool.h"
#include "engine/motion/model.h"
#include "engine/system/random.h"
#include "view/city/city_culling.h"

namespace PlayerView {
class District;

// Pool of models for the visible parts of the city. Code that takes a model must set the model's `file`.
using ModelPool = ObjectPool<Model>;
std::unique_ptr<ModelPool> makeModelPool(SceneObject& parent);

// Base class of things in the city, such as houses, that have a model only while they are visible.
class ProxyDbCityPrefab : public ICullable {
 public:
  Event<Ref<SceneObject>> OnProxySpawned;

  void OnReveal() override;
  void OnCull() override;
  // Replaces the model after `Id` has changed. Only tests use it.
  void RefreshProxy();
  bool IsCulled() const { return !m_instance; }
  const Ref<Model>& instance() const { return m_instance; }

 protected:
  friend class District;
  virtual void findTableRow() = 0;
  virtual const std::string& file() const = 0;  // file of the model; empty: there is no model
  virtual void InitInstance() {}
  virtual void PrepareForReuse() {}  // called just before the model returns to the pool
  // Chooses `id` at random from its present value and the alternatives. All of them are equally likely.
  template <class Id>
  static void chooseRandomVariant(Id& id, const std::vector<Id>& alternatives) {
    const int other = alternatives.empty() ? -1 : cosmeticRandom().whole(-1, int(alternatives.size()));
    if (other >= 0) id = alternatives[size_t(other)];
  }

  Ref<District> m_district;

 private:
  void destroyed() override { OnCull(); }
  Ref<Model> m_instance;
};
}  // namespace PlayerView
