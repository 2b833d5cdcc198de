#include "screens/monsters/collection.h"

#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/motion/tween.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/commands/gameplay.h"
#include "fight/squad/switch_character.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/gameplay_holds.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/summon_commands.h"
#include "player/profile/player.h"
#include "ui/openings/popups.h"
#include "ui/openings/summons.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/audio/soundtrack.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingMonsterCollectionPanel)

void SlidingMonsterCollectionPanel::enabled() {
  auto& collection = GameLogic::collectionEvents();
  refreshAfter(collection.MonsterSummoned, collection.MonsterLevelUp, collection.MonsterEvoUp,
               collection.MonsterEvoTierUp, collection.EvoMaterialsGained,
               GameLogic::playerEvents().PotionsGained, GameLogic::playerEvents().FeatureUnlocked);
  on(TabRow->chosen, &SlidingMonsterCollectionPanel::onTabOpened);
  // The buttons of a card would stay behind while the card leaves with its page.
  on(m_categoryGroupContainer->m_monsterCollectionScrollSnap->object().findHere<ScrollRect>()->dragBegins,
     &SlidingMonsterCollectionPanel::closeViewSwapButton);
}

void SlidingMonsterCollectionPanel::onTabOpened(int tab) {
  m_categoryGroupContainer->SetActiveState(tab == menus::MonsterCollection::Monsters, true);
}

void SlidingMonsterCollectionPanel::closeViewSwapButton() { m_viewSwapButton->close(); }

void SlidingMonsterCollectionPanel::RefreshSquadAndMonsterList() {
  TabRow->open(menus::MonsterCollection::Monsters);
  onTabOpened(menus::MonsterCollection::Monsters);
  onRefresh();
}

// ---- Opening, updating and closing the collection

void SlidingMonsterCollectionPanel::onPreShow() {
  if (!m_viewSwapButton)
    m_viewSwapButton = resources()
                           .instantiate("UI/Growth/ViewSwap", object(), false)
                           ->findHere<MonsterCollectionCardViewSwapButton>();
  holdWhileShown(
      CharacterProfile3DHandler::of(scene()).Show(CharacterProfile3DHandler::ProfileType::MonsterCollection));
  holdWhileShown(GameLogic::holdFight());
  holdWhileShown(GameLogic::gameplayHolds().squadMustStay.hold());
  holdWhileShown(playScreenMusic(data::AudioSourceType::Music_Gacha_Summoning_Loop));
  playSound(data::AudioGroupType::SfxGrpUi_BookOpen);
  TabRow->open(m_shown.tab);
  m_squadBonus->Refresh(true);
  layOutCanvasNow(object());  // the cards choose their pictures by their shape
  onTabOpened(m_shown.tab);
  onRefresh();
  start(m_greeting, m_squadPanel->letSquadCheer());
}

void SlidingMonsterCollectionPanel::onRefresh() {
  m_viewSwapButton->close();
  m_categoryGroupContainer->Refresh();
  m_squadPanel->InitialiseSquad(!m_swappingCollectionMonster.empty());
  m_squadBonus->Refresh(false);
}

// If a monster is about to join the squad, waits until it has joined. If the screen closed earlier, the
// monster would not join.
Routine<> SlidingMonsterCollectionPanel::onHide() {
  co_await until([this] { return !m_swapping.running(); });
  playSound(data::AudioGroupType::SfxGrpUi_BookClose);
}

void SlidingMonsterCollectionPanel::onCleanup() {
  m_greeting.stop();
  m_viewSwapButton->close();
  m_swappingCollectionMonster.clear();
  refreshSwapMode();
  m_squadPanel->clearStage();
}

// ---- Taps on a monster's card

void SlidingMonsterCollectionPanel::onCardClicked(Ref<MonsterCollectionCard> card) {
  if (card == m_monsterSwapCard) return;
  if (card->look().isOwned) {
    m_viewSwapButton->open(*card);
  } else if (card->look().CanSummon && !m_summoning.running()) {
    start(m_summoning, SummonRoutine(card->monster()));
  }
}

Routine<> SlidingMonsterCollectionPanel::SummonRoutine(std::string monsterId) {
  const auto summoned = co_await GameLogic::execute(GameLogic::CmdSummonMonster(monsterId));
  if (summoned.Data().empty()) co_return;
  co_await showAboveUntilClosed(menus::SummonCeremony{.rewards = summoned.Data()});
  RefreshSquadAndMonsterList();
}

// ---- Putting a monster into the squad

void SlidingMonsterCollectionPanel::EnterSwapMode(const std::string& monster) {
  m_swappingCollectionMonster = monster;
  m_monsterSwapCard->Initialise(monster);
  m_comesIn->sprite = MonsterVisualUtils::GetMonsterFullSprite(monster);
  refreshSwapMode();
}

void SlidingMonsterCollectionPanel::_ExitSwapMode() {
  m_swappingCollectionMonster.clear();
  refreshSwapMode();
}

// During an exchange, only the back key closes the collection.
void SlidingMonsterCollectionPanel::refreshSwapMode() {
  const bool swaps = !m_swappingCollectionMonster.empty();
  m_contentMenu->setCloseButtonVisibility(!swaps);
  m_swapModePanel->setActive(swaps);
  m_monsterSwapCard->object().rect->aside = {};
  m_categoryGroupContainer->SetActiveState(
      !swaps && TabRow->indexOfOpenTab() == menus::MonsterCollection::Monsters, false);
  TabRow->object().setActive(!swaps);
  m_squadPanel->InitialiseSquad(swaps);
}

void SlidingMonsterCollectionPanel::_SquadSwapButtonClicked(int slot) {
  if (!m_swapping.running()) start(m_swapping, MonsterSwapRoutine(size_t(slot)));
}

Routine<> SlidingMonsterCollectionPanel::MonsterSwapRoutine(size_t slot) {
  constexpr double flight = 0.2;
  SceneObject& card = m_monsterSwapCard->object();
  const Vector3 way = centreOf(m_squadPanel->slot(slot)) - centreOf(card);
  const float scale = card.parent()->world().scale.x;
  co_await Sequence()
      .then(slideToOffset(card, {way.x / scale, way.y / scale}, flight, Easing::Function::LINEAR))
      .start(object());
  // If monsters are just being switched in the fight, wait until that has ended.
  co_await until([] { return !GameLogic::IsSwapping(); });
  GameLogic::CmdSwapWithCollection(m_squadPanel->GetMonsterInSlot(slot), m_swappingCollectionMonster);
  _ExitSwapMode();
  onRefresh();
}
}  // namespace PlayerView
