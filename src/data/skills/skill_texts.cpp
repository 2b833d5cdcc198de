#include "data/skills/skill_texts.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <stdexcept>

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/fields/numbers.h"

namespace data {
namespace {
// Returns the number in a field. If the field names an effect, returns the effect's first number that is not
// 0.
double numberInField(const Field& field, const SkillEffectDatabase& effects) {
  switch (field.type->kind) {
    case Type::Float: return *static_cast<const float*>(field.at);
    case Type::Int: return *static_cast<const int32_t*>(field.at);
    case Type::Text: {
      const auto* effect = effects.GetDefinitionByStringId(*static_cast<const std::string*>(field.at));
      return effect ? firstNonZeroField(*effect) : 0;
    }
    case Type::Value: {  // a class with its own print(): SmallCount, for example, prints a number
      double number = 0;
      return parseNumber(field.type->print(field.at), number) ? number : 0;
    }
    default: return 0;
  }
}

double numberInField(SkillData& skill, const SkillTextValue& value, const SkillEffectDatabase& effects) {
  const SkillComponent component = requireComponent(skill, value.component);
  std::optional<double> number;
  double strength = 1;
  bool isOn = true;
  eachField(*component.type, component.record, [&](const Field& field) {
    if (field.name == "m_isEnabled") isOn = *static_cast<const bool*>(field.at);
    if (field.name == value.field) number = std::abs(numberInField(field, effects));
    if (field.name == "strength" && value.field == "effect") strength = numberInField(field, effects);
  });
  if (!number) throw std::runtime_error(value.component + ": there is no field '" + value.field + "'");
  return isOn ? *number * strength : 0;
}
}  // namespace

double firstNonZeroField(const SkillEffectData& effect) {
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
  SkillTextNumbers numbers{numberInField(copy, value, effects), {}};
  for (auto& level : node.m_levels) {
    for (auto& change : level.m_changes) {
      if (change.m_changeId != value.component) continue;
      copy = skill;
      applyChange(change, copy);
      numbers.levels.push_back(numberInField(copy, value, effects));
    }
  }
  return numbers;
}

namespace {
std::string writeNumber(double number, TranslationDisplayType how) {
  if (how != TranslationDisplayType::Raw) return BigNumberFormatter::NumberToString(number * 100, 0);
  return BigNumberFormatter::NumberToString(number, number == std::round(number) ? 0 : 1);
}
// Adds the signs that this display type needs, such as + and % in +10/20/30%.
std::string withSigns(std::string numbers, TranslationDisplayType how) {
  using enum TranslationDisplayType;
  return how == Raw ? numbers
                    : (how == DifferenceWithBasePerc ? "+" : "") +
                          BigNumberFormatter::withPercentSign(std::move(numbers));
}
std::string formatNumbers(double number, TranslationDisplayType how) {
  return withSigns(writeNumber(number, how), how);
}

constexpr size_t longestList = 5;  // a list of more levels is too long for a description

// Returns the number to show in a node's description if the content names none: the first one that the node
// changes.
SkillTextValue firstNumberChangedBy(const SkillTreeNodeData& node) {
  const auto& changes = node.m_levels.at(0).m_changes;
  const auto change = std::ranges::find_if(changes, [](auto& one) { return !one.m_values.empty(); });
  if (change == changes.end()) return {};
  const std::string field = change->m_values[0].first == "strength" ? "effect" : change->m_values[0].first;
  using enum TranslationDisplayType;
  const auto how = field == "effect"                                      ? AsPercentage
                   : field == "m_cooldown" || field.ends_with("duration") ? Raw
                                                                          : DifferenceWithBasePerc;
  return {change->m_changeId, field, how, node.m_levels.size() <= longestList};
}

// Highlights the value of the current level, such as the 7 in "5/7/9". It is also larger, because not
// everybody can see that it is green.
std::string highlighted(const std::string& number) { return "<c=leaf><s=1.2>" + number + "</s></c>"; }

// Returns the number at this level: "5"; with `showsNext`: "5 → 7"; with `m_displayAsList`: "5/7/9".
std::string formatNumbers(const std::vector<double>& all, int level, const SkillTextValue& value,
                          bool showsNext) {
  const auto how = value.m_translationDisplayType;
  const size_t now = std::min(size_t(std::max(level, 1)), all.size());
  if (!value.m_displayAsList || all.size() < 2) {
    const std::string known = formatNumbers(all[now - 1], how);
    const bool changes = std::ranges::adjacent_find(all, std::not_equal_to()) != all.end();
    if (!showsNext || !changes || level < 1) return known;
    const std::string next = now < all.size() ? formatNumbers(all[now], how) : known;
    return highlighted(known) + (next == known ? "" : " → " + next);
  }
  std::string text;
  for (size_t i = 0; i < all.size(); ++i) {
    const std::string one = writeNumber(all[i], how);
    text += (i > 0 ? "/" : "") + (int(i) + 1 == level ? highlighted(one) : one);
  }
  return withSigns(text, how);
}

std::string fillSkillText(const TextKey& text, const std::vector<SkillTextValue>& values,
                          const std::function<std::string(const SkillTextValue&)>& number) {
  std::vector<std::string> numbers;  // must outlive `arguments`, which refers to these texts
  for (auto& value : values) numbers.push_back(number(value));
  const std::vector<TextArgument> arguments(numbers.begin(), numbers.end());
  return L(text, std::span<const TextArgument>(arguments));
}
}  // namespace

std::string describePerk(const SkillData& perk, int level, const SkillEffectDatabase& effects) {
  const SkillTreeNodeData node = perk.m_skillTree.empty() ? SkillTreeNodeData() : perk.m_skillTree[0];
  const auto number = [&](const SkillTextValue& value) {
    const SkillTextNumbers numbers = numbersOf(value, perk, node, effects);
    std::vector all{numbers.base};  // the number at level 1; the levels above it are in `numbers.levels`
    all.insert(all.end(), numbers.levels.begin(), numbers.levels.end());
    return formatNumbers(all, level, value, false);
  };
  return fillSkillText(perk.m_translateStringIdDescription, perk.m_translatedStringVals, number);
}

std::string describeSkill(const SkillTexts& skillOrNode, const SkillData& skill,
                          const SkillTreeNodeData& node, int level, const SkillEffectDatabase& effects) {
  auto values = skillOrNode.m_translatedStringVals;
  const bool isNode = &skillOrNode == &node;
  if (isNode && values.empty()) {
    const SkillTextValue changes = firstNumberChangedBy(node);
    if (!changes.field.empty()) values = {changes};
  }
  const auto number = [&](const SkillTextValue& value) {
    auto [base, all] = numbersOf(value, skill, node, effects);
    // If the node of the skill tree does not change this number, show the skill's own number.
    if (all.empty()) all = {base};
    if (value.m_translationDisplayType == TranslationDisplayType::DifferenceWithBasePerc) {
      // The value that counts as 100 % in the text.
      const double whole = base != 0 ? base : all[0];
      for (double& one : all) one = whole == 0 ? 0 : std::abs(one / whole - (base != 0));
    }
    return formatNumbers(all, level, value, isNode);
  };
  return fillSkillText(skillOrNode.m_translateStringIdDescription, values, number);
}
}  // namespace data
