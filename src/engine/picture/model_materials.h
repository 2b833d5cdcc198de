#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/material.h"
#include "engine/picture/drawing.h"
#include "engine/picture/light/mood_definition.h"
#include "engine/picture/quality.h"
#include "engine/picture/seen_particles.h"

// The Filament materials of all models. Models share them, except while a flash or another effect is shown.
class ModelMaterials {
 public:
  using Paint = filament::MaterialInstance;
  using MaterialRef = std::shared_ptr<const Material>;
  explicit ModelMaterials(Drawing&);
  ~ModelMaterials();

  // Returns the Filament material that all models with this Material share. For a flash on one model, use
  // makeUnsharedMaterial().
  Paint* shared(const MaterialRef&);
  // Makes a material for a single model. Call destroyAtNextRefresh() when it is no longer used.
  Paint* makeUnsharedMaterial(const MaterialRef&);
  // Makes the material of all particles. It never shows a grain, which would stand still while they move.
  // Unlike the city, they keep their own colours in each mood: coins must stay golden.
  Paint* makeParticleMaterial();
  void destroyAtNextRefresh(Paint*);
  void show(Paint&, const MaterialRef&, const Looks&);

  // Lights all materials by this mood and by the light of an effect. Destroys materials that no model uses
  // any more. Call it before each frame is drawn.
  void refresh(const MoodDefinition&, const Shine&);
  // Changes when all models need new materials, because the image quality has changed.
  int version() const { return m_version; }

 private:
  Paint* make(const MaterialRef&, bool grain);
  void setLight(Paint&) const;
  void setShine(Paint&) const;

  Drawing& m_drawing;
  filament::Material *m_plain, *m_clear;
  // Null until a model needs the grain. At the lowest image quality, none does.
  filament::Material* m_grained = nullptr;
  filament::Texture* m_noise = nullptr;
  bool m_grain = quality().grain;
  int m_version = 0;
  std::map<MaterialRef, Paint*> m_shared;
  std::vector<Paint*> m_all, m_givenBack;
  const Paint* m_particles = nullptr;
  MoodDefinition m_mood;
  Shine m_shine;
};
