#pragma once
#include <map>

#include "data/enums/dungeon.h"
#include "engine/scene/colour.h"
#include "engine/scene/component.h"

namespace GameLogic {
// The layers of decorations that are visible, each with the name of the variant that it shows.
using DecoLayers = std::map<data::DungeonDecoLayerType, std::string>;

// A part of a decoration that is visible only if its layer is.
class DungeonDecoLayerObject : public Component {
 public:
  data::DungeonDecoLayerType Layer{};
  void show(const DecoLayers&);
  FIELDS(Layer)
  COMPONENT(DungeonDecoLayerObject)
};

// A decoration in a themed room. It is turned by a random multiple of RandomRotationGranularity.
class DungeonDeco : public Component {
 public:
  int RandomRotationGranularity = 0;  // in degrees; 0: it is not turned
  void refreshRotation();
  // Sets the light of its lamps. With an intensity of 0 its flames disappear, too.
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

// A place for a random decoration.
class MarkerSpawnPointDeco : public Component {
 public:
  data::DungeonDecoCategoryType DecoCategoryType{};  // NONE: the place stays free
  ResourcePath FixedDecoId;                          // if it is set, always this decoration

  void load(data::DungeonThemeType, const DecoLayers& = {});
  void unload();
  bool isLoaded() const { return m_isLoaded; }  // true also if chance has left the place free

  FIELDS(DecoCategoryType, FixedDecoId)
  COMPONENT(MarkerSpawnPointDeco)

 private:
  bool isDecorationForbidden() const;
  void spawnDeco(const std::string& prefab, const DecoLayers&);

  bool m_isLoaded = false;
  Ref<SceneObject> m_activeDeco;
};
}  // namespace GameLogic
