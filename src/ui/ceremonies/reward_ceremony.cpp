#include "ui/ceremonies/reward_ceremony.h"

#include <algorithm>

#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "player/commands/rank_up.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/monsters/monsters.h"
#include "player/profile/districts.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "ui/ceremonies/unlocks.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/rows.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RewardCeremony)

using App::ConfigUi::CeremonyEntries;
using data::AudioSourceType, data::L, data::ResourceType;

// How long a rare prize or a new rank stays on the screen at least if the player does not tap, in seconds.
constexpr double timeForRarePrize = 1.3;
constexpr size_t mostOnOnePage = 6;  // how many small cards a page has space for

// Whether the prizes are for a defeated boss, or for the rank that the player has reached with it.
bool RewardCeremony::Page::isForVictory() const {
  return chest == data::ChestType::Boss || chest == data::ChestType::PlayerLevel;
}
bool RewardCeremony::Page::isEveryday() const { return std::ranges::all_of(prizes, &Prize::isEveryday); }
// Whether small cards are enough for the prizes. Monsters and pets have no quantity, and need a large card.
bool RewardCeremony::Page::hasSmallCards() const {
  return !becomes.art && (isEveryday() || (isForVictory() && !prize().isExperience && prize().quantity > 0));
}

// Whether the prizes of `next` can be shown together with those of this page, on small cards.
bool RewardCeremony::Page::canAlsoShow(const Page& next) const {
  const bool isSameChest = chest == next.chest && words == next.words;
  return prizes.size() < mostOnOnePage &&
         (isSameChest || (isKnown && next.isKnown) || (isForVictory() && next.isForVictory())) &&
         hasSmallCards() && next.hasSmallCards() &&
         prize().isPaidOutsideCurrentHunt == next.prize().isPaidOutsideCurrentHunt;
}

namespace {
// Whether the player has opened this kind of chest so often that he knows it.
bool isWellKnown(data::ChestType chest, int often = 5) {
  const auto& opened = GameLogic::player().progress.CumulativeHeroStats->ChestsByType;
  const auto found = opened.find(chest);
  return found != opened.end() && found->second > often;
}
double experienceOf(const std::vector<GameLogic::Reward>& rewards) {
  double sum = 0;
  for (auto& reward : rewards) sum += reward.total(ResourceType::Xp);
  return sum;
}
bool haveOnlyExperience(const std::vector<GameLogic::Reward>& rewards) {
  return std::ranges::all_of(
      rewards, [](auto& reward) { return std::ranges::all_of(prizesOf(reward), &Prize::isExperience); });
}

// Whether the player gets the like every few minutes: a common or rare material that he had before.
bool isEveryday(const GameLogic::MonsterReward& won) {
  return won.IsEvoMaterial() && won.EvoMaterialID < data::EvoMaterialType::Epic &&
         GameLogic::player().wallet.GetMonsterEvoMaterials(won.MonsterId, won.EvoMaterialID) >
             won.EvoMaterialCount;
}
// After this many chests of bosses, and this many new ranks, the HUD is enough to show their usual prizes.
constexpr int ceremoniesForVictories = 3;

// Whether these are the usual prizes of a boss. In the player's first chests nothing is usual, except in
// districts that he has won before: there he gets such a chest every half minute.
bool hasUsualPrizes(const GameLogic::Reward& reward) {
  const GameLogic::Player& player = GameLogic::player();
  return reward.ChestType == data::ChestType::Boss && reward.RewardType == data::RewardType::Default &&
         (isWellKnown(reward.ChestType, ceremoniesForVictories) ||
          GameLogic::wasWonBefore(player, player.progress.getCurrentFloor())) &&
         reward.Pets.empty() && std::ranges::all_of(reward.Monsters, isEveryday);
}

// Whether the rewards contain a present for a new rank. Most ranks bring only gems and snacks.
bool containRankPresent(const std::vector<GameLogic::Reward>& rewards) {
  return std::ranges::any_of(rewards, [](auto& reward) {
    const int usual = (reward.total(ResourceType::Diamond) > 0) + (reward.potions(data::PotionType::Xp) > 0);
    return reward.ChestType == data::ChestType::PlayerLevel && reward.getNumberOfItems() > usual;
  });
}

// Returns the kind of chest for prizes of this origin, as in the names of the pictures. A boss's chest looks
// as it does in the HUD.
std::string kindOfChest(data::ChestType origin) {
  using enum data::ChestType;
  switch (origin) {
    case Boss:
    case ServerGift:
    case EventBuff: return "epic";
    case PlayerLevel:
    case Prestige:
    case Evolution:
    case MysterySpecialOffer: return "legendary";
    case Mission:
    case MilestoneBuff:
    case RoadReward:
    case FomoStore: return "rare";
    default: return "common";
  }
}

// Whether the prizes are a present. Others follow a fanfare that the player has just heard, such as that of a
// victory.
bool isPresent(CeremonyEntries occasion) {
  using enum CeremonyEntries;
  return occasion == ITEM_UNLOCK || occasion == MISSION_REWARD || occasion == AD_REWARD ||
         occasion == OFFERWALL_REWARD || occasion == EVENT_REWARD;
}
}  // namespace

bool isShownByHud(const std::vector<GameLogic::Reward>& granted) {
  const GameLogic::Player& player = GameLogic::player();
  // A banner over the fight tells the new rank. So the HUD is enough for a player who has seen many.
  const bool isRankUsual = isWellKnown(data::ChestType::PlayerLevel, ceremoniesForVictories) &&
                           std::ranges::any_of(granted, hasUsualPrizes) && !containRankPresent(granted);
  return std::ranges::all_of(granted,
                             [isRankUsual](auto& one) {
                               return hasUsualPrizes(one) || haveOnlyExperience({one}) ||
                                      (isRankUsual && one.ChestType == data::ChestType::PlayerLevel);
                             }) &&
         (isRankUsual ||
          GameLogic::rankProgressBefore(player, experienceOf(granted)).rank == player.progress.Rank);
}

std::vector<GameLogic::Reward> takeRewardsForHud(std::vector<GameLogic::Reward>& granted) {
  if (isShownByHud(granted)) return std::exchange(granted, {});
  if (!isWellKnown(data::ChestType::PlayerLevel, ceremoniesForVictories)) return {};
  // Keep a rank's present together, although its gems and snacks are rewards of their own here.
  const bool isRankUsual = !containRankPresent(granted);
  const auto usual = std::ranges::stable_partition(granted, [isRankUsual](auto& one) {
    return !hasUsualPrizes(one) && !(isRankUsual && one.ChestType == data::ChestType::PlayerLevel);
  });
  std::vector<GameLogic::Reward> taken(std::make_move_iterator(usual.begin()),
                                       std::make_move_iterator(usual.end()));
  granted.erase(usual.begin(), usual.end());
  return taken;
}

// Makes sure that the player gets all prizes even if he closes the app during the ceremony.
void RewardCeremony::enabled() {
  on(GameLogic::gameplayEvents().PreApplicationQuitPlayerSave, &RewardCeremony::grantRewards);
}

void RewardCeremony::onPreShow() {
  holdWhileShown(GameLogic::holdFight());
  const double gainedXp = experienceOf(m_shown.rewards);
  m_standing = GameLogic::rankProgressBefore(GameLogic::player(), m_shown.granted ? gainedXp : 0);
  // The HUD shows experience, too. So show it here only if it brings a new rank, or if there is nothing else.
  const double needed = GameLogic::xpCostOfNextRank(m_standing.rank);
  m_showsRank =
      needed > 0 && (m_standing.experience + gainedXp >= needed || haveOnlyExperience(m_shown.rewards));
  // The bar explains what ranks are. After the first rank, the prizes and their texts are enough.
  const bool isFirstRank = m_standing.rank == 1 && !isWellKnown(data::ChestType::PlayerLevel);
  const bool showsBar = m_showsRank && (isFirstRank || haveOnlyExperience(m_shown.rewards));
  // The reward for a rank tells the player the rank, too. A banner would only repeat that.
  m_showsRank |= std::ranges::any_of(
      m_shown.rewards, [](auto& reward) { return reward.ChestType == data::ChestType::PlayerLevel; });
  m_hasRankPresent = containRankPresent(m_shown.rewards);
  m_pages.clear();
  m_hasChestFallen = false;
  for (auto& reward : m_shown.rewards) {
    const bool isRank = reward.ChestType == data::ChestType::PlayerLevel;
    const auto words =
        isRank ? CeremonyEntries::PLAYER_LEVEL_UP : reward.CeremonyEntry.value_or(m_shown.words);
    for (auto& prize : prizesOf(reward)) {
      if (prize.isExperience && !showsBar) continue;
      prize.isEveryday |= std::ranges::any_of(reward.Monsters, [&](auto& won) {
        return won.MonsterId == prize.owner && isEveryday(won) &&
               prize.art == Binder::ArtResources->RewardItems.GetResourceForEvoMaterial(won.EvoMaterialID);
      });
      Page page{{prize}, words, reward.ChestType, monsterWithSummonProgress(reward)};
      page.isKnown = isWellKnown(reward.ChestType);
      // After the first chests, the progress towards a monster is worth a large card only when the player can
      // summon it.
      if (page.isForVictory() && isWellKnown(reward.ChestType, 2) &&
          page.becomes.quantity < GameLogic::GetSummoningCost())
        page.becomes = {};
      addPage(page);
    }
  }
  // Successive prizes from the same kind of chest come out of one chest.
  for (size_t i = 1; i < m_pages.size(); ++i) {
    const Page &before = m_pages[i - 1], &page = m_pages[i];
    const bool isSame =
        before.chest == page.chest && !before.prize().isExperience && !page.prize().isExperience;
    m_pages[i - 1].isLast = m_pages[i].isFirst = !isSame;
  }
  for (auto& part : {TitleCanvasGroup, DescriptionCanvasGroup, ChestsRemaining, Chest})
    part->setActive(false);
  m_renownReward->object().setActive(false);
  m_renownReward->Confetti->setActive(false);
  Hint->object().setActive(false);
  start(m_showing, showEachPageThenClose());
}

// Adds a page with one prize. If an earlier page can also show that prize, adds it there instead.
void RewardCeremony::addPage(const Page& page) {
  // Prizes appear in their order, except those from chests that the player knows.
  const auto first = page.isKnown || m_pages.empty() ? m_pages.begin() : m_pages.end() - 1;
  const auto other =
      std::find_if(first, m_pages.end(), [&page](const Page& one) { return one.canAlsoShow(page); });
  if (other == m_pages.end()) return m_pages.push_back(page);
  const auto same = std::ranges::find_if(other->prizes, [&page](const Prize& one) {
    return one.art == page.prize().art && one.owner == page.prize().owner;
  });
  if (page.isKnown && same != other->prizes.end())
    same->quantity += page.prize().quantity;
  else
    other->prizes.push_back(page.prize());
  if (page.chest == data::ChestType::PlayerLevel) other->words = page.words, other->chest = page.chest;
}

// Makes sure that the player has all prizes, even if the ceremony was closed early. Coins and gems fly to the
// counters of the HUD.
void RewardCeremony::onCleanup() {
  m_showing.stop();
  grantRewards();
  if (const auto hud = Binder::DungeonHud) {
    hud->resumeExperienceBar();
    hud->flyToHud(m_shown.rewards, {0.5f, 0.5f}, true);
  }
  if (m_showsRank) GameLogic::takeUnseenRanksAndUnlockSkills();
  m_shown = {};
}

void RewardCeremony::grantRewards() {
  if (std::exchange(m_shown.granted, true)) return;
  for (auto& reward : m_shown.rewards) GameLogic::CmdConsumeReward(reward);
}

Wait RewardCeremony::untilTapOr(std::function<bool()> holds) {
  m_tapped = false;
  return until([this, holds = std::move(holds)] { return m_tapped || holds(); });
}

// Waits for a tap. Most pages also end when they have been visible for `seconds`.
Routine<> RewardCeremony::untilRead(double seconds) {
  m_tapped = false;
  while (!m_tapped && (m_waitsForTap || seconds > 0)) {
    co_await nextFrame();
    if (isOnTop()) seconds -= clock().unscaledDelta;
  }
}

Routine<> RewardCeremony::showEachPageThenClose() {
  for (size_t i = 0; i < m_pages.size(); ++i) {
    const Page page = m_pages[i];
    colourRays(*page.prize().art);
    m_isLastPage = i + 1 == m_pages.size();
    m_waitsForTap = m_isLastPage && (m_hasRankPresent || !(page.isKnown && page.isEveryday()));
    countPrizesAfter(i);
    if (page.prize().isExperience)
      co_await showExperience(page);
    else
      co_await showPrizes(page);
    if (m_tapped) gatherPagesAfter(i);
    if (!page.prize().isExperience && m_pages[i].isLast) co_await putChestAway();
  }
  co_await closeWhenOnTop();
}

// Puts all prizes that are left on one page, because the player is in a hurry. If there are too many, fills
// several pages. Leaves out the bar of the rank: the HUD shows that, too.
void RewardCeremony::gatherPagesAfter(size_t shown) {
  const std::vector<Page> rest(m_pages.begin() + std::ptrdiff_t(shown) + 1, m_pages.end());
  m_pages.resize(shown + 1);
  for (auto& page : rest) {
    Page& last = m_pages.back();
    if (page.prize().isExperience) continue;
    last.isLast = false;
    const bool hasSpace = last.prizes.size() + page.prizes.size() <= mostOnOnePage;
    if (m_pages.size() > shown + 1 && hasSpace &&
        last.prize().isPaidOutsideCurrentHunt == page.prize().isPaidOutsideCurrentHunt) {
      last.prizes.insert(last.prizes.end(), page.prizes.begin(), page.prizes.end());
      last.words = page.words;
    } else {
      m_pages.push_back(page);
      m_pages.back().isFirst = false;
    }
  }
  m_pages.back().isLast = true;
  countPrizesAfter(shown);
}

// Shows how many prizes come after the page `shown`. Shows nothing if it is the last page.
void RewardCeremony::countPrizesAfter(size_t shown) {
  size_t remaining = 0;
  for (size_t i = shown + 1; i < m_pages.size(); ++i) remaining += m_pages[i].prizes.size();
  ChestsRemaining->setActive(remaining > 0);
  ChestsRemainingText->text = L("REWARD_REMAINING_COUNT", remaining);
}

// Writes the texts above the prizes.
void RewardCeremony::writeTexts(const Page& page) {
  const auto& words = App::ConfigUi::ceremonyEntry(page.words);
  const std::string name = L(page.prize().art->Name);
  const auto say = [&](std::string_view key, const std::string& ifNamesOneOfMany) {
    const std::string text = L(key, name);
    const bool namesOneOfMany = page.prizes.size() > 1 && text.find(name) != std::string::npos;
    return namesOneOfMany ? ifNamesOneOfMany : text;
  };
  Title->text = L(page.prize().isShare ? "REWARD_EVENTS_BUFF_TITLE" : std::string_view(words.Title));
  Header->text = say(words.Header, L("REWARD_YOU_EARNED_2"));
  const bool isRank = page.words == App::ConfigUi::CeremonyEntries::PLAYER_LEVEL_UP;
  Subheader->text = isRank ? rankUpTip() : say(words.Subheader, "");
  if (!m_shown.title.empty()) {
    Title->text = m_shown.title;
    Header->text = m_shown.header;
    Subheader->text.clear();
  }
  if (page.prize().isPaidOutsideCurrentHunt) Subheader->text = L("REWARD_WAITS_IN_CITY");
}

// Returns how many seconds a player needs to look at the prizes and to read the texts above them. He knows
// everyday prizes and their usual texts by heart.
double RewardCeremony::secondsToRead(const Page& page) const {
  const bool isUsualText = m_shown.title.empty() && !page.prize().isPaidOutsideCurrentHunt;
  if (page.isEveryday() && isUsualText) return 0.3 + 0.25 * double(page.prizes.size());
  if (page.isKnown && isUsualText) return timeForRarePrize;
  constexpr double letter = 0.05;
  const bool hasText = DescriptionCanvasGroup->isSwitchedOn();
  return std::max(timeForRarePrize,
                  hasText ? letter * double(countCodePoints(Header->text + Subheader->text)) : 0);
}

Routine<> RewardCeremony::showPrizes(Page page) {
  const Prize& prize = page.prize();
  writeTexts(page);
  // Show a description for the first prize of a chest. Also show one if the prize waits in the story while
  // the player is in a hunt: he must know where it is.
  const bool hasWords = !prize.isShare && (page.isFirst || prize.isPaidOutsideCurrentHunt);
  TitleCanvasGroup->setActive(true);
  Together->setActive(false);
  const std::string pictures = "chest-" + kindOfChest(page.chest) + "-";
  for (const auto& [part, state] : {std::pair("Chest", "whole"), {"Ajar", "ajar"}, {"Open", "open"}})
    Chest->child(part)->findHere<Image>()->sprite = pictures + state;
  ChestsRemaining->child("Chest")->findHere<Image>()->sprite = pictures + "whole";
  Chest->setActive(true);
  Chest->setLocalScale({1, 1, 1});
  Animator& moves = *Chest->findHere<Animator>();
  if (!std::exchange(m_hasChestFallen, true)) {
    moves.play(page.isKnown ? "Open" : "Fall");
    const bool isNewPresent = !page.isKnown && isPresent(page.words);
    playSound(isNewPresent ? AudioSourceType::SfxUi_RewardPresent : AudioSourceType::SfxUi_Rewards_Fly_In);
    co_await untilTapOr([&moves] {
      const Animator::State now = moves.state();
      return now.name == "Open" && now.progress >= 1;
    });
  }
  if (page.isFirst && page.words == CeremonyEntries::PRESTIGE_REWARD) m_renownReward->throwConfetti();
  applyPrizeLook(page.prizes);
  DescriptionCanvasGroup->setActive(hasWords);
  Hint->text = L("CEREMONY_PROMPT_TAP_TO_CLAIM");
  Hint->object().setActive(m_waitsForTap);
  Fountain->play("Throws");
  if (page.prizes.size() > 1)
    co_await throwSmallCards(page.prizes);
  else
    co_await showLargeCard(page, hasWords);
  co_await untilRead(secondsToRead(page));
  if (Binder::AudioSystem) Binder::AudioSystem->fadeOutAudioSources(prize.sound, 0.3f);
  playSound(AudioSourceType::SfxUi_Rewards_Fly_Out);
}

Routine<> RewardCeremony::putChestAway() {
  DescriptionCanvasGroup->setActive(false);
  co_await shrinkAndHide(Chest);
}

Routine<> RewardCeremony::showLargeCard(Page page, bool hasWords) {
  const Prize& prize = page.prize();
  const std::string name = L(prize.art->Name);
  const bool isNamedAbove = hasWords && (Header->text + Subheader->text).find(name) != std::string::npos;
  showPicture(*ItemImageHandler->object().parent(), prize);
  label(prize.amount(), !isNamedAbove || prize.quantity == 0 ? name
                        : prize.owner.empty()                ? ""
                                              : MonsterVisualUtils::GetMonsterNameFromID(prize.owner));
  Chest->findHere<Animator>()->play(prize.art->Entrance);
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
void RewardCeremony::colourRays(const data::RewardItemResource& art) {
  Ray1->colour = Chest->child("Light")->findHere<Image>()->colour = art.Primary;
  Ray2->colour = art.Secondary;
  BackgroundOverlay->colour = art.Secondary * Colour(0.8f, 0.8f, 0.8f);
}

// Returns the colour of the card that shows this prize. For a buff of a hunt, it tells the buff's rarity.
static Colour cardColour(const Prize& prize) {
  if (prize.isShare) return Colour::named(prize.isCommon ? "rare" : "epic");
  return prize.art->Secondary;
}

// Throws a small card for each prize out of the chest, quickly one after another. After a tap, the rest comes
// at once.
Routine<> RewardCeremony::throwSmallCards(std::vector<Prize> prizes) {
  constexpr size_t longestRow = 3;
  constexpr double interval = 0.12, flight = 0.22;
  const size_t above = prizes.size() > longestRow ? prizes.size() / 2 : 0;
  // The player may have tapped while the cards of the page before still flew.
  for (auto& flight : m_flights) flight.kill();
  m_flights.clear();
  std::vector<Ref<SceneObject>> cards;
  const auto show = [&](SceneObject& card, size_t) {
    const Prize& prize = prizes[cards.size()];
    showPicture(card, prize);
    card.child("Card")->findHere<Image>()->colour = cardColour(prize);
    card.child("QuantityText")->findHere<Text>()->text = prize.amount();
    card.setLocalScale({});
    cards.push_back(card);
  };
  showRows(*Together->child("Above"), above, show);
  showRows(*Together->child("Below"), prizes.size() - above, show);
  Together->child("Above")->setActive(above > 0);
  const float size = prizes.size() < longestRow ? 1.2f : 1;  // a full row is as wide as a slim screen
  Together->setLocalScale({size, size, size});
  Together->setActive(true);
  co_await nextFrame();  // the rows arrange their cards at the end of the frame

  bool isHurried = false;
  for (size_t i = 0; i < cards.size(); ++i) {
    SceneObject& card = *cards[i];
    const Vector3 way = Fountain->object().position() - card.position();
    card.rect->aside = {way.x, way.y};
    m_flights.push_back(Sequence()
                            .then(slideToOffset(card, {}, flight, Easing::Function::OUT_BACK))
                            .with(scaleTo(card, 1, flight, Easing::Function::OUT_BACK))
                            .start(card));
    Chest->findHere<Animator>()->play("Throws");
    playSound(prizes[i].sound);
    const double next = clock().unscaledTime + interval;
    if (!isHurried) co_await untilTapOr([this, next] { return clock().unscaledTime >= next; });
    isHurried = isHurried || m_tapped;
  }
}

// Colours the large card and its light to match the first prize, and sets the small pictures that fly out of
// the chest.
void RewardCeremony::applyPrizeLook(const std::vector<Prize>& prizes) {
  const Prize& prize = prizes.front();
  SceneObject& card = *ItemImageHandler->object().parent();
  card.child("Card")->findHere<Image>()->colour = cardColour(prize);
  card.child("Light")->findHere<Image>()->colour = prize.art->Primary;
  const auto pieces = Fountain->object().findAllWithin<Image>(true);
  for (size_t i = 0; i < pieces.size(); ++i) pieces[i]->sprite = prizes[i % prizes.size()].art->SmallSprite;
}

// Writes amount and name on the prize's card. Without a name, the amount is centred in the lower part of the
// card.
void RewardCeremony::label(const std::string& amount, const std::string& name) {
  constexpr float halfLine = -42;
  QuantityText->text = amount;
  Name->text = name;
  QuantityText->object().rect->aside = {0, name.empty() ? halfLine : 0};
}

// Replaces the picture of monster parts by that of their monster, and shows how many parts the player has.
Routine<> RewardCeremony::turnCardInto(Prize monster) {
  const Ref<SceneObject> card = ItemImageHandler->object();
  co_await Sequence().then(scaleTo(*card, 0, 0.12, Easing::Function::IN_BACK)).start(object());
  showPicture(*card->parent(), monster);
  colourRays(*monster.art);
  label(data::NumberToString(monster.quantity, 0) + "/" + std::to_string(GameLogic::GetSummoningCost()),
        L(monster.art->Name));
  co_await Sequence().then(scaleTo(*card, 1, 0.25, Easing::Function::OUT_BACK)).start(object());
}

Routine<> RewardCeremony::showExperience(Page page) {
  TitleCanvasGroup->setActive(false);
  Hint->object().setActive(false);
  SceneObject& picture = m_renownReward->object();
  picture.setActive(true);
  picture.setLocalScale({1, 1, 1});
  RoutineHandle counts =
      start(m_renownReward->Count(L(App::ConfigUi::ceremonyEntry(page.words).Title), m_standing.rank,
                                  m_standing.experience, page.prize().quantity));
  co_await untilTapOr([counts] { return !counts.running(); });
  m_renownReward->SkipToEnd();
  co_await counts;
  m_standing.experience += page.prize().quantity;
  Hint->text = L("UI_PROMPT_TAP_TO_CONTINUE");
  Hint->object().setActive(m_isLastPage);
  const bool isNewRank = m_renownReward->Confetti->isSwitchedOn();
  co_await untilRead(isNewRank ? 1 : 0.4);
  co_await shrinkAndHide(picture);
}

Routine<> RewardCeremony::shrinkAndHide(Ref<SceneObject> part) {
  Hint->object().setActive(false);
  co_await Sequence().then(scaleTo(*part, 0, 0.2, Easing::Function::IN_BACK)).start(object());
  part->setActive(false);
}
}  // namespace PlayerView
