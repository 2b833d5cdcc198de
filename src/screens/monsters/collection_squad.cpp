#include "screens/monsters/collection_squad.h"

#include "data/characters/prefabs.h"
#include "data/economy/squad_stats.h"
#include "data/localisation/icon_localiser.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "screens/monsters/collection.h"
#include "ui/openings/monsters.h"
#include "ui/widgets/family_bonus.h"
#include "ui/widgets/monster_visuals.h"
#include "view/profile/avatar_frame.h"
#include "view/profile/character_locator_slot.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(MonsterCollectionSquadIconTall)
DEFINE_COMPONENT(MonsterCollectionSquadPanel)
DEFINE_COMPONENT(SquadBonus)

using data::BaseStat;

// ---- A squad member

int MonsterCollectionSquadIconTall::PanelId() const { return int(object().siblingIndex()); }

void MonsterCollectionSquadIconTall::Initialise(const GameLogic::MonsterInstanceData* monster,
                                                bool swapping) {
  m_data = monster ? GameLogic::player().collection.GetOwnedMonsterById(monster->Id()) : nullptr;
  m_swapping = swapping;
  object().setActive(monster || swapping);
  Swap->setActive(swapping);
  m_evoLvlStats->object().setActive(monster);
  if (monster) m_evoLvlStats->Initialise(*monster);
}

void MonsterCollectionSquadIconTall::ProfileView() {
  if (m_swapping)
    object().findHereOrAbove<SlidingMonsterCollectionPanel>()->_SquadSwapButtonClicked(PanelId());
  else if (m_data)
    openAbove(menus::MonsterProfile{.monster = m_data});
}

// ---- The panel that shows the whole squad

void MonsterCollectionSquadPanel::InitialiseSquad(bool swapping) {
  const auto squad = MonsterUtils::GetSquadMonsters(GameLogic::player());
  SceneObject& stage = *CharacterProfile3DHandler::of(scene()).MonsterCollectionProfile;
  stage.findWithin<AvatarFrameCamera>(true)->m_frame = m_stageFrame;
  const auto places = stage.findAllWithin<CharacterLocatorSlot>(true);
  for (size_t i = 0; i < data::squadSize; ++i) {
    const auto* monster = i < squad.size() ? squad[i] : nullptr;
    slot(i).findHere<MonsterCollectionSquadIconTall>()->Initialise(monster, swapping);
    if (monster)
      places[i]->SetMonster(data::prefabOf(monster->Id()), monster->EvoTier());
    else
      places[i]->Clear();
  }
}

void MonsterCollectionSquadPanel::clearStage() {
  SceneObject& stage = *CharacterProfile3DHandler::of(scene()).MonsterCollectionProfile;
  for (auto& place : stage.findAllWithin<CharacterLocatorSlot>(true)) place->Clear();
}

Routine<> MonsterCollectionSquadPanel::letSquadCheer() {
  constexpr double begins = 0.2, next = 0.28;
  co_await unscaledSeconds(begins);
  const SceneObject& stage = *CharacterProfile3DHandler::of(scene()).MonsterCollectionProfile;
  for (const Ref<CharacterLocatorSlot> place : stage.findAllWithin<CharacterLocatorSlot>(true)) {
    if (!place || !place->IsOccupied()) continue;
    place->CharacterView()->Animation->SendTrigger(CharacterAnimationTrigger::CHEER);
    co_await unscaledSeconds(next);
  }
}

std::string MonsterCollectionSquadPanel::GetMonsterInSlot(size_t index) const {
  const auto squad = MonsterUtils::GetSquadMonsters(GameLogic::player());
  return index < squad.size() ? squad[index]->Id() : "";
}

// ---- Bonuses of the squad

void SquadBonus::_Explain() { openSquadBonusTooltip(object(), "", *Attack, *Skill, *Health); }

void SquadBonus::Refresh(bool clearsOldColours) {
  struct Row {
    BaseStat stat;
    Ref<SmartText> text;
    std::string plain,  // icon beside a bonus that has not changed
        changed;        // start of the icon's name if the bonus has changed; "up" or "down" is added
  };
  const std::array<Row, 3> rows{
      {{BaseStat::AttackDamage, Attack, "stat_atk_icon", "stat_atk_icon_bonus_"},
       {BaseStat::SkillDamage, Skill, "stat_skillatk_icon", "stat_skillatk_bonus_"},
       {BaseStat::MaxHealth, Health, "stat_health_icon", "stat_health_icon_bonus_"}}};
  static const Colour better = Colour::named("green"), worse{1, 0.69f, 0.66f, 1};
  bool isBetter = false;
  for (size_t i = 0; i < rows.size(); ++i) {
    const auto& [stat, text, plain, changed] = rows[i];
    const double now = MonsterUtils::GetSquadMultipler(GameLogic::player(), stat);
    const double before = std::exchange(m_last[i], now);
    if (before == now && !clearsOldColours) continue;
    const std::string number = MonsterVisualUtils::FormatSquadBonusAsString(now);
    const bool isSame = before == -1 || before == now;
    const std::string way = before < now ? "up" : "down";
    text->text = isSame ? IconLocaliser::FormatIcon(plain) + number
                        : IconLocaliser::FormatIcon(changed + way) + number +
                              IconLocaliser::FormatIcon("arrow_bonus_" + way);
    text->colour = isSame ? Colour() : before < now ? better : worse;
    isBetter |= !isSame && before < now;
  }
  if (isBetter) object().findHere<Animator>()->play("SquadBonusBump");
}
}  // namespace PlayerView
