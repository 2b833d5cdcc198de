#pragma once
#include <stdexcept>
#include <string>
#include <variant>

#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// Whom a skill means.
namespace data {
// The groups that an ability keeps while it runs. AttackedBy and Attacked are kept by the character.
ENUM(TargetGroupType, Group0, Group1, Group2, Group3, Group4, AttackedBy, Attacked, Group5, Group6, Group7)

ENUM(TargetSelectionType, Self = 2, Allies = 4, Enemies = 8, Allied_Pets = 16, Enemy_Pets = 32,
     Buildings = 64)
constexpr bool includes(TargetSelectionType all, TargetSelectionType one) {
  return (static_cast<int>(all) & static_cast<int>(one)) != 0;
}

ENUM(TargetSelectionPatternType, Closest, Furtherest, Random, Agro)
ENUM(TargetExclusionsType, None, PreviousSelections, ExcludeAllPreviousSelections)

// Round whom an area lies, or on whom an effect is placed.
ENUM(SourceSelectionType, Self, DamagedBy, KilledBy, LastCharacterKilledAttack, LastCharacterKilledSkill,
     LastCharacterHitAttack, LastCharacterHitSkill, LastCharacterKilled, LastCharacterHit, TargetGroup)

ENUM(TargetAreaType, Circle, Cone, Rect, Global)

// It lies before its owner and grows with him.
struct TargetArea {
  TargetAreaType area{};
  Vector3 position;                 // right, up, ahead
  float radius = 0;                 // of a circle or cone
  float degrees = 0, rotation = 0;  // of a cone: how wide it opens, how far it is turned
  float width = 0, height = 0;      // of a rectangle
  FIELDS(area, position, radius, degrees, rotation, width, height)

  bool hasSize() const {
    return area == TargetAreaType::Global ||
           (area == TargetAreaType::Rect ? width > 0 && height > 0 : radius > 0);
  }
};

// Of what a skill does or waits for: throws where nobody but its owner would ever be found.
template <class Kinds>
void expectSize(const Kinds& kinds) {
  std::visit(
      []<class T>(const T& one) {
        if constexpr (std::is_base_of_v<TargetArea, T>)
          if (!one.hasSize() && one.who != TargetSelectionType::Self)
            throw std::runtime_error(std::string(nameOf(one.area)) + ": it has no size, so nobody is in it");
      },
      kinds);
}
}  // namespace data
