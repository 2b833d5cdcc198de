#include "screens/hunts/guest.h"

#include <cmath>

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_texts.h"
#include "data/world/boss_hunts.h"
#include "engine/formats/text.h"
#include "engine/scene/scene_object.h"
#include "player/tables/database.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/hunts.h"
#include "ui/widgets/family_bonus.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
DEFINE_COMPONENT(HuntFamily)
DEFINE_COMPONENT(NextHunt)
DEFINE_COMPONENT(EventsNoCurrentAvailable)

using data::L, online::BossHuntEventModel;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

// Returns the text of the hunt's story. If the hunt's name has the text key HUNT_01_NAME, its story has the
// key HUNT_01_STORY.
std::string storyOf(const BossHuntEventModel& hunt) {
  const std::string_view name = hunt.Data.StringId;
  return L(StringUtils::Format("{0}_STORY", name.substr(0, name.rfind('_'))));
}

std::string bossPointsWithIcon(double points) {
  return IconLocaliser::FormatIcon("bosspoints_icon") + " " +
         BigNumberFormatter::NumberToString(points, 2, false, true);
}

Colour milestoneCardColour(int epicBuffs) { return epicBuffs > 0 ? Colour::named("epic") : Colour(); }

namespace {
// Returns the text of one of the hunt's rules, with its numbers filled in.
std::string describeRule(const data::EventRuleEffectData& rule) {
  const auto& effects = GameLogic::database<data::SkillEffectDatabase>();
  std::vector<std::string> numbers;
  for (auto& value : rule.m_translatedStringVals) {
    const bool isRaw = value.m_translationDisplayType == data::TranslationDisplayType::Raw;
    const double number = data::numbersOf(value, rule, {}, effects).base;
    // A share such as 0.2 becomes 20: the text itself has the percent sign.
    numbers.push_back(BigNumberFormatter::NumberToString(isRaw ? number : number * 100, 0));
  }
  const std::vector<TextArgument> arguments(numbers.begin(), numbers.end());
  return L(rule.m_translateStringIdDescription, std::span<const TextArgument>(arguments));
}
}  // namespace

void showRules(SceneObject& lines, const BossHuntEventModel& hunt) {
  const auto* details = BossHuntEventUtils::detailsOf(hunt);
  for (auto& line : lines.children()) {
    const size_t place = line->siblingIndex();
    const auto* rule = details && place < details->m_modifierIds.size()
                           ? GameLogic::tableRow<data::EventRuleEffectDatabase>(details->m_modifierIds[place])
                           : nullptr;
    line->setActive(rule != nullptr);
    if (!rule) continue;
    line->findDescendant("Icon")->findHere<Image>()->sprite = rule->m_perkImageId;
    line->findDescendant("Text")->findHere<SmartText>()->text = describeRule(*rule);
  }
}

void HuntFamily::showBonuses(const BossHuntEventModel& hunt) {
  const std::string family = hunt.Data.CategoryId;
  Icon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByCategory(family);
  if (const auto plate = object().findHere<Image>())
    plate->colour = MonsterVisualUtils::GetCategoryColorsByCategory(family).Primary;
  Name->text = L(MonsterVisualUtils::FormatCategory(family));
  const auto* gains = BossHuntEventUtils::detailsOf(hunt);
  const auto say = [gains](SmartText& where, const char* icon, float data::BossHuntDetailsData::*gain) {
    where.text =
        IconLocaliser::FormatIcon(icon) + CategoryUtils::FormatBonusAsString(gains ? gains->*gain : 0);
  };
  say(*Attack, "stat_atk_icon", &data::BossHuntDetailsData::m_categoryBonusAmountAttackDamage);
  say(*Skill, "stat_skillatk_icon", &data::BossHuntDetailsData::m_categoryBonusAmountSkillDamage);
  say(*Health, "stat_health_icon", &data::BossHuntDetailsData::m_categoryBonusAmountMaxHealth);
}

void NextHunt::created() {
  if (SmartText::showsSamples) setEnabled(false);
}
void NextHunt::enabled() {
  // Make update() fill the page in any case: -1 is neither the id of a hunt nor 0, which stands for no hunt.
  m_event = -1;
  update();
}

void NextHunt::update() {
  const auto next = BossHuntEventUtils::GetNextBossHuntEvent();
  const int event = next ? next->Data.EventID : 0;
  if (std::exchange(m_event, event) != event) {
    m_nextEventGroup->setActive(next != nullptr);
    m_noEventGroup->setActive(!next);
    if (next) show(*next);
  }
  if (next) m_nextEventTimerText->text = MenuHelpers::clockIconAndTimeUntil(next->StartTime);
}

void NextHunt::show(const BossHuntEventModel& hunt) {
  using namespace MonsterVisualUtils;
  const std::string guest = hunt.Data.MonsterId;
  ShowMonsterName(*m_nextEventMonsterLogoRes, guest);
  m_nextEventMonsterIcon->sprite =
      isBehindCurtain ? GetMonsterFullSprite(guest) : GetMonsterProfilePortraitSprite(guest);
  Family->showBonuses(hunt);
}

void EventsNoCurrentAvailable::update() {
  NextHunt::update();
  const auto panel = object().findHereOrAbove<MenuContent>();
  if (panel && panel->isOnTop() && BossHuntEventUtils::GetActiveBossHuntEvent())
    replaceTopMenu(menus::JoinBossHunt{});
}
}  // namespace PlayerView
