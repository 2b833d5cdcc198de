#pragma once
#include <cstdint>
#include <string_view>

#include "engine/fields/fields.h"

// What a scene object is, such as a character or the ground. Collisions and cameras choose objects by layer.
ENUM(Layer, Default, TransparentFX, Characters, CharacterViews, IgnoreCharacters, ClickColliders, Ground,
     Projectiles, AreaEffects, Obstacles, Invisible, CameraOccluders, UI, Parallax, SupportCharacters,
     DungeonBoosts, DungeonBoostViews, DestructibleStatics, Props)

// A set of layers, with one bit for each.
using LayerMask = uint32_t;
constexpr LayerMask AllLayers = ~0u;

template <class... L>
constexpr LayerMask maskOf(L... layers) {
  return ((1u << static_cast<int>(layers)) | ...);
}
constexpr bool contains(LayerMask mask, Layer layer) { return mask & maskOf(layer); }

// Every character is on one of these layers. The player's monsters, and characters that dash, are on
// IgnoreCharacters.
constexpr LayerMask AllCharactersLayerMask =
    maskOf(Layer::IgnoreCharacters, Layer::Characters, Layer::SupportCharacters);
constexpr LayerMask EmptySpotLayerMask = AllCharactersLayerMask | maskOf(Layer::Obstacles);
constexpr LayerMask LineOfSightLayerMask = maskOf(Layer::Obstacles, Layer::IgnoreCharacters);
// Nothing uses this mask yet.
constexpr LayerMask DungeonBoostEmptySpotLayerMask = maskOf(Layer::Obstacles, Layer::DungeonBoosts);
constexpr LayerMask GroundLayerMask = maskOf(Layer::Ground);
constexpr LayerMask ObstacleLayerMask = maskOf(Layer::Obstacles);
// Nothing uses this mask yet.
constexpr LayerMask CameraOcclusionLayerMask = maskOf(Layer::Obstacles, Layer::CameraOccluders);
// Nothing uses this mask yet.
constexpr LayerMask AstarLayerMask = maskOf(Layer::Characters, Layer::Ground, Layer::Obstacles);
constexpr LayerMask DestructibleLayerMask =
    maskOf(Layer::DestructibleStatics, Layer::DungeonBoosts, Layer::Props);

// Returns the layers with which a moving body collides. Characters and props pass through each other.
constexpr LayerMask blockingLayers(Layer layer) {
  constexpr LayerMask city =
      maskOf(Layer::Default, Layer::Ground, Layer::Obstacles, Layer::DestructibleStatics);
  constexpr LayerMask characters = maskOf(Layer::Characters, Layer::SupportCharacters);
  if (contains(characters, layer)) return city | characters;
  return layer == Layer::Props ? city | maskOf(Layer::Props) : city;
}

namespace Tags {
constexpr std::string_view UNTAGGED = "Untagged";
constexpr std::string_view HERO_CHARACTER = "HeroCharacter";
constexpr std::string_view SUPPORT_CHARACTER = "SupportCharacter";
constexpr std::string_view MONSTER_CHARACTER = "MonsterCharacter";
constexpr std::string_view CAMERA_OCCLUDER = "CameraOccluder";
constexpr std::string_view DUNGEON_BOOST = "DungeonBoost";
}  // namespace Tags
