#include "screens/squad/squad_panel.h"

#include <algorithm>
#include <cmath>

#include "core/motion/animate_tween.h"
#include "data/config/ui.h"
#include "data/economy/squad.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/rows.h"
#include "view/audio/audio_system.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingInventoryMenu)

using data::FeatureType, data::L;

void SlidingInventoryMenu::enabled() {
  ISlidingPanel::enabled();
  refreshAfter(GameLogic::collectionEvents().SquadStatUpped, GameLogic::collectionEvents().PerkUpgraded,
               GameLogic::collectionEvents().ItemEquipped, GameLogic::collectionEvents().ItemInspected,
               GameLogic::playerEvents().ResourcesGained, GameLogic::playerEvents().PotionsGained,
               GameLogic::playerEvents().RewardConsumed, GameLogic::playerEvents().FeatureUnlocked,
               GameLogic::gameplayEvents().GameplayStarted);
  on(BerserkCandy->OnUseConsumable, &SlidingInventoryMenu::OnUseConsumable);
}

// Opens the tab that was open when the panel closed; at first, the one for the squad's attack.
void SlidingInventoryMenu::onPreShow() {
  ISlidingPanel::onPreShow();
  setActiveTabIndex(m_activeTabIdx);
}

std::string SlidingInventoryMenu::title() const { return L("PERKS_TITLE"); }

void SlidingInventoryMenu::setActiveTabIndex(int index) {
  markTabOpen(std::clamp(index, 0, ITEMS_TAB_INDEX), data::MenuContentType::SquadBuffsContent);
  reconstructContent();
}

void SlidingInventoryMenu::reconstructContent() {
  const bool uses = m_activeTabIdx == ITEMS_TAB_INDEX;
  m_upgradesSectionToggle->setActive(!uses);
  m_consumablesSectionToggle->setActive(uses);
  if (!uses) MainCell->initialize(data::squadStats[size_t(m_activeTabIdx)].stat);
  onRefresh();
  layOutCanvasNow(object());
  fitHeight();
  m_scrollRect->scrollToShare({0, 1});
}

// Fits the panel's height to the open tab. Call this only when a tab opens: buttons must not move while the
// player buys.
void SlidingInventoryMenu::fitHeight() {
  constexpr float highest = 1196, below = 16;
  SceneObject& panel = *m_contentMenu->m_panel;
  const float from = sizeOf(panel).y, around = from - sizeOf(m_scrollRect->object()).y;
  const float page = around + sizeOf(*VerticalGroup).y + below;
  const float to = m_activeTabIdx == ITEMS_TAB_INDEX ? highest : std::min(page, highest);
  const bool isSeen = !Binder::System<MenuSystem>->InTransition();
  start(m_growing, AnimateTween(this, isSeen ? App::ConfigUi::SLIDING_PANEL_ENTRY_DURATION : 0,
                                [&panel, from, to](float share) {
                                  panel.rect->offsetMax.y = std::lerp(from, to, share);
                                }));
}

void SlidingInventoryMenu::onRefresh() {
  for (size_t tab = 0; tab < data::squadStats.size(); ++tab)
    TabRow->tab(tab)->UpdateIfFeatureIsUnlocked(data::squadStats[tab].feature);
  PerkCountText->text = BigNumberFormatter::NumberToString(
      GameLogic::player().wallet.getResourceAmount(data::ResourceType::Perk), 0, true);
  if (m_activeTabIdx == ITEMS_TAB_INDEX) return BerserkCandy->Initialise(ConsumableType::BerserkCandy);
  MainCell->refresh();
  ReconstructPerkCells();
}

// Lists the perks of the open tab's stat: the unlocked ones and the next locked one.
void SlidingInventoryMenu::ReconstructPerkCells() {
  const auto type = data::squadStats[size_t(m_activeTabIdx)].type;
  std::vector<std::string> shown;
  if (isUnlocked(FeatureType::SquadStats_Perks)) {
    for (auto* row : GameLogic::database<data::SquadStatUpgradeDatabase>().GetAllForStatType(type)) {
      shown.push_back(row->m_id);
      if (!GameLogic::Binder::SquadPerkSystem->HasEnoughLevelToUnlock(row->m_id, type)) break;
    }
  }
  m_perksLockedToggle->setActive(shown.empty());
  m_perksLockedText->text = requiredDistrictText(FeatureType::SquadStats_Perks);
  makeRows(m_perkItemCellList, shown.size(), *VerticalGroup, "Prefabs/UI/Squad/PerkItemCell");
  for (size_t i = 0; i < shown.size(); ++i) m_perkItemCellList[i]->Initialise(shown[i], type, i % 2 == 1);
}

void SlidingInventoryMenu::update() {
  ISlidingPanel::update();
  if (m_activeTabIdx != ITEMS_TAB_INDEX || clock().unscaledTime < m_nextCooldownRefresh) return;
  m_nextCooldownRefresh = clock().unscaledTime + m_consumableCooldownRefreshInterval;
  BerserkCandy->Initialise(ConsumableType::BerserkCandy);
}

void SlidingInventoryMenu::OnUseConsumable(ConsumableType) {
  if (!m_using.running()) start(m_using, UseConsumableRoutine());
}

// Plays the potion's animation while the fight waits. Then starts the frenzy if a monster is still alive.
Routine<> SlidingInventoryMenu::UseConsumableRoutine() {
  const Token silence = playScreenMusic();
  // Until the panel has closed: the frenzy can start earlier, and this routine then ends.
  holdWhileShown(keepWorldLoud());
  {
    const Token input = Binder::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition),
                fightWaits = GameLogic::holdFight();
    const auto drinks = BerserkCandy->object().findHere<Animator>();
    drinks->play("Drink");
    co_await next(drinks->left, [](const StateChange& left) { return left.state == "Drink"; });
    playSound(data::AudioSourceType::SfxBerserk_Activation_Frame_Out);
  }
  _Close();
  const auto run = GameLogic::activeRun();
  if (!run || run->IsDead()) co_return;  // there is no living monster that could get into a frenzy
  const auto rage = GameLogic::Binder::BerserkSystem;
  rage->StartBerserk();
  // Wait here: the music must stay off until the frenzy starts with its own music.
  co_await until([rage] { return !rage || !rage->BerserkWillBecomeActive(); });
}
}  // namespace PlayerView
