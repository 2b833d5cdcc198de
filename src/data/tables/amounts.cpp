#include <algorithm>
#include <stdexcept>

#include "data/tables/register.h"
#include "engine/system/in_words.h"

namespace data {
namespace {
constexpr std::string_view ofSkills[] = {
    "Data/DatabaseObjects/SkillEffectDatabase",     "Data/DatabaseObjects/MonsterSkillDatabase",
    "Data/DatabaseObjects/EnemySkillDatabase",      "Data/DatabaseObjects/PetSkillDatabase",
    "Data/DatabaseObjects/EventRuleEffectDatabase", "Data/DatabaseObjects/PerkSkillDatabase"};

bool isNegative(const Field& field) {
  switch (field.type->kind) {
    case Type::Int: return *static_cast<const int32_t*>(field.at) < 0;
    case Type::Long: return *static_cast<const int64_t*>(field.at) < 0;
    case Type::Float: return *static_cast<const float*>(field.at) < 0;
    case Type::Double: return *static_cast<const double*>(field.at) < 0;
    default: return false;
  }
}

// A vector may point anywhere.
void look(const Field& field, const std::string& row) {
  const Type& type = *field.type;
  if (isNegative(field))
    throw std::runtime_error(row + ": " + std::string(field.name) + "=" + inWords(field.at, type) +
                             " is less than nothing");
  if (type.kind == Type::List || type.kind == Type::Nullable) {
    for (size_t i = 0; i < type.count(field.at); ++i)
      look({field.name, type.at(field.at, i), type.item}, row);
  } else if (type.kind == Type::Record && !type.blend) {
    eachField(type, field.at, [&row](const Field& part) { look(part, row); });
  }
}
}  // namespace

void expectAmounts(std::string_view table, void* rows, const Type& type) {
  if (std::ranges::count(ofSkills, table)) return;
  for (size_t i = 0; i < type.count(rows); ++i) {
    std::string row;
    eachField(*type.item, type.at(rows, i), [&](const Field& field) {
      if (row.empty()) row = std::string(table) + "/" + inWords(field.at, *field.type);
      look(field, row);
    });
  }
}
}  // namespace data
