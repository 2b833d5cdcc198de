#include "engine/picture/model_materials.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filament/MaterialInstance.h>
#include <filament/TextureSampler.h>
#include <numbers>
#include <random>

#include "engine/picture/convert.h"
#include "engine/picture/quality.h"

using filament::math::float3;
using filament::math::float4;

namespace {
const uint8_t toyPackage[] = {
#include "materials/toy.inc"
};
const uint8_t clearPackage[] = {
#include "materials/clear_toy.inc"
};

// Makes the noise for the grain of all surfaces: a sum of waves. It can be repeated in all directions.
filament::Texture* makeNoise(Drawing& drawing) {
  constexpr int size = 64, waves = 64;
  std::vector<float> sum(size * size * size);
  std::mt19937 random(1);
  for (int wave = 0; wave < waves; ++wave) {
    const int fineness = wave % 4, most = 3 << fineness;
    const auto crests = [&] { return int(random() % unsigned(2 * most + 1)) - most; };
    const int x = crests(), y = crests(), z = crests();
    const float phase = float(random() % 64), strength = std::pow(0.6f, float(fineness));
    std::array<float, size> heights;
    for (int i = 0; i < size; ++i)
      heights[size_t(i)] = strength * std::sin(float(i) * 2 * std::numbers::pi_v<float> / size + phase);
    for (int i = 0; i < int(sum.size()); ++i)
      sum[size_t(i)] += heights[unsigned(i % size * x + i / size % size * y + i / size / size * z) % size];
  }
  auto* noise = new std::vector<uint8_t>;
  for (float height : sum) noise->push_back(uint8_t(std::clamp(128 + height * 9, 0.f, 255.f)));
  using filament::Texture;
  Texture* texture = Texture::Builder()
                         .width(size)
                         .height(size)
                         .depth(size)
                         .levels(0xff)
                         .format(Texture::InternalFormat::R8)
                         .sampler(Texture::Sampler::SAMPLER_3D)
                         .build(drawing.engine);
  texture->setImage(
      drawing.engine, 0, 0, 0, 0, size, size, size,
      {noise->data(), noise->size(), Texture::Format::R, Texture::Type::UBYTE,
       [](void*, size_t, void* all) { delete static_cast<std::vector<uint8_t>*>(all); }, noise});
  texture->generateMipmaps(drawing.engine);
  return texture;
}
}  // namespace

ModelMaterials::ModelMaterials(Drawing& drawing)
    : m_drawing(drawing),
      m_toy(drawing.makeMaterial(toyPackage)),
      m_clear(drawing.makeMaterial(clearPackage)),
      m_noise(makeNoise(drawing)) {}

ModelMaterials::~ModelMaterials() {
  for (Paint* paint : m_all) m_drawing.engine.destroy(paint);
  m_drawing.engine.destroy(m_toy);
  m_drawing.engine.destroy(m_clear);
  m_drawing.engine.destroy(m_noise);
}

ModelMaterials::Paint* ModelMaterials::make(const MaterialRef& material) {
  const bool clear = material && material->shader == Shader::SeeThrough;
  Paint* paint = m_all.emplace_back((clear ? m_clear : m_toy)->createInstance());
  using Sampler = filament::TextureSampler;
  paint->setParameter("noise", m_noise,
                      Sampler(Sampler::MinFilter::LINEAR_MIPMAP_LINEAR, Sampler::MagFilter::LINEAR,
                              Sampler::WrapMode::REPEAT));
  setLight(*paint);
  show(*paint, material, {});
  return paint;
}

ModelMaterials::Paint* ModelMaterials::shared(const MaterialRef& material) {
  Paint*& paint = m_shared[material];
  if (!paint) paint = make(material);
  return paint;
}

ModelMaterials::Paint* ModelMaterials::makeUnsharedMaterial(const MaterialRef& material) {
  return make(material);
}

void ModelMaterials::destroyAtNextRefresh(Paint* paint) { m_givenBack.push_back(paint); }

void ModelMaterials::setLight(Paint& paint) const {
  paint.setParameter("windowA", to3(m_mood.windowA));
  paint.setParameter("windowB", to3(m_mood.windowB));
  paint.setParameter("lamp", to3(m_mood.lamp));
  paint.setParameter("rim", to3(m_mood.rim));
  // `secondStrength` is in thousands of lux. In toy.glsl, 1 stands for about 100 thousand lux.
  paint.setParameter("secondLight", to3(m_mood.second) * (m_mood.secondStrength / 100));
  paint.setParameter("secondWay", to3(-normalised(m_mood.secondWay)));
}

void ModelMaterials::show(Paint& paint, const MaterialRef& material, const Looks& looks) {
  static const Material plain;
  const Material& m = material ? *material : plain;
  float4 tint = toLinearLight(m.tint);
  float3 emission = toLinearLight(m.emission).rgb * m.emission.a * std::exp2(m.emissionStops);
  if (m.shader == Shader::Cloud) {
    tint.rgb = tint.rgb * to3(m_mood.cloudLight);
    emission += to3(m_mood.cloudShade) * 0.25f;
  }
  if (m.shader != Shader::SeeThrough) tint.a = 1;
  paint.setParameter("tint", tint);
  paint.setParameter("emission", emission + toLinearLight(looks.emission).rgb * looks.emission.a);
  paint.setParameter("fresnel", toLinearLight(looks.fresnelTint).rgb * looks.fresnelTint.a);
  paint.setParameter("flash", looks.flash);
  paint.setParameter("cracks", looks.displayCracks);
  paint.setParameter("grain", quality().grain);
}

void ModelMaterials::refresh(const Mood& mood) {
  for (Paint* paint : std::exchange(m_givenBack, {})) {
    std::erase(m_all, paint);
    m_drawing.engine.destroy(paint);
  }
  if (!(mood == m_mood)) {
    m_mood = mood;
    for (Paint* paint : m_all) setLight(*paint);
  }
  std::erase_if(m_shared, [this](auto& entry) {
    auto& [material, paint] = entry;
    if (material && material.use_count() == 1) {  // no model uses the material any more
      destroyAtNextRefresh(paint);
      return true;
    }
    show(*paint, material, {});
    return false;
  });
}
