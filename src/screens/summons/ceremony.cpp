#include "screens/summons/ceremony.h"

#include <algorithm>
#include <cmath>

#include "core/root/binder.h"
#include "data/characters/monsters.h"
#include "data/config/ui.h"
#include "data/economy/summons.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "data/looks/sounds.h"
#include "engine/content/resources.h"
#include "engine/picture/particles/particle_system.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/rewards/presentation.h"
#include "player/tables/database.h"
#include "screens/monsters/profile_panels.h"
#include "services/offers/offer_system.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"
#include "view/events.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(GachaMaterialView)
DEFINE_COMPONENT(GachaMonsterView)
DEFINE_COMPONENT(GachaCeremonyMenu)

using data::AudioSourceType, data::EvoMaterialType;
using GameLogic::MonsterReward;

namespace {
const bool registeredAtStart =
    registerTriggersSetByCode({"Skip", "ShowNextReward", "NoMonster", "MonsterStands"});

// Values for animation graphs. In the graph of the whole ceremony, 3 means several capsules. In the graph of
// a single capsule, 3 hides that capsule.
enum CapsuleRarity { RARE, EPIC, LEGENDARY, MULTI, NO_CAPSULE = MULTI };
CapsuleRarity rarityOf(const MonsterReward& prize) {
  if (!prize.IsEvoMaterial() || prize.EvoMaterialID >= EvoMaterialType::Legendary) return LEGENDARY;
  return prize.EvoMaterialID == EvoMaterialType::Epic ? EPIC : RARE;
}

// Fades out the sounds that the ceremony's animations have started.
void fadeOutSounds() {
  // Sounds that an animation starts have no type.
  if (Binder::AudioSystem) Binder::AudioSystem->fadeOutAudioSources(AudioSourceType::UNSPECIFIED, 0.2f);
}

std::string statText(double value) { return BigNumberFormatter::NumberToString(value, 2); }
}  // namespace

// ---- Cards that show the results of a summon

void GachaMaterialView::Prepare(const MonsterReward& parts, const std::string& rewardDescription) {
  const auto& art = *Binder::ArtResources;
  MonsterVisualUtils::ShowMonsterName(*m_monsterLogoHandler, parts.MonsterId);
  if (const auto* whose = art.MonsterPortraits.GetResource(parts.MonsterId)) {
    m_monsterPortrait->sprite = whose->Portrait;
    m_monsterEvoIconHandler->sprite = whose->EvoIconSprite;
  }
  if (const auto* what = art.RewardItems.GetResourceForEvoMaterial(parts.EvoMaterialID)) {
    m_materialImage->sprite = what->LargeSprite;
    m_materialGlow->sprite = what->GlowSprite;
    Card->colour = Light->colour = what->Primary;
  }
  say(*m_rewardDescription, "REWARD_YOU_EARNED", rewardDescription);
  m_materialQuantity->text = "+" + std::to_string(parts.EvoMaterialCount);
}

void GachaMonsterView::Prepare(const std::string& monsterId) {
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(monsterId);
  MonsterVisualUtils::ShowMonsterName(*m_monsterLogoHandler, monsterId);
  m_categoryIcon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByMonsterId(monsterId);
  if (!monster) return;
  m_attackValue->text = statText(monster->m_attackDamage);
  m_skillDmgValue->text = statText(monster->m_skillDamage);
  m_maxHealthValue->text = statText(monster->m_maxHealth);
  m_attackRateValue->text = statText(monster->m_attackSpeed);
}

// ---- Beginning of the ceremony

void GachaCeremonyMenu::onPreShow() {
  std::erase_if(m_shown.rewards, [](const GameLogic::Reward& reward) { return reward.Monsters.empty(); });
  m_currentRewardIdx = 0;
  holdWhileShown(GameLogic::holdFight());
  m_uiAnimator->play("Nothing");
  if (m_shown.rewards.empty())
    start(closeOrOpenOffer());
  else
    startScene();
}

void GachaCeremonyMenu::startScene() {
  if (!m_stage) m_stage = resources().instantiate(m_gachaScenePrefab, Binder::RoomView->object(), false);
  constexpr float farAway = -1000;
  m_stage->setPosition({farAway, farAway, farAway});
  m_stage->setActive(true);
  using Profile = CharacterProfile3DHandler;
  holdWhileShown(Profile::of(scene()).Show(Profile::ProfileType::GachaSequence));
  holdWhileShown(playScreenMusic(data::soundNamed("Music_Research_Grant_Loop")));
  m_onNextReward =
      m_stage->findHere<GachaCeremonyScene>()->OnNextReward.connect([this] { StartNextReward(); });

  const auto& capsules = m_stage->child("Ten")->children();
  for (size_t i = 0; i < capsules.size(); ++i)
    capsules[i]->findHere<Animator>()->set("Rarity",
                                           i < m_shown.rewards.size() ? rarityOf(monster(i)) : NO_CAPSULE);
  Animator& square = *m_stage->findHere<Animator>();
  const bool isSingle = m_shown.rewards.size() == 1;
  square.set("GachaRarity", isSingle ? rarityOf(monster(0)) : MULTI);
  setPaceOfScene(isSingle ? 1 : 1.6f);
  square.play("IntroAndRare");
  playSound(AudioSourceType::SfxUi_GachaStartOneShot);
}

void GachaCeremonyMenu::setPaceOfScene(float pace) {
  for (auto& animator : m_stage->findAllWithin<Animator>(true)) animator->speed = pace;
}

// ---- Showing the results one by one

// Starts the animation that shows the card of the current result.
void GachaCeremonyMenu::StartNextReward() {
  setPaceOfScene(1);
  const bool followsMaterial = m_currentRewardIdx > 0 && isMaterial(m_currentRewardIdx - 1);
  m_uiAnimator->setTrigger(!isMaterial(m_currentRewardIdx) ? "StartMonster"
                           : followsMaterial               ? "StartMultiMaterial"
                                                           : "StartMaterial");
  if (isMaterial(m_currentRewardIdx)) playSound(AudioSourceType::SfxUi_RewardMonsterDNA);
  refreshHuntBonusBanner();
}

// Shows the hunt's banner while the ceremony shows materials for a monster whose family the hunt favours.
void GachaCeremonyMenu::refreshHuntBonusBanner() {
  const auto hunt = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  const bool isFavoured = isMaterial(m_currentRewardIdx) && hunt &&
                          GameLogic::MonsterUtils::GetMonsterMatchesCategory(
                              monster(m_currentRewardIdx).MonsterId, hunt->Data.CategoryId);
  if (isFavoured != m_uiAnimator->state(1).name.starts_with("Open"))
    m_uiAnimator->setTrigger(isFavoured ? "OpenBonusBanner" : "CloseBonusBanner");
}

void GachaCeremonyMenu::SetupRewardUI() {
  const MonsterReward& prize = monster(m_currentRewardIdx);
  if (prize.IsEvoMaterial())
    m_materialView->Prepare(prize, GameLogic::PopulateDescription(m_shown.rewards[m_currentRewardIdx]));
  else
    m_monsterView->Prepare(prize.MonsterId);
  using App::ConfigUi::CeremonyEntries;
  const bool isBuilt = m_shown.rewards[m_currentRewardIdx].CeremonyEntry == CeremonyEntries::MONSTER_SUMMONED;
  // No jackpot sign for a monster that the player has paid for with its parts.
  m_jackpot->setActive(!isBuilt);
  const size_t more = m_shown.rewards.size() - m_currentRewardIdx - 1;
  for (auto& sign : Remaining) {
    sign->setActive(more > 0);
    say(*sign->child("Text")->findHere<SmartText>(), "REWARD_REMAINING_COUNT", more);
  }
}

void GachaCeremonyMenu::ShowMonster(int withEntrance) {
  const auto place = m_stage->findWithin<CharacterLocatorSlot>();
  if (place->IsOccupied()) return;
  const std::string& id = monster(m_currentRewardIdx).MonsterId;
  place->SetMonster(data::prefabOf(id));
  m_stage->findHere<Animator>()->setTrigger("MonsterStands");
  if (withEntrance)
    start(m_entrance, playMonsterEntrance(id));
  else
    place->CharacterView()->Animation->SendTrigger(CharacterAnimationTrigger::IDLE_ACT);
}

Routine<> GachaCeremonyMenu::playMonsterEntrance(std::string monsterId) {
  const auto view = m_stage->findWithin<CharacterLocatorSlot>()->CharacterView();
  // Begin the fall at once. A trigger would begin it a frame later, and the monster would first stand there.
  view->Animation->animator()->play(nameOf(CharacterAnimationTrigger::DESCENT_END));
  viewEvents().AnimationEvent(AnimationEventIdentifier::MonsterSummon);
  // Not heard while the fanfare of the animation plays: only one jingle plays at a time.
  playSound(data::soundNamed("Music_JingleMonster"));
  co_await unscaledSeconds(1.25);
  view->Animation->SendTrigger(CharacterAnimationTrigger::CHEER);
  viewEvents().GachaMonsterEntrance(monsterId);
}

// Goes on to the next result or, if there are several, skips the animation that shows the current one.
void GachaCeremonyMenu::_Tap() {
  if (!m_stage || !m_stage->isSwitchedOn()) return;
  const bool isIdle = m_uiAnimator->state().name.ends_with("Waits");
  if (isIdle)
    finishCard();
  else if (m_shown.rewards.size() > 1)
    skip();
}

void GachaCeremonyMenu::finishCard() {
  if (isMaterial(m_currentRewardIdx)) {
    const size_t next = m_currentRewardIdx + 1;
    const bool isMaterialNext = next < m_shown.rewards.size() && isMaterial(next);
    m_uiAnimator->setTrigger(isMaterialNext ? "FinishMultiMaterial" : "FinishMaterial");
    playSound(AudioSourceType::SfxUi_DnaTokenWipe);
  } else {
    m_entrance.stop();
    m_uiAnimator->setTrigger("FinishMonster");
    m_stage->findWithin<CharacterLocatorSlot>()->CharacterView()->Animation->SendTrigger(
        CharacterAnimationTrigger::ASCENT_START);
  }
}

// Skips the rest of the current animation, in the 3D scene and on the cards.
void GachaCeremonyMenu::skip() {
  fadeOutSounds();
  m_uiAnimator->setTrigger("Skip");
  m_stage->findHere<Animator>()->setTrigger("Skip");
}

void GachaCeremonyMenu::FinishReward() {
  m_stage->findWithin<CharacterLocatorSlot>()->Clear();
  m_stage->findHere<Animator>()->setTrigger("NoMonster");
  if (m_currentRewardIdx + 1 == m_shown.rewards.size()) return void(start(closeOrOpenOffer()));
  ++m_currentRewardIdx;
  // If there are more results than capsules, the last capsule is used again.
  const auto& capsules = m_stage->child("Ten")->children();
  if (m_currentRewardIdx >= capsules.size())
    capsules.back()->findHere<Animator>()->set("Rarity", rarityOf(monster(m_currentRewardIdx)));
  m_stage->findHere<Animator>()->setTrigger("ShowNextReward");
}

// ---- End of the ceremony

// Closes the ceremony. If an offer for a monster just summoned waits, closes all menus and lets offers open.
Routine<> GachaCeremonyMenu::closeOrOpenOffer() {
  const auto& offers = App::Binder::OfferSystem;
  for (size_t i = 0; offers && i < m_shown.rewards.size(); ++i) {
    if (isMaterial(i) || !offers->isOfferQueuedAbout(monster(i).MonsterId)) continue;
    offers->ForceShowOffer();
    Binder::System<MenuSystem>->instantCloseAllMenus();
    co_return;
  }
  co_await closeWhenOnTop();
}

// Stops the sounds and hides the 3D scene. Also called if the ceremony is closed before its end.
void GachaCeremonyMenu::onCleanup() {
  fadeOutSounds();
  m_entrance.stop();
  m_onNextReward = {};
  if (m_stage) {
    for (auto& shower : m_stage->findAllWithin<ParticleSystem>(true)) {
      shower->stop();
      shower->clear();
    }
    m_stage->setActive(false);
  }
}

void GachaCeremonyMenu::destroyed() {
  if (m_stage) m_stage->destroy();
}
}  // namespace PlayerView
