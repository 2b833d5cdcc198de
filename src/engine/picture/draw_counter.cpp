#include "engine/picture/draw_counter.h"

#include <atomic>
#include <dlfcn.h>

namespace {
using Draw = void (*)(unsigned mode, unsigned start, unsigned end, int count, unsigned type, const void*);

std::atomic<int> calls = 0;
std::atomic<long> triangles = 0;
Draw original = nullptr;

// Called on the library's own thread.
void countAndDraw(unsigned mode, unsigned start, unsigned end, int count, unsigned type,
                  const void* indices) {
  ++calls;
  triangles += count / 3;
  original(mode, start, end, count, type, indices);
}

// The library calls OpenGL through pointers that everybody may look up.
bool listen() {
  auto* pointer = static_cast<Draw*>(dlsym(RTLD_DEFAULT, "epoxy_glDrawRangeElements"));
  if (!pointer) return false;
  original = *pointer;
  *pointer = countAndDraw;
  return true;
}
}  // namespace

DrawnSoFar drawnSoFar() {
  [[maybe_unused]] static const bool listens = listen();
  return {calls, triangles};
}
