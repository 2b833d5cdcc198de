#pragma once
#include <algorithm>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/system/log.h"
#include "engine/system/type_name.h"

// Creates and destroys the objects of a pool, and resets those that are returned.
template <class T>
class IInstanceProvider {
 public:
  virtual ~IInstanceProvider() = default;
  virtual T& instantiate() = 0;  // creates a free object; its state must be the same as after onReturn()
  virtual void onReturn(T&) {}
  virtual void onDestroy(T&) = 0;
};

// Creates and owns pooled objects that are no part of the scene. Derived classes can override make().
template <class T>
class RecordProvider : public IInstanceProvider<T> {
 public:
  T& instantiate() final { return *m_records.emplace_back(make()); }
  void onDestroy(T& record) final {
    std::erase_if(m_records, [&](auto& mine) { return mine.get() == &record; });
  }

 protected:
  virtual std::unique_ptr<T> make() { return std::make_unique<T>(); }

 private:
  std::vector<std::unique_ptr<T>> m_records;
};

class IGenericObjectPool {
 public:
  virtual ~IGenericObjectPool() = default;
  virtual void forceReturnAll() = 0;  // takes back all objects, also those that are still in use
  virtual int takenCount() const = 0;
};

// How many objects a pool adds when all of its objects are in use.
ENUM(ObjectPoolExpansionMethod,
     DOUBLE,  // doubles the number of objects when all are in use
     SINGLE,  // adds one object when all are in use
     FIXED)   // adds a fixed number of objects, `initialCapacity`, when all are in use

// Lends objects, and creates new ones if none is free. Returned objects are used again if `keepsReturned` is
// true.
template <class T>
class ObjectPool : public IGenericObjectPool {
 public:
  bool keepsReturned = true;  // false: destroys returned objects, to save memory if they are large

  ObjectPool(std::unique_ptr<IInstanceProvider<T>> provider, int initialCapacity,
             ObjectPoolExpansionMethod expansion)
      : m_provider(std::move(provider)), m_initialCapacity(initialCapacity), m_expansion(expansion) {}
  ~ObjectPool() override { destroy(); }

  T& getObject() {
    if (m_free.empty() || !m_free.back()->object) removeDestroyed();
    if (m_free.empty()) grow(std::max(countToGrowBy(), 1));
    Entry& entry = *m_free.back();
    m_free.pop_back();
    entry.free = false;
    return *entry.object;
  }

  // Takes an object back. Clear your Refs to it: the next user may get the same object.
  void returnObject(T& object) {
    const auto found = m_entries.find(&object);
    if (found == m_entries.end() || found->second->object.get() != &object) {
      return logError("Trying to return object to pool without existing in m_all container: " +
                      typeName<ObjectPool>() + " - " + typeName(typeid(*m_provider)));
    }
    Entry& entry = *found->second;
    // Mark the object as free before onReturn(), which can call returnObject() for it a second time.
    if (std::exchange(entry.free, true)) return;
    m_provider->onReturn(object);
    if constexpr (!std::is_base_of_v<Component, T> && !std::is_same_v<SceneObject, T>) {
      object.emptyRefs();
      entry.object = object;
    }
    m_free.push_back(&entry);
    if (!keepsReturned) destroy(entry);
  }

  void prewarm() { grow(m_initialCapacity - size()); }
  void forceReturnAll() override {
    removeDestroyed();
    std::vector<Ref<T>> out;
    for (auto& entry : m_all) {
      if (!entry->free) out.push_back(entry->object);
    }
    for (auto& object : out) {
      if (object) returnObject(*object);
    }
  }
  void destroy() {  // destroys all objects, also those that are still in use
    while (!m_all.empty()) destroy(*m_all.back());
  }

  int size() const { return static_cast<int>(m_all.size()); }
  int takenCount() const override {
    return static_cast<int>(std::ranges::count_if(m_all, [](auto& e) { return !e->free && e->object; }));
  }

 private:
  struct Entry {
    Ref<T> object;
    T* key;
    bool free = true;
  };

  int countToGrowBy() const {
    if (m_all.empty() || m_expansion == ObjectPoolExpansionMethod::FIXED) return m_initialCapacity;
    return m_expansion == ObjectPoolExpansionMethod::DOUBLE ? size() : 1;
  }
  void grow(int count) {
    for (; count > 0; --count) {
      T& object = m_provider->instantiate();
      m_all.push_back(std::make_unique<Entry>(Entry{object, &object}));
      m_entries[&object] = m_all.back().get();
      m_free.push_back(m_all.back().get());
    }
  }
  void removeDestroyed() {
    const auto dead = [](auto& entry) { return !entry->object; };
    std::erase_if(m_free, dead);
    std::erase_if(m_entries, [](auto& known) { return !known.second->object; });
    std::erase_if(m_all, dead);
  }
  void destroy(Entry& entry) {
    if (entry.object) m_provider->onDestroy(*entry.object);
    std::erase(m_free, &entry);
    if (const auto known = m_entries.find(entry.key); known != m_entries.end() && known->second == &entry) {
      m_entries.erase(known);
    }
    std::erase_if(m_all, [&](auto& mine) { return mine.get() == &entry; });
  }

  std::unique_ptr<IInstanceProvider<T>> m_provider;
  int m_initialCapacity;
  ObjectPoolExpansionMethod m_expansion;
  std::vector<std::unique_ptr<Entry>> m_all;  // all objects of the pool, in the order of creation
  std::vector<Entry*> m_free;
  std::unordered_map<const T*, Entry*> m_entries;
};
