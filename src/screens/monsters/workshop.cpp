#include "screens/monsters/workshop.h"

#include "data/enums/audio_source_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/screens/rect.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/monsters/crafting.h"
#include "player/monsters/growth.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterEvoCraftMaterialSelectionArea)
DEFINE_COMPONENT(MonsterEvoMaterialCraftingArea)
DEFINE_COMPONENT(MonsterCraftPanel)
SPENDING_CALLS(MonsterCraftPanel, _Craft)

using data::EvoMaterialType, data::AudioSourceType, data::L, data::LI;
using GameLogic::player;
using State = Workbench::State;

namespace {
std::string nameOfRarity(EvoMaterialType rarity) {
  return MonsterVisualUtils::GetRarityFromTier(static_cast<int>(rarity));
}
// Returns the text in the colour of the rarity.
std::string tinted(const std::string& words, EvoMaterialType rarity) {
  return MenuHelpers::GetParameterColored(words, data::TextColourResources::GetColorFromRarity(rarity));
}
void showCount(MonsterMaterial& part, int count) {
  part.object().child("Amount")->findHere<SmartText>()->text = "x" + std::to_string(count);
}

// Opens the store as soon as the popup above the workshop has closed.
Routine<> openStoreAfterPopup() {
  co_await Binder::System<MenuSystem>->waitForMenuToBeClosed(menus::Info{}.menu);
  co_await openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
}
}  // namespace

// ---- Materials that the player has

void MonsterEvoCraftMaterialSelectionArea::Initialise(const GameLogic::MonsterInstanceData& monster,
                                                      const Workbench& bench, EvoMaterialType chosen) {
  using enum MonsterMaterialHolder::SelectionState;
  constexpr float fromSlotToSlot = 232;
  m_monsterPortrait->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(monster.Id());
  MonsterVisualUtils::ShowMonsterName(*m_monsterLogoHandler, monster.Id());
  m_evoTierList->SetLevel(monster.EvoEnhancement());
  m_moreToGoCalloutText->setTranslatedText(
      [icon = MonsterVisualUtils::GetMaterialImageId(bench.needed()), count = bench.neededCount()] {
        return LI("CRAFT_ENHANCEMENT_COUNTER", icon, count);
      });
  m_moreToGoArrow->rect->aside = {fromSlotToSlot * float(static_cast<int>(bench.needed()) - 1), 0};
  auto rarity = data::EvoMaterials::tiers.begin();
  for (auto& slot : m_materialList->findAllWithin<MonsterMaterialHolder>()) {
    slot->Initialise(monster.Id(), *rarity, bench.held(*rarity));
    slot->RefreshVisuals(*rarity == bench.needed() ? Crafted
                         : *rarity == chosen       ? Selected
                                                   : Selectable,
                         *rarity <= bench.needed());
    ++rarity;
  }
}

// ---- The workshop's crafting area

void MonsterEvoMaterialCraftingArea::InitialiseMaterials(const GameLogic::MonsterInstanceData& monster,
                                                         const Workbench& bench, EvoMaterialType chosen) {
  const auto [taken, made, gems] = bench.GetCraftingCost(chosen);
  m_craftingMaterial->Initialise(monster.Id(), chosen);
  m_resultingMaterial->Initialise(monster.Id(), bench.resultOf(chosen));
  showCount(*m_craftingMaterial, taken);
  showCount(*m_resultingMaterial, made);
}

void MonsterEvoMaterialCraftingArea::showOnlyPanel(const Ref<SceneObject>& shown) {
  for (auto& panel :
       {m_craftRect, m_enoughMaterialsRect, m_notEnoughMaterialsRect, m_notEnoughAfterCraftingRect})
    panel->setActive(panel == shown);
}

void MonsterEvoMaterialCraftingArea::SetCraftingState(const GameLogic::MonsterInstanceData& monster,
                                                      const Workbench& bench, EvoMaterialType chosen,
                                                      State state) {
  const auto exchange = bench.GetCraftingCost(chosen);
  switch (state) {
    case State::NA: return showOnlyPanel({});
    case State::ReadyToCraft:
      showOnlyPanel(m_craftRect);
      m_craftText->setTranslatedText([exchange, chosen, result = bench.resultOf(chosen)] {
        return L("CRAFT_PREVIEW_DESC", tinted(std::to_string(exchange.taken), chosen),
                 tinted(nameOfRarity(chosen), chosen), tinted(std::to_string(exchange.made), result),
                 tinted(nameOfRarity(result), result));
      });
      m_craftButton->SetState(SuperButton::ButtonState::CTA);
      // Ignore accidental taps only if they cost gems.
      m_craftButton->spends = exchange.gems > 0;
      if (exchange.gems > 0)
        say(*m_craftButton, "UI_PROMPT_CRAFT_PC_COST", exchange.gems);
      else
        say(*m_craftButton, "UI_PROMPT_CRAFT_PC_FREE");
      return;
    case State::NotEnoughMaterialsOnWindowOpen:
      showOnlyPanel(m_notEnoughMaterialsRect);
      m_notEnoughMaterialsText->setTranslatedText([rarity = bench.needed()] {
        return LI("CRAFT_NOT_ENOUGH_MATERIAL_ALL", MonsterVisualUtils::GetMaterialImageId(rarity),
                  nameOfRarity(rarity));
      });
      return;
    case State::NotEnoughMaterialsAfterCrafting:
      showOnlyPanel(m_notEnoughAfterCraftingRect);
      m_notEnoughAfterCraftingHelpText->setTranslatedText([rarity = chosen, count = exchange.taken] {
        return LI("CRAFT_NOT_ENOUGH_MATERIAL_CURRENT", MonsterVisualUtils::GetMaterialImageId(rarity),
                  nameOfRarity(rarity), count);
      });
      return;
    case State::CanEnhance:
      showOnlyPanel(m_enoughMaterialsRect);
      m_enoughMaterialsText->setTranslatedText([id = monster.Id()] {
        return L("CRAFT_ENHANCEMENT_READY_CALLOUT", MonsterVisualUtils::GetMonsterNameFromID(id));
      });
      m_enhanceButton->SetState(SuperButton::ButtonState::CTA);
      m_enhanceButton->setTranslatedText(enhanceLabel(monster));
  }
}

// ---- Opening, updating and closing the workshop

void MonsterCraftPanel::enabled() {
  ISlidingPanel::enabled();
  auto& collection = GameLogic::collectionEvents();
  on(collection.MonsterCraft, &MonsterCraftPanel::OnMonsterCraft);
  on(collection.MonsterEvoUp, &MonsterCraftPanel::closeAfterEvolution);
  on(collection.MonsterEvoTierUp, &MonsterCraftPanel::closeAfterEvolution);
  refreshAfter(collection.EvoMaterialsGained);
}

void MonsterCraftPanel::onPreShow() {
  ISlidingPanel::onPreShow();
  // The workshop can be opened without a monster, for example by a test script. Show the first monster then.
  if (!m_shown.monster) m_shown.monster = &player().collection.MonsterCollection.front();
  SetDefault();
  m_veil.complete();
  onRefresh();
}

void MonsterCraftPanel::onRefresh() {
  if (m_hammering.running()) return;
  m_chosen = makeWorkbench().suggestedRarityToCraftFrom(!player().progress.hasCompletedTutorial("Crafting"));
  show(true);
}

void MonsterCraftPanel::onCleanup() {
  SetDefault();
  m_shown = {};
}

void MonsterCraftPanel::SetDefault() {
  m_hammering.stop();
  m_lessonWaits.release();
  darkenBehindAnimation(0, 0.15);
  m_blockingPanel->rect->touchable = false;
  object().findHere<Animator>()->setTrigger("Default");
}

void MonsterCraftPanel::darkenBehindAnimation(float alpha, double seconds) {
  m_veil = Sequence().then(fadeTo(*m_blockingPanel, alpha, seconds)).start(object());
}

// Closes the workshop if no menu covers it, so that the monster's profile below can show the evolution.
void MonsterCraftPanel::closeAfterEvolution(Monster monster, const std::vector<GameLogic::Reward>&) {
  if (monster == m_shown.monster) start(m_leaving, closeIfOnTop());
}

// ---- Contents of the workshop

Workbench MonsterCraftPanel::makeWorkbench() const { return {player(), *m_shown.monster}; }

void MonsterCraftPanel::show(bool justOpened) {
  const Workbench bench = this->makeWorkbench();
  const GameLogic::MonsterInstanceData& monster = *m_shown.monster;
  const State state = bench.state(m_chosen, justOpened);
  if (state == State::NA) return m_craftingArea->showOnlyPanel({});
  m_selectableArea->Initialise(monster, bench, m_chosen);
  // While no materials are chosen, the workshop shows how to craft from the rarity `example`.
  const auto example = bench.needed() == EvoMaterialType::Common
                           ? EvoMaterialType::Rare
                           : static_cast<EvoMaterialType>(static_cast<int>(bench.needed()) - 1);
  const auto seen = m_chosen == EvoMaterialType::None ? example : m_chosen;
  // After crafting, go on showing what has been crafted until the monster needs more.
  if (justOpened || state != State::CanEnhance) m_craftingArea->InitialiseMaterials(monster, bench, seen);
  m_craftingArea->SetCraftingState(monster, bench, seen, state);
}

void MonsterCraftPanel::SelectMaterial(EvoMaterialType rarity) {
  const Workbench bench = this->makeWorkbench();
  if (m_hammering.running() || m_asking.running() || rarity == bench.needed()) return;
  if (bench.state(rarity, false) != State::CanEnhance) {
    playSound(AudioSourceType::SfxUi_ButtonGeneric);
    // The button now crafts from other parts: ignore a tap that comes before the player can see that.
    if (std::exchange(m_chosen, rarity) != rarity) m_craftingArea->m_craftButton->markActionChanged();
  }
  show(false);
}

// ---- Crafting parts

void MonsterCraftPanel::_Craft() {
  const Workbench bench = makeWorkbench();
  if (m_asking.running() || bench.state(m_chosen, false) != State::ReadyToCraft) return;
  const auto price = GameLogic::priceInGems(bench.GetCraftingCost(m_chosen).gems, {});
  if (canPay(price)) return start(m_asking, craft(bench.needsRarerThan(m_chosen)));
  openAbove(gemsNeeded(price, [] { GameLogic::execute(openStoreAfterPopup()); }));
}

Routine<> MonsterCraftPanel::craft(bool craftingUp) {
  co_await GameLogic::execute(
      GameLogic::CmdCraftMonsterMaterial(m_shown.monster->Id(), m_chosen, craftingUp));
}

void MonsterCraftPanel::OnMonsterCraft(Monster monster, bool) {
  if (monster != m_shown.monster) return;
  // A developer's command can craft while no material is chosen. Play no animation then.
  if (m_chosen == EvoMaterialType::None) return show(false);
  start(m_hammering, playCraftingAnimation());
}

// Plays the animation of the hammer that crafts the new material.
Routine<> MonsterCraftPanel::playCraftingAnimation() {
  // Seconds in Animations/UI/Workshop: when the last blow reveals the new material, and when the animation
  // ends.
  constexpr double done = 0.47, length = 0.85;
  const Workbench bench = this->makeWorkbench();
  const auto parts = Forge->findAllWithin<MonsterMaterial>(true);
  for (auto& part : parts) part->Initialise(m_shown.monster->Id(), m_chosen);
  m_resultingMaterialHolder->Initialise(m_shown.monster->Id(), bench.resultOf(m_chosen));
  for (int i = 0; auto& part : parts)
    if (part != m_resultingMaterialHolder)
      part->object().setActive(i++ < bench.GetCraftingCost(m_chosen).taken);

  const bool isLesson = player().progress.RunningTutorial == "Crafting";
  if (isLesson) m_lessonWaits = Binder::System<InputSystem>->disable(InputSystem::Layer::FtueTutorial);
  object().findHere<Animator>()->play("CraftingAnimation");
  m_craftingArea->showOnlyPanel({});
  m_blockingPanel->rect->touchable = true;
  darkenBehindAnimation(0.65f, 0.25);
  playSound(AudioSourceType::SfxUi_Craft_DNA);
  co_await unscaledSeconds(done);
  m_selectableArea->Initialise(*m_shown.monster, makeWorkbench(), m_chosen);
  if (!isLesson) co_await unscaledSeconds(length - done);
  _SkipAnimation();
}

void MonsterCraftPanel::_SkipAnimation() {
  if (Binder::AudioSystem) Binder::AudioSystem->stopAudioSources(AudioSourceType::SfxUi_Craft_DNA);
  SetDefault();
  show(false);
}

// ---- Enhancing the monster, and opening the store

void MonsterCraftPanel::_Enhance() {
  if (!m_asking.running()) start(m_asking, buyAffordableEnhancements());
}

Routine<> MonsterCraftPanel::buyAffordableEnhancements() {
  const auto steps =
      GameLogic::MonsterUtils::affordableEnhancements(player(), *m_shown.monster).timesToEnhance;
  if (steps > 0) co_await GameLogic::execute(GameLogic::CmdBuyMonsterEvo(m_shown.monster->Id(), steps));
}

void MonsterCraftPanel::_OpenStore() {
  replaceTopMenu(menus::Store{.tab = menus::Store::CONTENT_TAB_GACHA_INDEX});
}
}  // namespace PlayerView
