#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/model.h"
#include "engine/picture/trail.h"

namespace PlayerView {
// Something that a character wears. So far only content/Gallery uses it.
class Accessory : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  Ref<::Trail> Trail;  // trail that the accessory leaves when it moves; null: none
  Ref<Model> Renderer;

  void setVisibility(bool);
  void initializeFlashMaterials();
  void setFlashMaterialsEnabled(bool);
  void setFlashMaterialColor(Colour colour) { m_flashMaterialColor = colour; }
  FIELDS(Trail, Renderer)
  COMPONENT(Accessory)

 private:
  void lateUpdate() override;
  std::shared_ptr<Material> m_flash, m_before;
  bool m_flashMaterialsEnabled = false;
  Colour m_flashMaterialColor;
};

// Creates accessories from templates in Prefabs/Accessories. Not used yet.
class AccessoryStorage : public Component {
 public:
  Accessory& getAccessory(const std::string& type, const std::string& material = "");
  void releaseAccessory(Accessory&);
};

// Gives an object a random material. So far only content/Gallery uses it.
class MaterialVariants : public Component {
 public:
  std::vector<ResourcePath> Variants;
  FIELDS(Variants)
  COMPONENT(MaterialVariants)

 private:
  void firstFrame() override;
};

// Adds a random model from `m_attachments` to `m_target`. Not used yet.
class CharacterAttachments : public Component {
 public:
  Ref<SceneObject> m_target;
  std::vector<ResourcePath> m_attachments;
  FIELDS(m_target, m_attachments)
  COMPONENT(CharacterAttachments)

 private:
  void created() override;
};
}  // namespace PlayerView
