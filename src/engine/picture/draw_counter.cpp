#include "engine/picture/draw_counter.h"

#include <GL/glcorearb.h>
#include <algorithm>
#include <atomic>
#include <dlfcn.h>

namespace {
using Draw = void (*)(unsigned mode, unsigned start, unsigned end, int count, unsigned type, const void*);

std::atomic<int> calls = 0;
std::atomic<long> triangles = 0, textures = 0;
std::atomic<bool> needsTextureBytes = true;
Draw original = nullptr;

// Returns a pointer to the variable `name`, which holds the address of an OpenGL function; null if there is
// no such variable.
template <class Variable>
Variable* findGlFunctionVariable(const char* name) {
  return static_cast<Variable*>(dlsym(RTLD_DEFAULT, name));
}

// Estimates how many bytes the textures take. Returns 0 if OpenGL cannot tell.
long textureBytes() {
  static const auto isTexture = findGlFunctionVariable<PFNGLISTEXTUREPROC>("epoxy_glIsTexture");
  static const auto ask =
      findGlFunctionVariable<PFNGLGETTEXTURELEVELPARAMETERIVPROC>("epoxy_glGetTextureLevelParameteriv");
  if (!isTexture || !ask) return 0;
  // OpenGL has no list of textures, but it numbers them from 1: try all numbers below this one.
  constexpr GLuint names = 2000;
  constexpr GLint levels = 14;
  long bits = 0;
  for (GLuint name = 1; name < names; ++name) {
    for (GLint level = 0; level < levels && (*isTexture)(name); ++level) {
      const auto get = [&](GLenum what) {
        GLint value = 0;
        (*ask)(name, level, what, &value);
        return long(value);
      };
      const long pixels = get(GL_TEXTURE_WIDTH) * get(GL_TEXTURE_HEIGHT) * get(GL_TEXTURE_DEPTH);
      if (pixels == 0) break;
      long depth = 0;
      for (const GLenum part : {GL_TEXTURE_RED_SIZE, GL_TEXTURE_GREEN_SIZE, GL_TEXTURE_BLUE_SIZE,
                                GL_TEXTURE_ALPHA_SIZE, GL_TEXTURE_DEPTH_SIZE, GL_TEXTURE_STENCIL_SIZE})
        depth += get(part);
      bits += pixels * depth * std::max(1L, get(GL_TEXTURE_SAMPLES));
    }
  }
  return bits / 8;
}

// Counts a draw call, then carries it out. Filament calls this in place of glDrawRangeElements(), on its own
// thread.
void countAndDraw(unsigned mode, unsigned start, unsigned end, int count, unsigned type,
                  const void* indices) {
  ++calls;
  triangles += count / 3;
  if (needsTextureBytes.exchange(false)) textures = textureBytes();
  original(mode, start, end, count, type, indices);
}

// Makes all draw calls go through countAndDraw(). Call this only after something has been drawn.
bool hookDrawCalls() {
  auto* pointer = findGlFunctionVariable<Draw>("epoxy_glDrawRangeElements");
  if (!pointer) return false;
  // Read `*pointer` only after the first draw call. Until then it holds a placeholder, which would call
  // countAndDraw() again without end.
  original = *pointer;
  *pointer = countAndDraw;
  return true;
}
}  // namespace

DrawStatistics drawnSinceFirstCall() {
  [[maybe_unused]] static const bool listens = hookDrawCalls();
  needsTextureBytes = true;
  return {calls, triangles, textures};
}
