#include "screens/monsters/collection_card.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/enums/feature_type.h"
#include "data/localisation/icon_localiser.h"
#include "engine/content/call.h"
#include "engine/screens/rect.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/tables/database.h"
#include "screens/monsters/collection.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(MonsterLockedStateController)
DEFINE_COMPONENT(MonsterCollectionCard)
SPENDING_CALLS(MonsterCollectionCard, _Click)

using data::EvoMaterialType;

MonsterCardLook lookOfCard(const GameLogic::Player& player, const std::string& id) {
  const auto* monster = player.collection.GetOwnedMonsterById(id);
  MonsterCardLook look{.isOwned = monster && monster->IsSummoned(),
                       .CanSummon = MonsterUtils::CanSummonMonster(player, id)};
  if (!isUnlocked(data::FeatureType::Monster_Leveling)) return look;
  using enum BadgeTypes;
  if (look.isOwned) {
    look.isInSquad = player.squad.Loadout.contains(id);
    look.CanLevelUp = MonsterUtils::CanLevelUp(player, *monster);
    look.CanEnhance = MonsterUtils::CanAffordNextEnhancement(player, *monster);
  }
  look.badge = look.CanSummon                         ? Exclaimation
               : look.isOwned && monster->IsNewSummon ? New
               : look.CanLevelUp || look.CanEnhance   ? Tick
                                                      : None;
  return look;
}

namespace {
// Shows the monster's face or, if the image is clearly higher than wide as on slim phones, the whole monster.
void showMonster(Image& image, const std::string& id) {
  const Vector2 room = sizeOf(image.object());
  image.sprite = room.y > 1.25f * room.x ? MonsterVisualUtils::GetMonsterFullSprite(id)
                                         : MonsterVisualUtils::GetMonsterProfilePortraitSprite(id);
}
}  // namespace

void MonsterLockedStateController::Initialise(const std::string& id) {
  const auto& wallet = GameLogic::player().wallet;
  const int have = id.empty() ? 0 : wallet.GetMonsterEvoMaterials(id, EvoMaterialType::Common);
  const int need = MonsterUtils::GetSummoningCost();
  const bool isThere = !id.empty() && have >= need;
  m_comingSoonToggleToggle->setActive(id.empty());
  m_summonBanner->setActive(isThere);
  m_monsterNotOwnedToggle->setActive(!isThere);
  m_lockedIconToggle->setActive(!isThere);
  if (id.empty()) return;
  showMonster(*m_monsterImage, id);
  m_inProgressTextToggle->text =
      IconLocaliser::FormatIcon(MonsterVisualUtils::GetMaterialImageId(EvoMaterialType::Common)) + " " +
      std::to_string(have) + "/" + std::to_string(need);
  Fill->fill = need > 0 ? std::min(1.f, float(have) / float(need)) : 1;
}

void MonsterCollectionCard::Initialise(const std::string& id) {
  m_monster = id;
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(id);
  m_eventExclusiveBanner->setActive(monster && monster->m_eventExclusive);
  if (monster) {
    m_monsterBacking->sprite = MonsterVisualUtils::GetMonsterProfilePortraitBacking(id);
    m_monsterBacking->colour = MonsterVisualUtils::GetCategoryColorsByCategory(monster->m_category).Primary;
  }
  Refresh();
}

void MonsterCollectionCard::Refresh() {
  const GameLogic::Player& player = GameLogic::player();
  m_look = lookOfCard(player, m_monster);
  // A summon costs something, so `spends` makes the card ignore accidental taps. Other cards do not need
  // this, and could become grey for a moment when they appear.
  object().findHere<Button>()->spends = m_look.CanSummon;
  m_selected->setActive(m_look.isInSquad);
  if (!m_monster.empty()) showMonster(*m_monsterImage, m_monster);
  m_evoLvlStats->object().setActive(m_look.isOwned);
  m_lockedStateController->object().setActive(!m_look.isOwned);
  if (m_look.isOwned)
    m_evoLvlStats->Initialise(*player.collection.GetOwnedMonsterById(m_monster));
  else
    m_lockedStateController->Initialise(m_monster);
  m_badge->SetBadge(m_look.badge);
}

void MonsterCollectionCard::_Click() {
  if (const auto screen = object().findHereOrAbove<SlidingMonsterCollectionPanel>())
    screen->onCardClicked(this);
}
}  // namespace PlayerView
