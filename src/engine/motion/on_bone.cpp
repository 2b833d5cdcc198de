#include "engine/motion/on_bone.h"

#include <stdexcept>

#include "engine/motion/model.h"

DEFINE_COMPONENT(OnBone)

void OnBone::checkContent() {
  const auto model = object().findHereOrAbove<Model>();
  const ModelFile* file = model ? model->data() : nullptr;
  if (!file) throw std::runtime_error("neither this object nor one above it has a model");
  if (file->part(bone) < 0) throw std::runtime_error("the model has no bone '" + bone + "'");
}

void OnBone::created() {
  m_model = object().findHereOrAbove<Model>();
  const ModelFile* file = m_model ? m_model->data() : nullptr;
  const int part = file ? file->part(bone) : -1;
  if (part < 0) return setEnabled(false);
  const Placement inModel = object().world().relativeTo(m_model->object().world());
  m_onBone = inModel.relativeTo(file->placementOfPart(file->restPose(), part));
}

void OnBone::animate() {
  if (m_model) object().setWorld(m_onBone.combinedWith(m_model->worldPlacementOfBone(bone)));
}
