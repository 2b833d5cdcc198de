#pragma once
#include "data/skills/conditions.h"
#include "engine/fields/demands.h"

// The data of skills, which consist of sequences, passives and states.
namespace data {
// New values for one part of a skill, such as an action or a state.
struct SkillChangeData {
  FreeText m_changeId;                                        // id of the changed part of the skill
  std::vector<std::pair<std::string, std::string>> m_values;  // name of a field, and its new value as text

  static constexpr std::string_view words = "m_changeId";
  void fields(const FieldWalk&);
  bool other(std::string_view field, std::string_view value);
};

struct SkillTriggerData {
  std::vector<SkillConditionData> m_conditions;  // must all hold before this part of the skill runs
  bool m_shouldBreakOnFail = false;  // true: the sequence ends instead of waiting until the conditions hold
  bool m_shouldDebugOnTrigger = false;  // true: the trace gets an entry each time that all conditions hold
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

// Steps of a skill: a sequence runs when the skill is used, a passive when its conditions hold.
struct SkillFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  float m_usableTime = 0;  // how many seconds the player has to start this sequence after the previous one
  SkillTriggerData m_precondition;
  std::vector<SkillProcessingStepData> m_steps;
  WORDS(m_id)
  LINES(m_steps)
  FIELDS(m_id, m_isEnabled, m_usableTime, m_precondition, m_steps)
};

struct StateNodeData {
  FreeText m_id;
  bool m_isEnabled = true;
  // The changes apply even while the skill's state is off. Changed passives run only while it is on.
  std::vector<SkillChangeData> m_changes;
  WORDS(m_id)
  LINES(m_changes)
  FIELDS(m_id, m_isEnabled, m_changes)
};
// A state of the skill, which an action switches on for some time.
struct StateFunctionalData {
  FreeText m_id;
  bool m_isEnabled = true;
  float m_duration = 0;  // seconds after which the state ends; 0: it does not end by itself
  std::vector<StateNodeData> m_nodes;
  std::vector<SkillProcessingStepData> m_steps;  // steps that the skill runs when this state ends
  WORDS(m_id)
  LINES(m_nodes)
  FIELDS(m_id, m_isEnabled, m_duration, m_nodes, m_steps)
};

// A visual effect of a skill. Actions start and end it by its id.
struct SkillVisualEffectData {
  FreeText m_id;
  // m_triggeredEffect can start only while m_effect plays.
  Name<"effect"> m_effect, m_triggeredEffect;
  bool m_isParented = false;
  int m_locatorIndex = -1;  // index of the effect's place on the character's body; below 0: its feet
  WORDS(m_id, m_effect)
  FIELDS(m_id, m_effect, m_triggeredEffect, m_isParented, m_locatorIndex)
};

ENUM(TranslationDisplayType, Raw, AsPercentage, DifferenceWithBasePerc)
// A number in a skill's description, read from a field of the skill.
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

// A level of a node in the skill tree.
struct SkillTreeNodeLevelData {
  SmallCount m_level;
  // A change replaces what lower levels change in the same part of the skill.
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
  bool m_containsMultiAbilities = false;
  // Using the skill runs a sequence; passives run by themselves when their conditions hold.
  std::vector<SkillFunctionalData> m_sequences, m_passives;
  std::vector<StateFunctionalData> m_states;
  // When the skill's animation reaches each point, as a share of its length.
  std::map<SkillAnimationPointType, float> m_animPoints;
  std::vector<SkillVisualEffectData> m_visualEffects;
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
SkillComponent findComponent(SkillData&, std::string_view id);

// Gives default values to actions and conditions that have none.
void fillMissingValues(SkillData&);

// Adds the levels of a skill tree's node that the content leaves out, with interpolated values.
void fillMissingLevels(std::vector<SkillTreeNodeLevelData>&);

// Changes a part of the skill, and enables that part.
void applyChange(const SkillChangeData&, SkillData&);

// Throws if the skill has errors, such as a reference to a missing part.
void checkSkill(const SkillData&);
}  // namespace data
