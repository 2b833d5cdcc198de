#include "screens/summons/summon_tab.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/monsters/summon_commands.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/openings/summons.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
namespace ZQTGachaUtils = GameLogic::ZQTGachaUtils;

DEFINE_COMPONENT(GachaStoreContent)

using data::AudioSourceType, data::FeatureType, data::L;
using GameLogic::player;

namespace {
GameLogic::Price priceOf(bool multiGacha, bool isFree) {
  return isFree ? GameLogic::Price() : ZQTGachaUtils::GetGachaCost(multiGacha);
}

void offer(SuperButton& button, int count, bool isFree) {
  using enum SuperButton::ButtonState;
  const bool isMulti = count > 1;
  button.interactable = true;
  button.setExtraContent({});
  say(button, "UI_PROMPT_SUMMON", count);
  button.SetState(isFree || ZQTGachaUtils::CanGacha(player(), isMulti, false) ? CTA : Standard);
  button.SetCost(priceOf(isMulti, isFree));
}

int runningHuntId() {
  const auto hunt = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  return hunt ? hunt->Data.EventID : 0;
}

bool isOpen(data::MenuContentType content) {
  const auto menus = Binder::System<MenuSystem>;
  return menus && menus->menuContentTypeInActiveStack(content);
}
}  // namespace

void GachaStoreContent::enabled() {
  on(GameLogic::collectionEvents().MonsterGachaRewarded, &GachaStoreContent::onRewarded);
  on(GameLogic::playerEvents().FeatureUnlocked, &GachaStoreContent::onFeatureUnlocked);
  if (!GameLogic::Binder::GameState.Player) return;
  m_hunt = runningHuntId();
  refreshHuntBanner();
  BuildMonsterImages();
}

// ---- Contents and hints of the summon tab

void GachaStoreContent::RefreshContents(bool fillsAndBurstsLamps, bool atOnce) {
  m_infoPanel->Initialise(fillsAndBurstsLamps, atOnce);
  const bool isFree = m_isFree = ZQTGachaUtils::CanClaimGacha(player());
  offer(*m_singleGachaButton, 1, isFree);
  offer(*m_multiGachaButton, ZQTGachaUtils::GetMultiGachaSummonAmount(), false);
  NUFUtils::UpdateInteractabilityState(*m_multiGachaButton, FeatureType::Gacha10);
  m_freeGachaTimerText->object().setActive(!isFree && ZQTGachaUtils::areFreeSummonsUnlocked(player()));
  Machine->setTrigger(isFree ? "Hungry" : "Asleep");
  refreshTimers();
}

// During a hunt, shows its monster family in place of the title.
void GachaStoreContent::refreshHuntBanner() {
  m_currentEvent = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  m_titleNormal->setActive(!m_currentEvent);
  m_titleEvent->setActive(bool(m_currentEvent));
  if (!m_currentEvent) return;
  const std::string category = m_currentEvent->Data.CategoryId;
  const auto& look = Binder::ArtResources->MonsterCategories.GetResourceByString(category);
  say(*m_eventCategoryBonusText, "EVENTS_GACHA_BONUS_DESC", L(MonsterVisualUtils::FormatCategory(category)));
  m_eventCategoryIcon->sprite = look.CategoryIconSprite;
  m_eventLabelBackImage->first = look.Primary;
  m_eventLabelBackImage->second = look.Secondary;
}

void GachaStoreContent::update() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (const int now = runningHuntId(); std::exchange(m_hunt, now) != now) {
    refreshHuntBanner();
    BuildMonsterImages();
  }
  if (!m_isFree && ZQTGachaUtils::CanClaimGacha(player()) && !Binder::System<MenuSystem>->InTransition())
    onFreeSummonAvailable();
  refreshTimers();
  m_monstersSince += clock().unscaledDelta;
  if (m_monstersSince >= TimeTillMonsterChange) BuildMonsterImages();
  updateMonsterFade();
}

void GachaStoreContent::refreshTimers() {
  m_freeGachaTimerText->text = GameLogic::isServerTimeReliable()
                                   ? L("UI_MESSAGE_FREE_IN") + " " +
                                         MenuHelpers::clockIconAndTimeUntil(player().shop.NextGachaTimeStamp)
                                   : MenuHelpers::connectionErrorText();
  if (m_currentEvent) m_eventTimerText->text = MenuHelpers::clockIconAndTimeUntil(m_currentEvent->EndTime);
}

// Shows pictures of random monsters that the player lacks. If he has all, shows any, each with its part.
void GachaStoreContent::BuildMonsterImages() {
  m_monstersSince = 0;
  auto pool = ZQTGachaUtils::GetCurrentGachaPool(player());
  m_allMonstersUnlocked = pool.empty();
  if (pool.empty()) pool = ZQTGachaUtils::GetCurrentGachaPool(player(), true);
  for (size_t i = 0; i < m_monsterImages.size(); ++i) {
    SceneObject& picture = m_monsterImages[i]->object();
    picture.setActive(i < pool.size());
    if (i >= pool.size()) continue;
    std::swap(pool[i], pool[size_t(cosmeticRandom().whole(int(i), int(pool.size())))]);
    const auto* look = Binder::ArtResources->MonsterPortraits.GetResource(pool[i]);
    if (!look) continue;
    m_monsterImages[i]->sprite = look->FullIcon;
    picture.child("Part")->setActive(m_allMonstersUnlocked);
    picture.child("Part")->child("Icon")->findHere<Image>()->sprite = look->EvoIconSprite;
  }
}

void GachaStoreContent::updateMonsterFade() {
  const double left = TimeTillMonsterChange - m_monstersSince;
  const double share = std::clamp(std::min(m_monstersSince / m_fadeTimeIn, left / m_fadeTimeOut), 0.0, 1.0);
  for (auto& picture : m_monsterImages)
    picture->alpha = float(share) * (m_allMonstersUnlocked ? m_fadedAlpha : 1);
}

// ---- Buying summons, and updates when more summons are available

void GachaStoreContent::_OnPurchaseGatcha(bool multiGacha) {
  const bool isFree = !multiGacha && ZQTGachaUtils::CanClaimGacha(player());
  m_asksForSingle = !multiGacha && !isFree;
  openAbove(menus::SummonConfirmation{
      .Callback = [this, multiGacha, isFree] { buySummons(multiGacha, isFree); },
      .SummonMultiplier = multiGacha ? ZQTGachaUtils::GetMultiGachaSummonAmount() : 1,
      .Cost = priceOf(multiGacha, isFree)});
}

// Buys one summon or, with `multiGacha`, several. If the player cannot pay, shows what he lacks.
void GachaStoreContent::buySummons(bool multiGacha, bool isFree) {
  // The summon is no longer free, for example because the server's time is unknown. Ask again, with the
  // price.
  if (isFree && !ZQTGachaUtils::CanClaimGacha(player())) return _OnPurchaseGatcha(multiGacha);
  if (ZQTGachaUtils::CanGacha(player(), multiGacha, isFree)) {
    playSound(AudioSourceType::SfxUi_ButtonGeneric);
    GameLogic::execute(GameLogic::CmdBuyGacha(multiGacha, isFree));
    return playSound(multiGacha ? AudioSourceType::SfxUi_GachaMultiple : AudioSourceType::SfxUi_GachaSingle);
  }
  playSound(AudioSourceType::SfxUi_NotEnoughCrystals);
  const auto store = object().findHereOrAbove<VendorPopupContent>();
  openAbove(gemsNeeded(ZQTGachaUtils::GetGachaCost(multiGacha), [store] {
    if (store) store->setActiveContentTabIndex(menus::Store::CONTENT_TAB_VENDOR_INDEX);
  }));
}

// Called when a summon becomes free. If the player is being asked to pay for one, asks him again without a
// price.
void GachaStoreContent::onFreeSummonAvailable() {
  if (m_asksForSingle && isOpen(menus::SummonConfirmation::content)) _OnPurchaseGatcha(false);
  RefreshContents(false, false);
}

void GachaStoreContent::onFeatureUnlocked(FeatureType feature) {
  if (feature == FeatureType::Gacha10) RefreshContents(false, false);
}

// ---- Showing the results of a summon. The player owns them already

void GachaStoreContent::onRewarded(const std::vector<GameLogic::Reward>& prizes, bool isJackpot) {
  start(m_ceremony, playSummonCeremony(prizes, isJackpot));
}

Routine<> GachaStoreContent::playSummonCeremony(std::vector<GameLogic::Reward> prizes, bool isJackpot) {
  const bool fillsAndBurstsLamps = isJackpot || prizes.size() > 1;
  TrySortGachaRewards(prizes);
  co_await showAboveUntilClosed(menus::SummonCeremony{std::move(prizes)});
  refreshHuntBanner();
  BuildMonsterImages();
  RefreshContents(fillsAndBurstsLamps, false);
}

void TrySortGachaRewards(std::vector<GameLogic::Reward>& prizes) {
  std::vector<std::string> won;
  for (auto& prize : prizes) {
    if (prize.HasMonsterSummon()) won.push_back(prize.GetFirstMonsterSummonId());
  }
  const auto place = [&won](const GameLogic::Reward& prize) -> size_t {
    if (prize.Monsters.empty()) return 0;
    const auto& monster = prize.Monsters.front();
    const size_t order = size_t(std::ranges::find(won, monster.MonsterId) - won.begin());
    return order == won.size() ? 0 : 2 + 2 * order + monster.IsEvoMaterial();
  };
  std::ranges::stable_sort(prizes, {}, place);
}
}  // namespace PlayerView
