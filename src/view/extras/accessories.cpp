#include "view/extras/accessories.h"

#include "engine/content/resources.h"
#include "engine/picture/particles/particle_system.h"
#include "engine/system/random.h"

namespace PlayerView {
DEFINE_COMPONENT(Accessory)
DEFINE_COMPONENT(MaterialVariants)
DEFINE_COMPONENT(CharacterAttachments)

namespace {
// Returns a random index. It does not use gameRandom(): what a character wears must not change the fight.
size_t pick(size_t count) { return size_t(cosmeticRandom().whole(0, int(count))); }
}  // namespace

void Accessory::setVisibility(bool visible) {
  if (Renderer) Renderer->setEnabled(visible);
  for (auto& particles : object().findAllWithin<ParticleSystem>())
    particles->object().layer = visible ? Layer::CharacterViews : Layer::TransparentFX;
}

void Accessory::initializeFlashMaterials() {
  m_flash = std::make_shared<Material>(Renderer->material ? *Renderer->material : Material());
  m_flash->name += "-INSTANCE";
}

void Accessory::setFlashMaterialsEnabled(bool enabled) {
  if (m_flashMaterialsEnabled == enabled) return;
  m_flashMaterialsEnabled = enabled;
  if (enabled) m_before = Renderer->material;
  Renderer->material = enabled ? m_flash : m_before;
}

void Accessory::lateUpdate() {
  if (!m_flashMaterialsEnabled) return;
  m_flash->tint = {0, 0, 0, 1};
  m_flash->emission = m_flashMaterialColor;
}

Accessory& AccessoryStorage::getAccessory(const std::string& type, const std::string& material) {
  SceneObject* made = resources().instantiate("Prefabs/Accessories/" + type, object());
  const auto accessory = made ? made->findHere<Accessory>() : nullptr;
  if (!accessory) throw std::runtime_error("there is no accessory Prefabs/Accessories/" + type);
  if (!material.empty())
    accessory->Renderer->material = std::make_shared<Material>(*sharedMaterial("Materials/" + material));
  accessory->initializeFlashMaterials();
  return *accessory;
}

void AccessoryStorage::releaseAccessory(Accessory& accessory) {
  if (accessory.Trail) accessory.Trail->clear();
  accessory.object().destroy();
}

// Gives the object's models the same random material, except models with "prop" in their names.
void MaterialVariants::firstFrame() {
  if (Variants.empty()) return;
  const auto material = sharedMaterial(Variants[pick(Variants.size())]);
  for (auto& model : object().findAllWithin<Model>()) {
    // Models with "prop" in their name are things, not clothes: they keep their own material.
    if (model->object().name.find("prop") == std::string::npos) model->material = material;
  }
}

void CharacterAttachments::created() {
  if (m_attachments.empty() || !m_target) return;
  const std::string& chosen = m_attachments[pick(m_attachments.size())];
  if (!chosen.empty()) m_target->addChild("Attachment").add<Model>().file = chosen;
}
}  // namespace PlayerView
