#pragma once
#include "data/skills/conditions.h"
#include "engine/fields/demands.h"

// A skill is data: sequences that run one after the other each time it is used, passives that wait for their
// moment, and states that it switches on. Everything in it has a name, by which skill trees change it.
namespace data {
// What an upgrade changes in a skill: fields of the component with that name. The component is switched on.
//   near radius=4.5
struct SkillChangeData {
  FreeText m_changeId;
  std::vector<std::pair<std::string, std::string>> m_values;  // field and value, as written

  static constexpr std::string_view words = "m_changeId";
  void fields(const FieldWalk&);
  bool other(std::string_view field, std::string_view value);
};

struct SkillTriggerData {
  std::vector<SkillConditionData> m_conditions;  // all of them must hold
  bool m_shouldBreakOnFail = false;              // ends the sequence instead of waiting
  bool m_shouldDebugOnTrigger = false;           // the trace says each time that they held
  LINES(m_conditions)
  FIELDS(m_conditions, m_shouldBreakOnFail, m_shouldDebugOnTrigger)
};

struct SkillProcessingStepData {
  FreeText m_id;
  bool m_isEnabled = true;
  SkillTriggerData m_trigger;
  std::vector<SkillActionData> m_actions;
  WORDS(m_id)
  LINES(m_actions)
  FIELDS(m_id, m_isEnabled, m_trigger, m_actions)
};

// A sequence or a passive.
struct SkillFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  float m_usableTime = 0;  // seconds for using the skill again, which runs this sequence
  SkillTriggerData m_precondition;
  std::vector<SkillProcessingStepData> m_steps;
  WORDS(m_id)
  LINES(m_steps)
  FIELDS(m_id, m_isEnabled, m_usableTime, m_precondition, m_steps)
};

struct StateNodeData {
  FreeText m_id;
  bool m_isEnabled = true;
  std::vector<SkillChangeData> m_changes;  // as long as the state lasts
  WORDS(m_id)
  LINES(m_changes)
  FIELDS(m_id, m_isEnabled, m_changes)
};
struct StateFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  float m_duration = 0;  // 0: until it is switched off
  std::vector<StateNodeData> m_nodes;
  std::vector<SkillProcessingStepData> m_steps;  // when it ends
  WORDS(m_id)
  LINES(m_nodes)
  FIELDS(m_id, m_isEnabled, m_duration, m_nodes, m_steps)
};

// An effect that actions create and end by its name.
struct SkillVisualEffectData {
  FreeText m_id;
  Name<"effect"> m_effect, m_triggeredEffect;  // the second comes when a skill triggers the first
  bool m_isParented = false;
  int m_locatorIndex = -1;  // which place on the character
  WORDS(m_id, m_effect)
  FIELDS(m_id, m_effect, m_triggeredEffect, m_isParented, m_locatorIndex)
};

ENUM(TranslationDisplayType, Raw, AsPercentage, DifferenceWithBasePerc)
// A number in a description: the value of a component. Where it is the name of an effect, the effect's first.
struct SkillTextValue {
  FreeText component, field;
  TranslationDisplayType m_translationDisplayType{};
  bool m_displayAsList = false;  // of all levels: 10/25/50
  WORDS(component, field, m_translationDisplayType)
  FIELDS(component, field, m_translationDisplayType, m_displayAsList)
};
struct SkillTexts {
  TextKey m_translateStringIdName, m_translateStringIdDescription;
  std::vector<SkillTextValue> m_translatedStringVals;
  FIELDS(m_translateStringIdName, m_translateStringIdDescription, m_translatedStringVals)
};

struct SkillTreeNodeLevelData {
  SmallCount m_level;  // 1, 2 …: each holds all that the node changes then
  std::vector<SkillChangeData> m_changes;
  WORDS(m_level)
  LINES(m_changes)
  FIELDS(m_level, m_changes)
};
struct SkillTreeNodeData : SkillTexts {
  FreeText m_id;
  Sprite m_perkIconResource;
  std::vector<SkillTreeNodeLevelData> m_levels;
  WORDS(m_id)
  LINES(m_levels)
  FIELDS_OF(SkillTexts, m_id, m_perkIconResource, m_levels)
};

struct SkillData : SkillTexts {
  void checkContent() const;  // what is used again and again needs a pause
  FreeText m_id;
  float m_cooldown = 0;      // seconds
  float m_soloCooldown = 0;  // of a monster that is the whole squad; 0: the same
  bool m_containsMultiAbilities = false;
  std::vector<SkillFunctionalData> m_sequences, m_passives;
  std::vector<StateFunctionalData> m_states;
  std::map<SkillAnimationPointType, float> m_animPoints;  // moments of its animation, from 0 to 1
  std::vector<SkillVisualEffectData> m_visualEffects;
  Sprite m_perkImageId;
  std::vector<SkillTreeNodeData> m_skillTree;
  WORDS(m_id)
  LINES(m_sequences)
  FIELDS_OF(SkillTexts, m_id, m_cooldown, m_soloCooldown, m_containsMultiAbilities, m_sequences, m_passives,
            m_states, m_animPoints, m_visualEffects, m_perkImageId, m_skillTree)
};

// The component of a skill that has this name. Throws if there is none, or if there are two.
struct SkillComponent {
  void* record;
  const Type* type;
};
SkillComponent findComponent(SkillData&, std::string_view id);

// What takes no values gets the values of its kind only when it is looked at: once, after reading.
void completeKinds(SkillData&);

// Adds the levels that are left out: numbers grow evenly from one that is written to the next. Throws if the
// one before does not say where a number begins.
void completeLevels(std::vector<SkillTreeNodeLevelData>&);

// Throws if the skill has no such component, or if a value does not fit.
void applyChange(const SkillChangeData&, SkillData&);

// Throws if a change does not fit, or if something in the skill names an effect or a state that it does not
// have.
void checkSkill(const SkillData&);
}  // namespace data
