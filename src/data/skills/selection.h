#pragma once
#include <stdexcept>
#include <string>
#include <variant>

#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// With these types, a skill selects characters, buildings and places.
namespace data {
// Groups of characters that a skill can affect. The skill fills the numbered groups; the game fills the other
// two.
ENUM(TargetGroupType, Group0, Group1, Group2, Group3, Group4, AttackedBy, Attacked, Group5, Group6, Group7)

ENUM(TargetSelectionType, Self = 2, Allies = 4, Enemies = 8, Allied_Pets = 16, Enemy_Pets = 32,
     Buildings = 64)
constexpr bool includes(TargetSelectionType all, TargetSelectionType one) {
  return (static_cast<int>(all) & static_cast<int>(one)) != 0;
}

ENUM(TargetSelectionPatternType, Closest, Furtherest, Random, Agro)
ENUM(TargetExclusionsType, None, PreviousSelections, ExcludeAllPreviousSelections)

// Says whose position an action of a skill uses, for example to place a visual effect.
ENUM(SourceSelectionType, Self, DamagedBy, KilledBy, LastCharacterKilledAttack, LastCharacterKilledSkill,
     LastCharacterHitAttack, LastCharacterHitSkill, LastCharacterKilled, LastCharacterHit, TargetGroup)

ENUM(TargetAreaType, Circle, Cone, Rect, Global)

// An area on the ground, relative to a character's position and direction. It grows with the caster's size.
struct TargetArea {
  TargetAreaType area{};
  // The centre of the area, or the tip of a cone, relative to the character: x is to the left, z forwards.
  Vector3 position;
  float radius = 0;  // radius of a circle or cone
  // The width of a cone. Despite its name, it is not in degrees, but 180 * (1 - cos(angle / 2)).
  float degrees = 0;
  float rotation = 0;           // degrees by which the area's direction is turned to the left
  float width = 0, height = 0;  // whole size of a rectangle: `width` across, `height` along its direction
  FIELDS(area, position, radius, degrees, rotation, width, height)

  bool hasSize() const {
    return area == TargetAreaType::Global ||
           (area == TargetAreaType::Rect ? width > 0 && height > 0 : radius > 0);
  }
};

// Throws if an action or condition looks for other characters in an area without a size: nobody would ever be
// in it.
template <class Variant>
void requireAreaSize(const Variant& actionOrCondition) {
  std::visit(
      []<class T>(const T& one) {
        if constexpr (std::is_base_of_v<TargetArea, T>)
          if (!one.hasSize() && one.who != TargetSelectionType::Self)
            throw std::runtime_error(
                "nobody is in the area " + std::string(nameOf(one.area)) + ": it needs " +
                (one.area == TargetAreaType::Rect ? "a width and a height" : "a radius"));
      },
      actionOrCondition);
}
}  // namespace data
