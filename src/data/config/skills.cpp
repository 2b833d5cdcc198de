#include "data/config/skills.h"

#include <map>

#include "data/enums/skill_type.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigSkills {
namespace {
const bool registeredAtStart = registerTableToCheck<SharedData>(SharedData::table);

std::vector<SharedData> readSkills() {
  std::vector<SharedData> skills(namesOf(SkillType{}).size());
  for (auto& skill : resources().table<SharedData>(SharedData::table)) skills.at(size_t(skill.m_id)) = skill;
  return skills;
}
}  // namespace

const SharedData& SHARED_DATA(SkillType skill) {
  static const auto skills = readSkills();
  return skills.at(size_t(skill));
}

const BossSummonerSkillSharedData& BOSS_SUMMONER_SKILL(SkillType type) {
  using enum SummonTrigger;
  static const std::map<SkillType, BossSummonerSkillSharedData> skills{
      {SkillType::BossLeader, {Health, 0.6f, false, 4}},
      {SkillType::BossBreeder, {TimeInterval, 0.5f, false, 1}},
      {SkillType::BossEscaper, {Health, 0.6f, true, 4}},
      {SkillType::BossBreederEscaper, {TimeInterval, 1, true, 1}}};
  static const BossSummonerSkillSharedData none;
  const auto found = skills.find(type);
  return found == skills.end() ? none : found->second;
}
}  // namespace App::ConfigSkills
