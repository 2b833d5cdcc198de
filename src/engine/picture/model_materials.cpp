#include "engine/picture/model_materials.h"

#include <cmath>
#include <filament/MaterialInstance.h>

#include "engine/picture/convert.h"
#include "engine/picture/noise.h"

using filament::math::float3;
using filament::math::float4;

namespace {
const uint8_t toyPackage[] = {
#include "materials/toy.inc"
};
const uint8_t plainPackage[] = {
#include "materials/plain_toy.inc"
};
const uint8_t clearPackage[] = {
#include "materials/clear_toy.inc"
};

// Returns which shares of a colour's red, blue and green make up its new red after the material's hue,
// saturation and brightness have changed it. Its new green consists of the same shares of green, red and
// blue, and so on.
float3 sharesOfRepainted(const Material& m) {
  const auto share = [&](float more) {
    return m.brightness * (1 + 2 * m.saturation * std::cos((m.hue + more) * degreesToRadians)) / 3;
  };
  return {share(0), share(-120), share(120)};
}
}  // namespace

ModelMaterials::ModelMaterials(Drawing& drawing)
    : m_drawing(drawing),
      m_plain(drawing.makeMaterial(plainPackage)),
      m_clear(drawing.makeMaterial(clearPackage)) {}

ModelMaterials::~ModelMaterials() {
  for (Paint* paint : m_all) m_drawing.engine.destroy(paint);
  m_drawing.engine.destroy(m_plain);
  m_drawing.engine.destroy(m_clear);
  if (!m_grained) return;
  m_drawing.engine.destroy(m_grained);
  m_drawing.engine.destroy(m_noise);
}

ModelMaterials::Paint* ModelMaterials::make(const MaterialRef& material, bool grain) {
  const bool clear = material && material->shader == Shader::SeeThrough;
  Paint* paint;
  if (clear || !grain) {
    paint = (clear ? m_clear : m_plain)->createInstance();
  } else {
    if (!m_grained) {
      m_grained = m_drawing.makeMaterial(toyPackage);
      m_noise = makeNoise(m_drawing.engine);
    }
    paint = m_grained->createInstance();
    paint->setParameter("noise", m_noise, noiseSampler());
  }
  m_all.push_back(paint);
  setLight(*paint);
  setShine(*paint);
  show(*paint, material, {});
  return paint;
}

ModelMaterials::Paint* ModelMaterials::shared(const MaterialRef& material) {
  Paint*& paint = m_shared[material];
  if (!paint) paint = make(material, m_grain);
  return paint;
}

ModelMaterials::Paint* ModelMaterials::makeUnsharedMaterial(const MaterialRef& material) {
  return make(material, m_grain);
}

ModelMaterials::Paint* ModelMaterials::makeParticleMaterial() {
  Paint* paint = make(nullptr, false);
  m_particles = paint;
  setLight(*paint);
  return paint;
}

void ModelMaterials::destroyAtNextRefresh(Paint* paint) { m_givenBack.push_back(paint); }

void ModelMaterials::setLight(Paint& paint) const {
  paint.setParameter("windowA", to3(m_mood.windowA));
  paint.setParameter("windowB", to3(m_mood.windowB));
  paint.setParameter("lamp", to3(m_mood.lamp));
  paint.setParameter("rim", to3(m_mood.rim));
  paint.setParameter("city", &paint == m_particles ? float3{1, 1, 1} : to3(m_mood.city));
  // `secondStrength` is in thousands of lux. In toy.glsl, 1 stands for about 100 thousand lux.
  paint.setParameter("secondLight", to3(m_mood.second) * (m_mood.secondStrength / 100));
  paint.setParameter("secondWay", to3(-normalised(m_mood.secondWay)));
}

void ModelMaterials::setShine(Paint& paint) const {
  constexpr float strength = 1.2f;
  paint.setParameter("shinePlace", float4(to3(m_shine.place), m_shine.reach));
  paint.setParameter("shine", toLinearLight(m_shine.light).rgb * (strength * m_shine.light.a));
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
  tint.rgb *= 1 - looks.shade;
  if (m.shader != Shader::SeeThrough) tint.a = 1;
  paint.setParameter("hue", sharesOfRepainted(m));
  paint.setParameter("tint", tint);
  paint.setParameter("emission", emission + toLinearLight(looks.emission).rgb * looks.emission.a);
  paint.setParameter("fresnel", toLinearLight(looks.fresnelTint).rgb * looks.fresnelTint.a);
  paint.setParameter("flash", looks.flash);
  paint.setParameter("cracks", looks.displayCracks);
}

void ModelMaterials::refresh(const MoodDefinition& mood, const Shine& shine) {
  for (Paint* paint : std::exchange(m_givenBack, {})) {
    std::erase(m_all, paint);
    m_drawing.engine.destroy(paint);
  }
  if (std::exchange(m_grain, quality().grain) != quality().grain) {
    for (const auto& [material, paint] : std::exchange(m_shared, {})) destroyAtNextRefresh(paint);
    ++m_version;
  }
  if (!(mood == m_mood)) {
    m_mood = mood;
    for (Paint* paint : m_all) setLight(*paint);
  }
  if (!(shine == m_shine)) {
    m_shine = shine;
    for (Paint* paint : m_all) setShine(*paint);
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
