#include "screens/monsters/profile.h"

#include "core/root/binder.h"
#include "data/characters/monsters.h"
#include "data/economy/materials.h"
#include "data/enums/audio_group_type.h"
#include "fight/commands/gameplay.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/monsters/crafting.h"
#include "player/monsters/growth.h"
#include "player/monsters/monster_utils.h"
#include "player/tables/database.h"
#include "services/offers/offer_system.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/store.h"
#include "view/audio/audio_system.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"
#include "view/events.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(MonsterProfilePanel)

using GameLogic::player;

MonsterProfile3DHandler& MonsterProfilePanel::Stage() const {
  return *CharacterProfile3DHandler::of(scene()).MonsterProfile->findHere<MonsterProfile3DHandler>();
}

void MonsterProfilePanel::enabled() {
  auto& collection = GameLogic::collectionEvents();
  on(collection.MonsterLevelUp, &MonsterProfilePanel::playLevelUp);
  on(collection.MonsterEvoUp, &MonsterProfilePanel::playEnhancement);
  on(collection.MonsterEvoTierUp, &MonsterProfilePanel::playEvolution);
  on(collection.MonsterSummoned, &MonsterProfilePanel::onSummoned);
  // Refresh also after MenuChanged, to put the monster back on the profile's 3D stage: a summon in a menu
  // above the profile removes it.
  refreshAfter(collection.MonsterSkillUpgrade, collection.MonsterCraft, collection.EvoMaterialsGained,
               GameLogic::playerEvents().PotionsGained, GameLogic::playerEvents().FeatureUnlocked,
               viewEvents().MenuChanged);
}

// ---- Opening, updating and closing the profile

void MonsterProfilePanel::onPreShow() {
  using enum CharacterProfile3DHandler::ProfileType;
  if (const auto fights = GameLogic::activeMonster(); fights && !m_shown.monster)
    m_shown.monster = fights->MonsterInstanceData;
  holdWhileShown(GameLogic::holdFight());
  holdWhileShown(CharacterProfile3DHandler::of(scene()).Show(MonsterProfile));
  Stage().fill(*Frame);
  InitialisePanels({.playExtendedSFX = true});
  m_monsterProfileAnimator->SetDefault();
  playSound(data::AudioGroupType::SfxGrpUi_BookOpen);
}

void MonsterProfilePanel::onRefresh() {
  if (OngoingAnimation() || !m_shown.monster) return;
  InitialisePanels({});
}

Routine<> MonsterProfilePanel::onHide() {
  playSound(data::AudioGroupType::SfxGrpUi_BookClose);
  if (!m_shown.ShouldAutoEnhance) co_return;
  // The player has bought an offer for this monster. Show the next offer or, if none may open now, the store.
  const auto offers = App::Binder::OfferSystem;
  if (offers) offers->ForceShowOffer();
  if (!offers || !offers->mustCloseMenusFirst())
    Binder::System<MenuSystem>->closeAllMenusAndTransitionToNewMenu(
        menus::Store{.tab = menus::Store::CONTENT_TAB_GACHA_INDEX});
}

void MonsterProfilePanel::onCleanup() {
  if (m_shown.monster) m_shown.monster->IsNewSummon = false;
  m_monsterProfileAnimator->SetDefault();
  m_overviewPanel->CleanUp();
  m_statsPanel->CloseExtendedPanel();
  m_shown = {};
}

// While an animation plays, the back key can skip the animation. Returns true then, which keeps the profile
// open.
bool MonsterProfilePanel::onBackButtonClicked() {
  if (!OngoingAnimation()) return false;
  m_monsterProfileAnimator->_TapToContinue();
  return true;
}

// ---- Contents and animations of the profile

void MonsterProfilePanel::InitialisePanels(Ref<GameLogic::MonsterInstanceData> monster,
                                           FillingOptions options) {
  if (monster) m_shown.monster = monster;
  m_arrowsContainer->setActive(MonsterUtils::GetSummonedMonsterCount(player()) > 1);
  if (!monster) return;
  Binder::System<MenuSystem>->InspectedMonster = monster->Id();
  m_overviewPanel->Initialise(monster, options.forceResetSortedMonsters);
  m_statsPanel->Initialise(*monster, options.levelUp);
  m_evoPanel->Initialise(monster);
  m_levelUpPanel->Initialise(monster);
  m_eventExclusiveBanner->setActive(monster->MonsterDefinition.m_eventExclusive);
  Stage().SetMonster(*monster);
  if (!options.levelUp) {
    m_evoPanel->ResetEvoTierContainer();
    m_skillsPanel->Initialise(monster);
  } else if (options.resetAnimator) {
    m_monsterProfileAnimator->SetDefault();
  }
  if (options.playExtendedSFX) PlayMonsterSfxVox(monster->Id());
}

// Shows the monster that has just evolved. The player may have gone on to another monster before the server
// answered.
void MonsterProfilePanel::switchToMonster(Monster monster) {
  if (monster != m_shown.monster) InitialisePanels(monster, {});
}

void MonsterProfilePanel::playLevelUp(Monster) {
  // Before the server answered, the player may have opened a screen that has taken the monster off the stage.
  if (Stage().CharacterView()) m_monsterProfileAnimator->PlayLevelUpSequence();
}
void MonsterProfilePanel::playEnhancement(Monster monster, const Rewards& rewards) {
  switchToMonster(monster);
  m_monsterProfileAnimator->PlayEnhancementSequence(rewards);
}
void MonsterProfilePanel::playEvolution(Monster monster, const Rewards& rewards) {
  switchToMonster(monster);
  m_monsterProfileAnimator->PlayEvoSequence(rewards);
}

// ---- Automatic evolution with bought materials

// If the player has just bought materials for the shown monster, tries to evolve it with them.
Routine<> MonsterProfilePanel::onShow() {
  if (!m_shown.ShouldAutoEnhance || !m_shown.monster) co_return;
  Token waits = GameLogic::holdFightWithOverlay();  // show one busy overlay for all requests
  while (co_await evolveIfPartsForTwoTiers()) {
  }
  waits.release();
  InitialisePanels({});
  // Start the next evolution like a tap on its button does, so that the player sees a ceremony.
  m_evoPanel->_OnClick();
}

namespace {
// Whether `held` is enough for the monster to complete its tier and the whole next one.
bool hasPartsForTwoTiers(GameLogic::MonsterInstanceData monster, data::EvoMaterials held) {
  const data::Crafting crafting(*GameLogic::Binder::Databases);
  for (int tiers = 0; tiers < 2; ++tiers) {
    if (monster.IsMaxEvo()) return false;
    const auto wanted = MonsterUtils::costOfNextStep(monster.EvoEnhancement()).tier;
    const int count = MonsterUtils::GetRequiredMaterialsToEvo(monster);
    held = crafting.breakDown(held, crafting.GenerateBreakdownCraftingSteps(held, wanted, count));
    if (held[wanted] < count) return false;
    held[wanted] -= count;
    monster.SetEvoLevel(monster.EvoTier() + 1);
  }
  return true;
}
}  // namespace

Routine<bool> MonsterProfilePanel::evolveIfPartsForTwoTiers() {
  const Monster monster = m_shown.monster;
  const auto& held = player().wallet.MonsterEvoMaterials[monster->Id()];
  if (!hasPartsForTwoTiers(*monster, held)) co_return false;
  const auto plan =
      data::Crafting(*GameLogic::Binder::Databases)
          .GenerateBreakdownCraftingSteps(held, MonsterUtils::costOfNextStep(monster->EvoEnhancement()).tier,
                                          MonsterUtils::GetRequiredMaterialsToEvo(*monster));
  if (!plan.empty()) {
    const auto brokenDown =
        co_await GameLogic::execute(GameLogic::CmdExecuteBreakdownSteps(monster->Id(), plan));
    if (!brokenDown.Data()) co_return false;
  }
  const auto steps = MonsterUtils::affordableEnhancements(player(), *monster);
  if (!steps.canEvolve) co_return false;
  const auto evolved =
      co_await GameLogic::execute(GameLogic::CmdBuyMonsterEvo(monster->Id(), steps.timesToEnhance, true));
  co_return evolved.Data();
}
}  // namespace PlayerView
