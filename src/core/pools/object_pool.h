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

// Makes the objects of a pool, and readies them for the next user.
template <class T>
class IInstanceProvider {
 public:
  virtual ~IInstanceProvider() = default;
  virtual T& instantiate() = 0;  // as it lies in the pool
  virtual void onReturn(T&) {}
  virtual void onDestroy(T&) = 0;
};

// For what is no part of the scene: it keeps the records that make() gives.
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
  virtual void forceReturnAll() = 0;  // also what nobody gave back
  virtual int taken() const = 0;
};

// How many objects a pool makes when none is free: as many as it has, one, or as many as at the beginning.
ENUM(ObjectPoolExpansionMethod, DOUBLE, SINGLE, FIXED)

// Objects that are used again, the last returned first. It never refuses. What others have destroyed it
// forgets.
template <class T>
class ObjectPool : public IGenericObjectPool {
 public:
  bool keeps = true;  // no: what comes back is destroyed. For large things where memory is short

  ObjectPool(std::unique_ptr<IInstanceProvider<T>> provider, int initialCapacity,
             ObjectPoolExpansionMethod expansion)
      : m_provider(std::move(provider)), m_initialCapacity(initialCapacity), m_expansion(expansion) {}
  ~ObjectPool() override { destroy(); }

  T& getObject() {
    if (m_free.empty() || !m_free.back()->object) removeDestroyed();
    if (m_free.empty()) grow(std::max(growth(), 1));
    Entry& entry = *m_free.back();
    m_free.pop_back();
    entry.free = false;
    return *entry.object;
  }

  // Giving back twice changes nothing the second time. A record is then gone for all who still hold a Ref.
  void returnObject(T& object) {
    const auto found = m_entries.find(&object);
    if (found == m_entries.end() || found->second->object.get() != &object) {
      return logError("a " + typeName<T>() + " comes back to a pool that it is not from");
    }
    Entry& entry = *found->second;
    if (std::exchange(entry.free, true)) return;  // at once: being switched off, it may return itself again
    m_provider->onReturn(object);
    if constexpr (!std::is_base_of_v<Component, T> && !std::is_same_v<SceneObject, T>) {
      object.forget();
      entry.object = object;
    }
    m_free.push_back(&entry);
    if (!keeps) destroy(entry);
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
  void destroy() {  // also what is out
    while (!m_all.empty()) destroy(*m_all.back());
  }

  int size() const { return static_cast<int>(m_all.size()); }
  int taken() const override {
    return static_cast<int>(std::ranges::count_if(m_all, [](auto& e) { return !e->free && e->object; }));
  }

 private:
  struct Entry {
    Ref<T> object;
    T* key;
    bool free = true;
  };

  int growth() const {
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
  std::vector<std::unique_ptr<Entry>> m_all;  // in the order made
  std::vector<Entry*> m_free;
  std::unordered_map<const T*, Entry*> m_entries;
};
