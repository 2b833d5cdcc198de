#include "screens/map/dungeon_cells.h"

#include "data/config/ui.h"
#include "data/enums/rewards.h"
#include "engine/formats/bytes.h"
#include "engine/formats/utf8.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "ui/hud/hud_art.h"
#include "ui/openings/items.h"
#include "ui/openings/story.h"

namespace PlayerView {
DEFINE_COMPONENT(BossFightMenu)
DEFINE_COMPONENT(DungeonCell)
DEFINE_COMPONENT(DungeonEncounterCell)

Routine<> BossFightMenu::preShowRoutine(MenuEntry) {
  const auto run = GameLogic::activeRun();
  Title->text = run ? nameOfBoss(run->BossId) : "";
  co_return;
}

// ---- DungeonCell: a dungeon in the list

void DungeonCell::refresh(std::string dungeonId, bool unlocked) {
  constexpr std::array areas{"Training grounds", "Northern peaks", "Night woods", "Green meadows",
                             "Deep dungeons",    "Old forest",     "Marsh land",  "Stone keep",
                             "Salt flats",       "Ice plateau"};
  DungeonId = std::move(dungeonId);
  if (m_origBgSprite.empty()) m_origBgSprite = Background->sprite;
  Button->interactable = unlocked;
  LeftIcon->grey = unlocked ? 0 : 1;
  Background->sprite = unlocked ? m_origBgSprite : App::ConfigUi::pictures().RARITY_POPUP_TITLE_SPRITES[0];
  Title1->text = "AREA " + DungeonId;
  Title2->text = upperCase(areas[xxHash(DungeonId, 0) % areas.size()]);
  LockIcon->object().setActive(!unlocked);
  BossProgressionRoot->setActive(unlocked);
  BossRadialProgressionImage->fill = 0.5f;
}

void DungeonCell::onButtonClicked() { openAbove(menus::DungeonPopup{.DungeonId = DungeonId}); }

// ---- Things that a player can find in a dungeon

bool DungeonEncounterCell::PossibleFind::operator<(const PossibleFind& other) const {
  if (rarity != other.rarity) return rarity > other.rarity;
  if (!item || !other.item) return item && !other.item;
  return GameLogic::getItemOrderedIndex(item->Data->m_id) <
         GameLogic::getItemOrderedIndex(other.item->Data->m_id);
}

void DungeonEncounterCell::initialize(PossibleFind find) {
  m_find = std::move(find);
  for (auto& star : Stars->children()) star->setActive(false);
  Icon->object().setActive(!m_find.sprite.empty());
  Icon->sprite = m_find.sprite;
  Icon->grey = m_find.rankReached ? 0 : 1;
  RandomIconRoot->setActive(m_find.isRandom);
  RankRequirement->text = m_find.rank >= 1 ? "RANK " + std::to_string(m_find.rank) : "";
}

void DungeonEncounterCell::onButtonClicked() {
  using enum data::MenuContentType;
  const bool isWeapon = m_find.item && m_find.item->Type == data::ItemType::Weapon;
  openTooltip(object(), menus::ItemHint{.content = isWeapon ? WeaponItemTooltip : NonWeaponItemTooltip,
                                        .item = m_find.item.value_or(GameLogic::Item())});
}
}  // namespace PlayerView
