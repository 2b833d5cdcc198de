#pragma once
#include <map>

#include "data/enums/dungeon.h"
#include "engine/scene/colour.h"
#include "engine/scene/component.h"

namespace GameLogic {
// Which layers of decorations are to be seen, and in which look of theirs
using DecoLayers = std::map<data::DungeonDecoLayerType, std::string>;

// A part of a decoration that only some occasions show.
class DungeonDecoLayerObject : public Component {
 public:
  data::DungeonDecoLayerType Layer{};
  void show(const DecoLayers&);
  FIELDS(Layer)
  COMPONENT(DungeonDecoLayerObject)
};

// Something that stands in a dungeon. It turns to any multiple of so many degrees.
class DungeonDeco : public Component {
 public:
  int RandomRotationGranularity = 0;  // 0: it stays as it is
  void refreshRotation();
  // In this light its lamps shine, unless they keep to their own. No intensity: its flames are out, too.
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

// A place for one.
class MarkerSpawnPointDeco : public Component {
 public:
  data::DungeonDecoCategoryType DecoCategoryType{};  // NONE: it stays free
  ResourcePath FixedDecoId;                          // always this one

  void load(data::DungeonThemeType, const DecoLayers& = {});
  void unload();
  bool isLoaded() const { return m_isLoaded; }  // that may also have left it free

  FIELDS(DecoCategoryType, FixedDecoId)
  COMPONENT(MarkerSpawnPointDeco)

 private:
  bool isCovered() const;
  void spawnDeco(const std::string& prefab, const DecoLayers&);

  bool m_isLoaded = false;
  Ref<SceneObject> m_activeDeco;
};
}  // namespace GameLogic
