#include "data/skills/skill_texts.h"

#include <cmath>
#include <deque>
#include <stdexcept>

#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"

namespace data {
namespace {
// Where the field names an effect, that effect's value.
double numberIn(const Field& field, const SkillEffectDatabase& effects) {
  switch (field.type->kind) {
    case Type::Float: return *static_cast<const float*>(field.at);
    case Type::Int: return *static_cast<const int32_t*>(field.at);
    case Type::Text:
      if (const auto* effect = effects.GetDefinitionByStringId(*static_cast<const std::string*>(field.at)))
        return firstValue(*effect);
      [[fallthrough]];
    default: return 0;
  }
}

double numberIn(SkillData& skill, const SkillTextValue& value, const SkillEffectDatabase& effects) {
  const SkillComponent component = findComponent(skill, value.component);
  std::optional<double> number;
  eachField(*component.type, component.record, [&](const Field& field) {
    if (field.name == value.field) number = std::abs(numberIn(field, effects));
  });
  if (!number) throw std::runtime_error(value.component + ": there is no field '" + value.field + "'");
  return *number;
}
}  // namespace

double firstValue(const SkillEffectData& effect) {
  double first = 0;
  SkillEffectData copy = effect;
  eachField(typeOf<SkillEffectData>(), &copy, [&](const Field& field) {
    if (first == 0 && field.type->kind == Type::Float) first = *static_cast<const float*>(field.at);
  });
  return first;
}

SkillTextNumbers numbersOf(const SkillTextValue& value, const SkillData& skill, const SkillTreeNodeData& node,
                           const SkillEffectDatabase& effects) {
  SkillData copy = skill;
  SkillTextNumbers numbers{numberIn(copy, value, effects), {}};
  for (auto& level : node.m_levels) {
    for (auto& change : level.m_changes) {
      if (change.m_changeId != value.component) continue;
      copy = skill;
      applyChange(change, copy);
      numbers.levels.push_back(numberIn(copy, value, effects));
    }
  }
  return numbers;
}

namespace {
std::string shown(double number, TranslationDisplayType how) {
  const bool isShare = how != TranslationDisplayType::Raw;
  return NumberToString(isShare ? number * 100 : number, 0) + (isShare ? "%" : "");
}
}  // namespace

std::string describePerk(const SkillData& perk, int level, const SkillEffectDatabase& effects) {
  std::deque<std::string> texts;  // the arguments only look at them
  for (auto& value : perk.m_translatedStringVals) {
    const SkillTextNumbers numbers =
        numbersOf(value, perk, perk.m_skillTree.empty() ? SkillTreeNodeData() : perk.m_skillTree[0], effects);
    std::vector all{numbers.base};  // the first level is the skill as it stands
    all.insert(all.end(), numbers.levels.begin(), numbers.levels.end());
    const size_t now = std::min(size_t(std::max(level, 1)), all.size()) - 1;
    std::string& text = texts.emplace_back(shown(all[now], value.m_translationDisplayType));
    if (value.m_displayAsList && all.size() > 1) {
      text.clear();
      for (size_t i = 0; i < all.size(); ++i) {
        const std::string one = shown(all[i], value.m_translationDisplayType);
        text += (i > 0 ? "/" : "") + (int(i) + 1 == level ? "<c=green>" + one + "</c>" : one);
      }
    }
  }
  const std::vector<TextArgument> arguments(texts.begin(), texts.end());
  return L(perk.m_translateStringIdDescription, std::span<const TextArgument>(arguments));
}
}  // namespace data
