#include "ui/ceremonies/reward_ceremony_menu.h"

#include <algorithm>

#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "player/commands/rank_up.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/player.h"
#include "ui/ceremonies/unlocks.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RewardCeremonyMenu)

using App::ConfigUi::CeremonyEntries;
using data::AudioSourceType, data::L, data::ResourceType;

namespace {
double experienceOf(const std::vector<GameLogic::Reward>& rewards) {
  double sum = 0;
  for (auto& reward : rewards) sum += reward.total(ResourceType::Xp);
  return sum;
}

// Whether the prizes are a present. Others follow a fanfare that the player has just heard, such as that of a
// victory.
bool isPresent(CeremonyEntries occasion) {
  using enum CeremonyEntries;
  return occasion == ITEM_UNLOCK || occasion == MISSION_REWARD || occasion == AD_REWARD ||
         occasion == OFFERWALL_REWARD || occasion == EVENT_REWARD;
}
}  // namespace

// Makes sure that the player gets all prizes even if he closes the app during the ceremony.
void RewardCeremonyMenu::enabled() {
  on(GameLogic::gameplayEvents().PreApplicationQuitPlayerSave, &RewardCeremonyMenu::grantRewards);
}

void RewardCeremonyMenu::onPreShow() {
  holdWhileShown(GameLogic::holdFight());
  m_standing =
      GameLogic::rankProgressBefore(GameLogic::player(), m_shown.granted ? experienceOf(m_shown.rewards) : 0);
  m_pages.clear();
  m_showsRank = m_hasChestFallen = false;
  for (auto& reward : m_shown.rewards) {
    const bool isRank = reward.ChestType == data::ChestType::PlayerLevel;
    const auto words =
        isRank ? CeremonyEntries::PLAYER_LEVEL_UP : reward.CeremonyEntry.value_or(m_shown.words);
    for (auto& prize : CreateVisualInformationList(reward)) {
      // There is no rank above the highest one, so experience brings nothing then.
      if (prize.isExperience && GameLogic::xpCostOfNextRank(m_standing.rank) == 0) continue;
      m_pages.push_back({prize, words, reward.ChestType, monsterWithSummonProgress(reward)});
      // The reward for a rank tells the player the rank, too. A banner would only repeat that.
      m_showsRank |= isRank || prize.isExperience;
    }
  }
  // Successive prizes from the same kind of chest come out of one chest.
  for (size_t i = 1; i < m_pages.size(); ++i) {
    const Page &before = m_pages[i - 1], &page = m_pages[i];
    const bool isSame = before.chest == page.chest && !before.prize.isExperience && !page.prize.isExperience;
    m_pages[i - 1].isLast = m_pages[i].isFirst = !isSame;
  }
  for (auto& part : {TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining}) part->setActive(false);
  Chest->object().setActive(false);
  m_renownReward->object().setActive(false);
  m_renownReward->Confetti->setActive(false);
  Hint->object().setActive(false);
  start(m_showing, showEachPageThenClose());
}

// Makes sure that the player has all prizes, even if the ceremony was closed early. Coins and gems fly to the
// counters of the HUD.
void RewardCeremonyMenu::onCleanup() {
  m_showing.stop();
  grantRewards();
  if (const auto hud = Binder::DungeonHud) {
    hud->resumeExperienceBar();
    hud->flyToHud(m_shown.rewards, {0.5f, 0.5f}, true);
  }
  if (m_showsRank) GameLogic::takeUnseenRanksAndUnlockSkills();
  m_shown = {};
}

void RewardCeremonyMenu::grantRewards() {
  if (std::exchange(m_shown.granted, true)) return;
  for (auto& reward : m_shown.rewards) GameLogic::CmdConsumeReward(reward);
}

Wait RewardCeremonyMenu::untilTapOr(std::function<bool()> holds) {
  m_tapped = false;
  return until([this, holds = std::move(holds)] { return m_tapped || holds(); });
}

Wait RewardCeremonyMenu::untilTap() {
  return untilTapOr([] { return false; });
}

Routine<> RewardCeremonyMenu::showEachPageThenClose() {
  for (size_t i = 0; i < m_pages.size(); ++i) {
    const Page page = m_pages[i];
    colourRays(*page.prize.art);
    countPrizesAfter(i);
    if (page.prize.isExperience)
      co_await showExperience(page);
    else
      co_await showPrize(page);
    if (!page.prize.isExperience && page.isLast) co_await putChestAway();
  }
  co_await closeWhenOnTop();
}

// Shows how many prizes come after the page `shown`, without those for a new rank. Shows nothing if there are
// none.
void RewardCeremonyMenu::countPrizesAfter(size_t shown) {
  const auto remaining =
      std::count_if(m_pages.begin() + std::ptrdiff_t(shown) + 1, m_pages.end(),
                    [](const Page& page) { return page.chest != data::ChestType::PlayerLevel; });
  ChestsRemaining->setActive(remaining > 0);
  ChestsRemainingText->text = L("REWARD_REMAINING_COUNT", int(remaining));
}

// Writes the texts above the prize.
void RewardCeremonyMenu::writeTexts(const Page& page) {
  const auto& words = App::ConfigUi::ceremonyEntry(page.words);
  const std::string name = L(page.prize.art->Name);
  Title->text = L(page.prize.isShare ? "REWARD_EVENTS_BUFF_TITLE" : std::string_view(words.Title));
  Header->text = L(words.Header, name);
  const bool isRank = page.words == App::ConfigUi::CeremonyEntries::PLAYER_LEVEL_UP;
  Subheader->text = isRank ? rankUpTip() : L(words.Subheader, name);
  if (!m_shown.title.empty()) {
    Title->text = m_shown.title;
    Header->text = m_shown.header;
    Subheader->text.clear();
  }
  if (page.prize.isPaidOutsideCurrentHunt) Subheader->text = L("REWARD_WAITS_IN_CITY");
}

Routine<> RewardCeremonyMenu::showPrize(Page page) {
  const RewardVisualInformation& prize = page.prize;
  writeTexts(page);
  // The description names the prize. The card can then name the monster whose parts these are.
  const bool hasWords = !prize.isShare;
  TitleCanvasGroup->setActive(true);
  ChestsRemaining->child("Chest")->findHere<Image>()->sprite = MenuTreasureChest::pictureOf(page.chest);
  Chest->initialize(page.chest);
  if (!std::exchange(m_hasChestFallen, true)) {
    Chest->fall();
    playSound(isPresent(page.words) ? AudioSourceType::SfxUi_RewardPresent
                                    : AudioSourceType::SfxUi_Rewards_Fly_In);
    co_await untilTapOr([this] { return Chest->IsOpen(); });
  }
  if (page.isFirst && page.words == CeremonyEntries::PRESTIGE_REWARD) m_renownReward->throwConfetti();
  applyPrizeLook(prize);
  DescriptionCanvasGroup->setActive(hasWords);
  Hint->text = L("CEREMONY_PROMPT_TAP_TO_CLAIM");
  Hint->object().setActive(true);
  Fountain->play("Throws");
  co_await showLargeCard(page, hasWords);
  co_await untilTap();
  if (Binder::AudioSystem) Binder::AudioSystem->fadeOutAudioSources(prize.sound, 0.3f);
  playSound(AudioSourceType::SfxUi_Rewards_Fly_Out);
}

Routine<> RewardCeremonyMenu::putChestAway() {
  DescriptionCanvasGroup->setActive(false);
  co_await shrinkAndHide(Chest->object());
}

Routine<> RewardCeremonyMenu::showLargeCard(Page page, bool hasWords) {
  const RewardVisualInformation& prize = page.prize;
  const std::string name = L(prize.art->Name);
  const bool isNamedAbove = hasWords && (Header->text + Subheader->text).find(name) != std::string::npos;
  showPicture(*ItemImageHandler->object().parent(), prize);
  label(prize.amount(), !isNamedAbove || prize.quantity == 0 ? name
                        : prize.owner.empty()                ? ""
                                              : MonsterVisualUtils::GetMonsterNameFromID(prize.owner));
  Chest->throwOut(prize.art->Entrance);
  playSound(prize.fanfare);
  playSound(prize.sound);
  // Ignore taps until the player can see the prize.
  co_await unscaledSeconds(0.15);
  if (!page.becomes.art) co_return;
  const double turns = clock().unscaledTime + 1;
  co_await untilTapOr([this, turns] { return clock().unscaledTime >= turns; });
  co_await turnCardInto(page.becomes);
}

// Colours the rays, their light and the ground behind them to match a prize. On a blue ground, gold would
// look like mustard.
void RewardCeremonyMenu::colourRays(const data::RewardItemResource& art) {
  Ray1->colour = Chest->object().child("Light")->findHere<Image>()->colour = art.Primary;
  Ray2->colour = art.Secondary;
  BackgroundOverlay->colour = art.Secondary * Colour(0.8f, 0.8f, 0.8f);
}

// Returns the colour of the card that shows this prize. For a buff of a hunt, it tells the buff's rarity.
static Colour cardColour(const RewardVisualInformation& prize) {
  if (prize.isShare) return Colour::named(prize.isCommon ? "rare" : "epic");
  return prize.art->Secondary;
}

// Colours the card and its light to match the prize, and sets the small pictures that fly out of the chest.
void RewardCeremonyMenu::applyPrizeLook(const RewardVisualInformation& prize) {
  SceneObject& card = *ItemImageHandler->object().parent();
  card.child("Card")->findHere<Image>()->colour = cardColour(prize);
  card.child("Light")->findHere<Image>()->colour = prize.art->Primary;
  for (auto& piece : Fountain->object().findAllWithin<Image>(true)) piece->sprite = prize.art->SmallSprite;
}

// Writes amount and name on the prize's card. Without a name, the amount is centred in the lower part of the
// card.
void RewardCeremonyMenu::label(const std::string& amount, const std::string& name) {
  constexpr float halfLine = -42;
  QuantityText->text = amount;
  Name->text = name;
  QuantityText->object().rect->aside = {0, name.empty() ? halfLine : 0};
}

// Replaces the picture of monster parts by that of their monster, and shows how many parts the player has.
Routine<> RewardCeremonyMenu::turnCardInto(RewardVisualInformation monster) {
  const Ref<SceneObject> card = ItemImageHandler->object();
  co_await Sequence().then(scaleTo(*card, 0, 0.12, Easing::Function::IN_BACK)).start(object());
  showPicture(*card->parent(), monster);
  colourRays(*monster.art);
  label(BigNumberFormatter::NumberToString(monster.quantity, 0) + "/" +
            std::to_string(GameLogic::MonsterUtils::GetSummoningCost()),
        L(monster.art->Name));
  co_await Sequence().then(scaleTo(*card, 1, 0.25, Easing::Function::OUT_BACK)).start(object());
}

Routine<> RewardCeremonyMenu::showExperience(Page page) {
  TitleCanvasGroup->setActive(false);
  Hint->object().setActive(false);
  SceneObject& picture = m_renownReward->object();
  picture.setActive(true);
  picture.setLocalScale({1, 1, 1});
  RoutineHandle counts =
      start(m_renownReward->Count(L(App::ConfigUi::ceremonyEntry(page.words).Title), m_standing.rank,
                                  m_standing.experience, page.prize.quantity));
  co_await untilTapOr([counts] { return !counts.running(); });
  m_renownReward->SkipToEnd();
  co_await counts;
  m_standing.experience += page.prize.quantity;
  Hint->text = L("UI_PROMPT_TAP_TO_CONTINUE");
  Hint->object().setActive(true);
  co_await untilTap();
  co_await shrinkAndHide(picture);
}

Routine<> RewardCeremonyMenu::shrinkAndHide(Ref<SceneObject> part) {
  Hint->object().setActive(false);
  co_await Sequence().then(scaleTo(*part, 0, 0.2, Easing::Function::IN_BACK)).start(object());
  part->setActive(false);
}
}  // namespace PlayerView
