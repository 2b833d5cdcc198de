#include "ui/hud/buff_icons.h"

#include <algorithm>
#include <cmath>

#include "data/config/ui.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/colour.h"
#include "engine/screens/controls.h"
#include "fight/buffs/buff.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/skills/status_effects.h"
#include "player/game_state.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(GameplayBuffIcon)
DEFINE_COMPONENT(GameplayBuffSystemUI)

namespace {
constexpr double outro = 0.6;  // seconds for which an icon blinks before it disappears

// Without an icon, the effect is not shown. Without a name, a tap on the icon does nothing.
struct Look {
  std::string_view icon, name = "";
};
Look buffLook(data::ActiveStatusEffectType type) {
  using enum data::ActiveStatusEffectType;
  static const std::map<data::ActiveStatusEffectType, Look> looks{
      {StatMod_AttackDamage, {"AttackDamageBuff", "STAT_NAME_ATTACK_DAMAGE"}},
      {StatMod_AttackSpeed, {"AttackSpeedBuff", "STAT_NAME_ATTACK_SPEED"}},
      {StatMod_MovementSpeed, {"MoveSpeedBuff", "STAT_NAME_MOVEMENT_SPEED"}},
      {StatMod_SkillDamage, {"SkillDamage", "STAT_NAME_SKILL_DAMAGE"}},
      {StatMod_SkillArmour, {"Damage"}},
      {StatMod_XpBonus, {"Damage"}},
      {StatMod_Agro, {"Damage"}},
      {StatMod_FootStepDamage, {"Damage", "STAT_NAME_FOOTSTEP_DAMAGE"}},
      {StatMod_MaxHealth, {"MaxHealthBuff", "STAT_NAME_MAX_HEALTH"}},
      {StatMod_CritChance, {"CritHitChance", "STAT_NAME_CRIT_CHANCE"}},
      {StatMod_CritDamage, {"CritHitDamage", "STAT_NAME_CRIT_VALUE"}},
      {StatMod_SplashDamage, {"SplashDamageBuff", "STAT_NAME_SPLASH_DAMAGE"}},
      {StatMod_SplashArea, {"SplashDamageRadiusBuff"}},
      {StatMod_SoftCurrencyBonusEnemies, {"SoftCurrencyBuff", "STAT_NAME_GOLD_FROM_ENEMIES"}},
      {StatMod_DodgeChance, {"DodgeChance", "STAT_NAME_DODGE_CHANCE"}},
      {Condition_Stun, {"Stun", "STUNNED"}},
      {Condition_Silence, {"Silence", "SILENCED"}},
      {Condition_Uninterruptible, {"Immunity"}},
      {Condition_Immunity, {"Immunity"}}};
  const auto found = looks.find(type);
  return found == looks.end() ? Look() : found->second;
}

std::string asPercent(float modifier) {
  const double percent = std::round(modifier * 100);
  return BigNumberFormatter::withPercentSign((percent > 0 ? "+" : "") +
                                             BigNumberFormatter::NumberToString(percent, 0));
}
// Returns a text such as "Attack +20%".
std::string describeBuff(std::string_view name, float modifier) {
  if (name.empty()) return "";
  return data::L(name) + (modifier == 0 ? "" : " " + asPercent(modifier));
}
std::string asCount(int count) { return count > 1 ? "x" + std::to_string(count) : ""; }

std::string textOf(const GameLogic::CharacterInstance& character, const GameLogic::Buff& buff) {
  if (buff.HudShowStacked && buff.HudShowModifier) {
    const float total = GameLogic::getTotalBuffModifierFromSource(character, buff.Source);
    return total > 0 ? asPercent(total) : "";
  }
  if (buff.HudShowStacked) return asCount(GameLogic::getNumberOfBuffsFromSource(character, buff.Source));
  return buff.HudShowModifier ? asPercent(buff.TotalModifier()) : "";
}

// Adds signs for the character's status effects. Effects with the same id share one sign.
void addEffects(const GameLogic::CharacterInstance& character, std::vector<BuffSign>& signs) {
  struct Sum {
    int count = 0;
    float value = 0;
  };
  std::map<std::string, Sum> sums;
  for (auto& effect : character.StatusEffects) {
    const auto& what = *effect->StatusEffect;
    const bool isRage = what.Origin == GameLogic::StatusEffectOriginEnum::BERSERK;
    if ((what.Duration <= 0 && !isRage) || effect->IsCompleted()) continue;
    const Look look = buffLook(what.Type);
    const Sprite icon(look.icon.empty() ? "" : Binder::ArtResources->SkillNodeIcons.GetSpriteById(look.icon));
    if (icon.empty()) continue;
    using enum data::ActiveStatusEffectType;
    const bool hinders = what.Value < 0 || what.Type == Condition_Stun || what.Type == Condition_Silence;
    const std::string id = "effect " + what.Data.m_id;
    Sum& sum = sums[id];
    const bool isSame = sum.count++ > 0;
    sum.value += what.Value;
    const float remaining = what.Duration > 0 ? effect->TimeRemaining() : 0,
                left = what.Duration > 0 ? effect->TimeRemainingNormalized() : 0;
    if (!isSame) {
      signs.push_back({id, icon, "", describeBuff(look.name, what.Value), left, remaining, hinders});
      continue;
    }
    BuffSign& sign = *std::ranges::find(signs, id, &BuffSign::id);
    sign.text = asCount(sum.count);
    sign.meaning = describeBuff(look.name, sum.value);
    if (remaining < sign.remaining) {
      sign.remaining = remaining;
      sign.fill = left;
    }
  }
}

void addBuffs(const GameLogic::CharacterInstance& character, std::vector<BuffSign>& signs) {
  std::vector<const void*> stacked;
  for (auto& buff : character.Buffs) {
    if (buff->HudSprite.empty()) continue;
    if (buff->HudShowStacked) {  // buffs from the same source share one icon
      if (std::ranges::count(stacked, buff->Source)) continue;
      stacked.push_back(buff->Source);
    }
    signs.push_back({"buff " + std::to_string(reinterpret_cast<uintptr_t>(buff->HudShowStacked ? buff->Source
                                                                                               : buff.get())),
                     buff->HudSprite, textOf(character, *buff), "", buff->getNormalizedProgress(),
                     buff->HudHideTimer ? 0 : buff->TimeRemaining});
  }
}

void addConditions(const GameLogic::CharacterInstance& character, std::vector<BuffSign>& signs) {
  const auto& icons = App::ConfigUi::pictures().CHARACTER_CONDITION_ICONS;
  for (const auto condition : App::ConfigUi::HUD_VISIBLE_CHARACTER_CONDITION_STACKS) {
    const int count = GameLogic::getNumberOfBuffsWithCondition(character, condition);
    if (count > 0 && icons.contains(condition))
      signs.push_back({.id = std::string(nameOf(condition)),
                       .icon = icons.at(condition),
                       .text = "x" + std::to_string(count),
                       .hinders = true});
  }
}
}  // namespace

std::vector<BuffSign> buffSignsOf(const GameLogic::CharacterInstance& character) {
  std::vector<BuffSign> signs;
  addEffects(character, signs);
  addBuffs(character, signs);
  addConditions(character, signs);
  return signs;
}

void GameplayBuffIcon::enabled() { on(object().findHere<Button>()->onClick, &GameplayBuffIcon::onClicked); }
void GameplayBuffIcon::onClicked() {
  if (!m_meaning.empty()) openTooltip(object(), menus::Hint{.text = m_meaning});
}

void GameplayBuffIcon::begin(const BuffSign& sign) {
  object().setActive(true);
  m_ends = false;
  IconActive->sprite = sign.icon;
  Hinders->setActive(sign.hinders);
  object().findHere<Image>()->colour = sign.hinders ? Colour{1, 0.62f, 0.62f} : Colour();
  object().findHere<Animator>()->play("GameplayBuffItemIntro");
  show(sign);
}

void GameplayBuffIcon::show(const BuffSign& sign) {
  m_meaning = sign.meaning;
  CoolDownImage->fill = sign.fill;
  MultiplierText->object().setActive(!sign.text.empty());
  if (!sign.text.empty()) MultiplierText->text = sign.text;
  const bool ends = sign.remaining > 0 && sign.remaining < outro && sign.text.empty();
  if (std::exchange(m_ends, ends) != ends)
    object().findHere<Animator>()->play(ends ? "GameplayBuffItemOutro" : "GameplayBuffItemIntro");
}

void GameplayBuffSystemUI::update() {
  const auto monster = GameLogic::activeMonster();
  if (!GameLogic::activeRun() || !monster) return;
  if (!(m_owner == monster)) {
    m_owner = monster;
    m_activeBuffs.clear();
    for (auto& icon : object().children()) icon->setActive(false);
  }
  auto signs = buffSignsOf(*monster);
  signs.resize(std::min(signs.size(), object().children().size()));
  std::erase_if(m_activeBuffs, [&](auto& shown) {
    if (std::ranges::count(signs, shown.first, &BuffSign::id)) return false;
    if (shown.second) shown.second->object().setActive(false);
    return true;
  });
  for (const BuffSign& sign : signs) {
    if (const auto shown = m_activeBuffs.find(sign.id); shown != m_activeBuffs.end()) {
      shown->second->show(sign);
      continue;
    }
    const auto& icons = object().children();
    const auto free = std::ranges::find_if(icons, [](auto& icon) { return !icon->isSwitchedOn(); });
    if (free == icons.end()) break;
    const auto icon = (*free)->template findHere<GameplayBuffIcon>();
    m_activeBuffs[sign.id] = icon;
    icon->begin(sign);
  }
}
}  // namespace PlayerView
