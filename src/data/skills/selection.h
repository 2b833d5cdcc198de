#pragma once
#include <stdexcept>
#include <string>
#include <variant>

#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// These types say which characters a skill affects.
namespace data {
// Groups of characters. Each running ability has its own groups, except AttackedBy and Attacked, which belong
// to the character.
ENUM(TargetGroupType, Group0, Group1, Group2, Group3, Group4, AttackedBy, Attacked, Group5, Group6, Group7)

ENUM(TargetSelectionType, Self = 2, Allies = 4, Enemies = 8, Allied_Pets = 16, Enemy_Pets = 32,
     Buildings = 64)
constexpr bool includes(TargetSelectionType all, TargetSelectionType one) {
  return (static_cast<int>(all) & static_cast<int>(one)) != 0;
}

ENUM(TargetSelectionPatternType, Closest, Furtherest, Random, Agro)
ENUM(TargetExclusionsType, None, PreviousSelections, ExcludeAllPreviousSelections)

// The character whose position is the centre of an area, or who gets an effect.
ENUM(SourceSelectionType, Self, DamagedBy, KilledBy, LastCharacterKilledAttack, LastCharacterKilledSkill,
     LastCharacterHitAttack, LastCharacterHitSkill, LastCharacterKilled, LastCharacterHit, TargetGroup)

ENUM(TargetAreaType, Circle, Cone, Rect, Global)

// An area on the ground, relative to the position and direction of its owner. It grows with the owner's size.
struct TargetArea {
  TargetAreaType area{};
  Vector3 position;                 // offset to the right, up and forwards
  float radius = 0;                 // radius of a circle or cone
  float degrees = 0, rotation = 0;  // angle of a cone, and how far it is turned
  float width = 0, height = 0;      // size of a rectangle
  FIELDS(area, position, radius, degrees, rotation, width, height)

  bool hasSize() const {
    return area == TargetAreaType::Global ||
           (area == TargetAreaType::Rect ? width > 0 && height > 0 : radius > 0);
  }
};

// Throws if an action or condition has an area without a size: nobody but the skill's owner would ever be in
// it.
template <class Kinds>
void expectAreaSize(const Kinds& kinds) {
  std::visit(
      []<class T>(const T& one) {
        if constexpr (std::is_base_of_v<TargetArea, T>)
          if (!one.hasSize() && one.who != TargetSelectionType::Self)
            throw std::runtime_error(std::string(nameOf(one.area)) + ": it has no size, so nobody is in it");
      },
      kinds);
}
}  // namespace data
