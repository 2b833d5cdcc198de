#pragma once
#include "core/pools/object_pool.h"
#include "engine/motion/model.h"
#include "engine/system/random.h"
#include "view/city/city_culling.h"

namespace PlayerView {
class District;

// The models that come and go with the city. Whoever takes one says what it shows.
using ModelPool = ObjectPool<Model>;
std::unique_ptr<ModelPool> makeModelPool(SceneObject& parent);

// A place in the city for something that a table names. Its model is there only while it is near.
class CityProxy : public Cullable {
 public:
  Event<Ref<SceneObject>> OnProxySpawned;

  void OnReveal() override;
  void OnCull() override;
  void RefreshProxy();  // its Id names another row now
  bool IsCulled() const { return !m_instance; }
  const Ref<Model>& instance() const { return m_instance; }

 protected:
  friend class District;
  virtual void findRow() = 0;
  virtual const std::string& file() const = 0;  // empty: nothing comes
  virtual void spawned() {}
  virtual void leaves() {}  // the model is still there
  // Which row it is, each as likely as the others.
  template <class Id>
  static void chooseAmong(Id& id, const std::vector<Id>& alternatives) {
    const int other = alternatives.empty() ? -1 : cosmeticRandom().whole(-1, int(alternatives.size()));
    if (other >= 0) id = alternatives[size_t(other)];
  }

  Ref<District> m_district;

 private:
  void destroyed() override { OnCull(); }
  Ref<Model> m_instance;
};
}  // namespace PlayerView
