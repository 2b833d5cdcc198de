#pragma once
#include <functional>
#include <map>

#include "core/pools/object_pool.h"

// One ObjectPool for each kind of object, created when the kind is first used.
//   TypedObjectPool<SceneObject, std::string> buildings{[](auto& id) { return providerOf(id); }};
template <class T, class Kind>
class TypedObjectPool : public IGenericObjectPool {
 public:
  using MakeProvider = std::function<std::unique_ptr<IInstanceProvider<T>>(const Kind&)>;

  // How many objects the pool of each kind creates at first. Kinds that are not listed use `initialCapacity`.
  std::map<Kind, int> InitialCapacityPerType;
  bool keepsReturned = true;  // false: returned objects are destroyed; set this before the first getObject()

  explicit TypedObjectPool(MakeProvider makeProvider, int initialCapacity = 0,
                           ObjectPoolExpansionMethod expansion = ObjectPoolExpansionMethod::SINGLE)
      : m_makeProvider(std::move(makeProvider)), m_initialCapacity(initialCapacity), m_expansion(expansion) {}

  ObjectPool<T>& of(const Kind& kind) {
    auto& pool = m_pools[kind];
    if (!pool) {
      const auto own = InitialCapacityPerType.find(kind);
      const int capacity = own == InitialCapacityPerType.end() ? m_initialCapacity : own->second;
      pool = std::make_unique<ObjectPool<T>>(m_makeProvider(kind), capacity, m_expansion);
      pool->keepsReturned = keepsReturned;
    }
    return *pool;
  }
  // Creates the first objects of all kinds in InitialCapacityPerType. Only tests use it.
  void preWarm() {
    for (auto& [kind, capacity] : InitialCapacityPerType) of(kind).prewarm();
  }
  T& getObject(const Kind& kind) { return of(kind).getObject(); }
  void returnObject(T& object, const Kind& kind) { of(kind).returnObject(object); }
  void destroy(const Kind& kind) { m_pools.erase(kind); }
  void destroy() { m_pools.clear(); }
  // Destroys the pools of all kinds that InitialCapacityPerType does not list.
  void destroyPoolsOfUnlistedKinds() {
    std::erase_if(m_pools, [this](auto& entry) { return !InitialCapacityPerType.contains(entry.first); });
  }

  void forceReturnAll() override {
    for (auto& [kind, pool] : m_pools) pool->forceReturnAll();
  }
  int takenCount() const override {
    int sum = 0;
    for (auto& [kind, pool] : m_pools) sum += pool->takenCount();
    return sum;
  }

 private:
  MakeProvider m_makeProvider;
  int m_initialCapacity;
  ObjectPoolExpansionMethod m_expansion;
  std::map<Kind, std::unique_ptr<ObjectPool<T>>> m_pools;
};
