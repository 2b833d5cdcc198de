#pragma once
#include <vector>

#include "engine/scene/component.h"

// Base of components that other code has to list, such as everything that the renderer draws:
//   class Trail : public Listed<Trail> { … };
//   for (Trail* trail : Trail::all()) draw(*trail);
template <class T>
class Listed : public Component {
 public:
  // Returns the enabled components of type T. New ones are added at the end.
  static const std::vector<T*>& all() { return list(); }
  void enabled() override { list().push_back(static_cast<T*>(this)); }
  void disabled() override { std::erase(list(), static_cast<T*>(this)); }

 protected:
  static std::vector<T*>& list() {
    static std::vector<T*> all;
    return all;
  }
};
