#include "screens/items/hero_menu.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/localisation/localisation_utility.h"
#include "fight/characters/character_instance.h"
#include "player/events/collection_events.h"
#include "player/game_state.h"
#include "player/items/owned_items.h"
#include "player/monsters/monster_utils.h"
#include "player/tables/database.h"
#include "screens/items/item_cells.h"
#include "screens/monsters/profile_panels.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/ui_util.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(HeroStatCell)
DEFINE_COMPONENT(HeroMenu)

using data::BaseStat, data::L;
using GameLogic::player;

void HeroStatCell::show(const std::vector<std::string>& columns, bool striped) {
  Bg->setActive(striped);
  TwoColumnsRoot->setActive(columns.size() == 2);
  ThreeColumnsRoot->setActive(columns.size() == 3);
  const SceneObject& shown = columns.size() == 2 ? *TwoColumnsRoot : *ThreeColumnsRoot;
  for (size_t i = 0; i < columns.size(); ++i) shown.children()[i]->findHere<SmartText>()->text = columns[i];
}

std::string HeroMenu::title() const {
  return ActiveTabIndex() == OPTIONS_TAB_INDEX ? "OPTIONS" : L("GROWTH_CHAMPIONS");
}

void HeroMenu::enabled() {
  auto& events = GameLogic::collectionEvents();
  refreshAfter(events.ItemEquipped, events.ItemInspected, events.MonsterLevelUp);
  on(TabButtons->chosen, &HeroMenu::showTabTitle);
}

void HeroMenu::onPreShow() {
  for (const int hidden : m_shown.HiddenTabIndices)
    TabButtons->tab(size_t(hidden))->object().setActive(false);
  TabButtons->open(m_shown.tab >= 0 ? m_shown.tab : std::max(0, TabButtons->indexOfOpenTab()));
  m_hero = GameLogic::activeMonster()->MonsterInstanceData->Id();
  onRefresh();
  UiUtil::ScrollToPosition(*Heroes, 0, 1);
}

void HeroMenu::onCleanup() {
  for (const int hidden : m_shown.HiddenTabIndices) TabButtons->tab(size_t(hidden))->object().setActive(true);
}

namespace {
// Returns how a monster looks in the list of all monsters. One that is not summoned yet is grey.
ThingLook lookOfMonster(const data::MonsterData& kind) {
  using namespace MonsterVisualUtils;
  const auto* owned = player().collection.GetOwnedMonsterById(kind.m_id);
  const bool isHere = owned && owned->IsSummoned();
  const int have = player().wallet.GetMonsterEvoMaterials(kind.m_id, data::EvoMaterialType::Common),
            need = MonsterUtils::GetSummoningCost();
  return {.picture = Sprite(GetMonsterProfilePortraitSprite(kind.m_id)),
          .name = GetMonsterNameFromID(kind.m_id),
          .colour = GetCategoryColorsByCategory(kind.m_category).Primary,
          .level = isHere ? std::to_string(owned->Level + 1) : "",
          .isGrey = !isHere,
          .progress = isHere ? -1 : float(have) / float(need),
          .progressText = std::to_string(have) + "/" + std::to_string(need)};
}
}  // namespace

void HeroMenu::onRefresh() {
  const auto& kinds = GameLogic::database<data::MonsterDatabase>();
  std::vector<const data::MonsterData*> heroes;
  for (auto& kind : kinds) heroes.push_back(&kind);
  std::ranges::stable_partition(
      heroes, [](auto* kind) { return MonsterUtils::IsMonsterSummoned(player(), kind->m_id); });
  showRows(*Heroes, heroes.size(), [&](SceneObject& cell, size_t i) {
    const auto thing = cell.findHere<Thing>();
    ThingLook look = lookOfMonster(*heroes[i]);
    look.isWorn = heroes[i]->m_id == m_hero;
    thing->show(look);
    thing->ClickCallback = [this, id = std::string(heroes[i]->m_id)] {
      if (!MonsterUtils::IsMonsterSummoned(player(), id)) return;
      m_hero = id;
      onRefresh();
    };
  });
  for (auto& slot : Slots->findAllWithin<ItemMenuIcon>()) {
    const auto type = slot->CompatibleItemType;
    slot->refresh(false, GameLogic::getEquippedItemOfType(player(), type),
                  GameLogic::getNumberOfUninspectedItems(player(), type));
    slot->object().findHere<Thing>()->ClickCallback = [type] { openAbove(menus::Items{.tab = int(type)}); };
  }

  constexpr std::pair<BaseStat, const char*> figures[]{
      {BaseStat::AttackDamage, "STAT_NAME_ATTACK_DAMAGE"},
      {BaseStat::MaxHealth, "STAT_NAME_MAX_HEALTH"},
      {BaseStat::MovementSpeed, "STAT_NAME_MOVEMENT_SPEED"},
      {BaseStat::CritChance, "STAT_NAME_CRIT_CHANCE"},
      {BaseStat::FootstepDamage, "STAT_NAME_FOOTSTEP_DAMAGE"}};
  const auto& monster = *player().collection.GetOwnedMonsterById(m_hero);
  showRows(*Stats, std::size(figures), [&](SceneObject& row, size_t i) {
    const auto [stat, name] = figures[i];
    const double base = monster.GetBaseStat(stat), value = monster.GetMonsterPermanentStat(stat);
    std::vector<std::string> columns{L(name), formatStat(stat, value)};
    if (value > base) columns.push_back("+" + formatStat(stat, value - base));
    row.findHere<HeroStatCell>()->show(columns, i % 2 == 0);
  });
}
}  // namespace PlayerView
