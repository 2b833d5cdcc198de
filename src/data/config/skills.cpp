#include "data/config/skills.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigSkills {
namespace {
const bool described = describeTable<SharedData>(SharedData::table);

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
}  // namespace App::ConfigSkills
