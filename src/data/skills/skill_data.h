#pragma once
#include "data/skills/conditions.h"
#include "engine/fields/demands.h"

// A skill has sequences and passives, which consist of steps with actions. Using the skill runs its first
// sequence; using it again soon runs the next one. Passives run by themselves when their conditions hold.
//
// A skill can also have states, which actions switch on for some time. Some passives run only during a state.
// A level of the skill tree changes parts of the skill, and names each part by its id.
namespace data {
// New values for one part of a skill, such as `near radius=4.5` for the part `near`. Also enables the part.
struct SkillChangeData {
  FreeText m_changeId;
  // The name of each field to change, and the field's new value as text.
  std::vector<std::pair<std::string, std::string>> m_values;

  static constexpr std::string_view words = "m_changeId";
  void fields(const FieldWalk&);
  bool addExtraValue(std::string_view field, std::string_view value);
};

struct SkillTriggerData {
  std::vector<SkillConditionData> m_conditions;  // the trigger needs all of these conditions
  // If true, the skill's sequence ends at once when `m_conditions` do not hold. If false, the sequence may
  // wait for them.
  bool m_shouldBreakOnFail = false;
  bool m_shouldDebugOnTrigger = false;  // writes an event with trace() each time that all `m_conditions` hold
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

// A sequence or a passive of a skill, with its steps. A sequence runs when the skill is used, a passive by
// itself when its conditions hold.
struct SkillFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  // The player can start this sequence within this many seconds after the previous one.
  float m_usableTime = 0;
  SkillTriggerData m_precondition;
  std::vector<SkillProcessingStepData> m_steps;
  WORDS(m_id)
  LINES(m_steps)
  FIELDS(m_id, m_isEnabled, m_usableTime, m_precondition, m_steps)
};

struct StateNodeData {
  FreeText m_id;
  bool m_isEnabled = true;
  // Passives of the skill that run only during this state. An entry can also give its passive new values.
  std::vector<SkillChangeData> m_changes;
  WORDS(m_id)
  LINES(m_changes)
  FIELDS(m_id, m_isEnabled, m_changes)
};
struct StateFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  float m_duration = 0;  // seconds that the state lasts; 0: it does not end by itself
  std::vector<StateNodeData> m_nodes;
  std::vector<SkillProcessingStepData> m_steps;  // steps that the skill runs when this state ends
  WORDS(m_id)
  LINES(m_nodes)
  FIELDS(m_id, m_isEnabled, m_duration, m_nodes, m_steps)
};

// A visual effect of a skill. Actions start and end it by its id.
struct SkillVisualEffectPairingData {
  FreeText m_id;
  // `m_triggeredEffect` is a second effect. An action `CreateVfx` with `triggered` starts it, but only while
  // `m_effect` plays.
  Name<"effect"> m_effect, m_triggeredEffect;
  bool m_isParented = false;
  int m_locatorIndex = -1;  // index of the effect's place in CharacterVfxLocators::Locators; below 0: feet
  WORDS(m_id, m_effect)
  FIELDS(m_id, m_effect, m_triggeredEffect, m_isParented, m_locatorIndex)
};

ENUM(TranslationDisplayType, Raw, AsPercentage, DifferenceWithBasePerc)
// Says from which field of a skill a number in a description comes, and how to show that number.
struct SkillTextValue {
  FreeText component, field;
  TranslationDisplayType m_translationDisplayType{};
  bool m_displayAsList = false;  // shows the values of all levels: 10/25/50
  WORDS(component, field, m_translationDisplayType)
  FIELDS(component, field, m_translationDisplayType, m_displayAsList)
};
struct SkillTexts {
  TextKey m_translateStringIdName, m_translateStringIdDescription;
  std::vector<SkillTextValue> m_translatedStringVals;
  FIELDS(m_translateStringIdName, m_translateStringIdDescription, m_translatedStringVals)
};

// A level of a node in the skill tree. Its changes replace those that lower levels make to the same parts of
// the skill.
struct SkillTreeNodeLevelData {
  SmallCount m_level;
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
  void checkContent() const;  // throws if a skill with sequences has no cooldown
  FreeText m_id;
  float m_cooldown = 0;      // seconds
  float m_soloCooldown = 0;  // cooldown for a monster that is alone in the squad, in seconds; 0: m_cooldown
  bool m_containsMultiAbilities = false;  // if true, its button makes no sound when the skill is ready
  std::vector<SkillFunctionalData> m_sequences, m_passives;
  std::vector<StateFunctionalData> m_states;
  // When each point of the skill's animation is reached: 0 is the beginning of the animation, 1 its end.
  std::map<SkillAnimationPointType, float> m_animPoints;
  std::vector<SkillVisualEffectPairingData> m_visualEffects;
  Sprite m_perkImageId;
  std::vector<SkillTreeNodeData> m_skillTree;
  WORDS(m_id)
  LINES(m_sequences)
  FIELDS_OF(SkillTexts, m_id, m_cooldown, m_soloCooldown, m_containsMultiAbilities, m_sequences, m_passives,
            m_states, m_animPoints, m_visualEffects, m_perkImageId, m_skillTree)
};

// A part of a skill, such as an action or a state.
struct SkillComponent {
  void* record;
  const Type* type;
};
// Returns the part with this id. Throws if the skill has no such part, or several.
SkillComponent requireComponent(SkillData&, std::string_view id);

// Gives default values to each action and condition that has no values at all. Call this once after reading a
// skill.
void fillMissingValues(SkillData&);

// Adds the levels that the content leaves out between two others, with values that grow evenly.
void interpolateMissingLevels(std::vector<SkillTreeNodeLevelData>&);

// Makes a change in the skill or in one of its parts, such as an action, and enables that part. Throws if the
// change does not fit the skill.
void applyChange(const SkillChangeData&, SkillData&);

// Looks for mistakes in the skill, such as an action that starts a missing state. Throws at the first
// mistake.
void checkSkill(const SkillData&);
}  // namespace data
