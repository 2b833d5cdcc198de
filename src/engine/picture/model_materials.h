#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/material.h"
#include "engine/picture/drawing.h"
#include "engine/picture/light/mood.h"

// What models wear. All that look alike wear the same; one that flashes or is tinted gets its own.
class ModelMaterials {
 public:
  using Paint = filament::MaterialInstance;
  using MaterialRef = std::shared_ptr<const Material>;
  explicit ModelMaterials(Drawing&);
  ~ModelMaterials();

  Paint* shared(const MaterialRef&);  // none: as the model is
  Paint* own(const MaterialRef&);     // for one object; give it back
  void giveBack(Paint*);              // it goes when the next frame begins
  void show(Paint&, const MaterialRef&, const Looks&);

  void refresh(const Mood&);  // once a frame: materials and light may have changed

 private:
  Paint* make(const MaterialRef&);
  void light(Paint&) const;

  Drawing& m_drawing;
  filament::Material *m_toy, *m_clear;
  std::map<MaterialRef, Paint*> m_shared;
  std::vector<Paint*> m_all, m_givenBack;
  Mood m_mood;
};
