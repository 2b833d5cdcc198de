#include "engine/scene/ref.h"

#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/system/type_name.h"

namespace {
struct Slots {
  std::vector<uint32_t> generation{0};
  std::vector<uint32_t> free;
};

Slots& slots() {
  static auto* slots = new Slots;  // never freed: static objects may use it while the program ends
  return *slots;
}
}  // namespace

constinit uint32_t* Referable::s_generations = nullptr;

Referable::Referable() {
  auto& [generation, free] = slots();
  if (free.empty()) {
    m_slot = static_cast<uint32_t>(generation.size());
    generation.push_back(0);
    s_generations = generation.data();
  } else {
    m_slot = free.back();
    free.pop_back();
  }
}

Referable::~Referable() { emptyRefsForGood(); }

void Referable::emptyRefsForGood() {
  if (!m_slot) return;
  emptyRefs();
  slots().free.push_back(std::exchange(m_slot, 0));
}

void Referable::emptyRefs() { ++slots().generation[m_slot]; }

void failDestroyed(const std::type_info& type) {
  throw std::runtime_error("use of a " + typeName(type) + " that no longer exists");
}
