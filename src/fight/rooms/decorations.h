#pragma once
#include <map>

#include "data/enums/dungeon.h"
#include "engine/scene/colour.h"
#include "engine/scene/component.h"

namespace GameLogic {
// The visible layers of decorations, each with the name of the variant to show.
using DecoLayers = std::map<data::DungeonDecoLayerType, std::string>;

// A part of a decoration, on one layer. It is visible only if this layer is switched on.
class DungeonDecoLayerObject : public Component {
 public:
  data::DungeonDecoLayerType Layer{};
  void show(const DecoLayers&);
  FIELDS(Layer)
  COMPONENT(DungeonDecoLayerObject)
};

// A decoration in a themed room, such as a palm or a hedge.
class DungeonDeco : public Component {
 public:
  int RandomRotationGranularity = 0;  // step of the random rotation, in degrees; 0: not rotated
  void refreshRotation();             // turns the object by a random multiple of RandomRotationGranularity
  // Sets the light of the decoration's lamps. An intensity of 0 also hides its flames.
  void refreshLights(Colour, float intensity);
  const Colour& getActiveColor() const { return m_activeColor; }
  float getActiveIntensity() const { return m_activeIntensity; }
  void refreshLayers(const DecoLayers&);
  FIELDS(RandomRotationGranularity)
  COMPONENT(DungeonDeco)

 private:
  Colour m_activeColor;
  float m_activeIntensity = 0;
};

// A place in a themed room where a decoration can appear.
class MarkerSpawnPointDeco : public Component {
 public:
  data::DungeonDecoCategoryType DecoCategoryType{};  // NONE: the place stays free
  ResourcePath FixedDecoId;  // a decoration to use here instead of a random one; can be empty

  void load(data::DungeonThemeType, const DecoLayers& = {});
  void unload();
  // Whether load() has tried to place a decoration here, even if the place has stayed free.
  bool hasTriedToLoad() const { return m_isLoaded; }

  FIELDS(DecoCategoryType, FixedDecoId)
  COMPONENT(MarkerSpawnPointDeco)

 private:
  bool isDecorationForbidden() const;
  void spawnDeco(const std::string& prefab, const DecoLayers&);

  bool m_isLoaded = false;
  Ref<SceneObject> m_activeDeco;
};
}  // namespace GameLogic
