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
  static auto* slots = new Slots;  // outlives every static object
  return *slots;
}
}  // namespace

Referable::Referable() {
  auto& [generation, free] = slots();
  if (free.empty()) {
    m_slot = static_cast<uint32_t>(generation.size());
    generation.push_back(0);
  } else {
    m_slot = free.back();
    free.pop_back();
  }
}

Referable::~Referable() { retire(); }

void Referable::retire() {
  if (!m_slot) return;
  forget();
  slots().free.push_back(std::exchange(m_slot, 0));
}

void Referable::forget() { ++slots().generation[m_slot]; }
bool Referable::current(uint32_t slot, uint32_t generation) { return slots().generation[slot] == generation; }
uint32_t Referable::generationOf(uint32_t slot) { return slots().generation[slot]; }

void failGone(const std::type_info& type) {
  throw std::runtime_error("use of a " + typeName(type) + " that no longer exists");
}
