#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/model.h"
#include "engine/picture/trail.h"

namespace PlayerView {
// Something that a character wears. For a while it can be all of one colour.
class Accessory : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  Ref<::Trail> Trail;  // none for most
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

// Brings them, by their names below Prefabs/Accessories, painted with one of Materials/ if it is named.
class AccessoryStorage : public Component {
 public:
  Accessory& getAccessory(const std::string& type, const std::string& material = "");
  void releaseAccessory(Accessory&);
};

// Gives each copy of a template another of several materials.
class MaterialVariants : public Component {
 public:
  std::vector<ResourcePath> Variants;
  FIELDS(Variants)
  COMPONENT(MaterialVariants)

 private:
  void firstFrame() override;
};

// Adds one of several models below a place of the template.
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
