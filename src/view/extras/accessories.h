#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/model.h"
#include "engine/picture/trail.h"

namespace PlayerView {
// Something that a character wears and that can flash in one colour. Only content/Gallery uses it so far.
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

// Creates accessories from templates in Prefabs/Accessories. Nothing uses this class yet.
class AccessoryStorage : public Component {
 public:
  // Returns a new accessory from the template `type`. If `material` is empty, it has the material of its
  // template.
  Accessory& getAccessory(const std::string& type, const std::string& material = "");
  void releaseAccessory(Accessory&);
};

// Gives each copy of a template a random one of several materials. So far only content/Gallery uses it.
class MaterialVariants : public Component {
 public:
  std::vector<ResourcePath> Variants;
  FIELDS(Variants)
  COMPONENT(MaterialVariants)

 private:
  void firstFrame() override;
};

// Adds a model, chosen at random from `m_attachments`, as a child of `m_target`. No template uses this class
// yet.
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
