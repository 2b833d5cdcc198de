#include "ui/ceremonies/reward_ceremony_menu.h"

#include <algorithm>
#include <ranges>

#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "data/looks/sounds.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "player/commands/rank_up.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/player.h"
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
  m_granted = 0;
  m_showsRank = false;
  for (size_t i = 0; i < m_shown.rewards.size(); ++i) {
    const GameLogic::Reward& reward = m_shown.rewards[i];
    const bool isRank = reward.ChestType == data::ChestType::PlayerLevel;
    const auto words =
        isRank ? CeremonyEntries::PLAYER_LEVEL_UP : reward.CeremonyEntry.value_or(m_shown.words);
    for (auto& prize : CreateVisualInformationList(reward)) {
      // There is no rank above the highest one, so experience brings nothing then.
      if (prize.isExperience && GameLogic::xpCostOfNextRank(m_standing.rank) == 0) continue;
      m_pages.push_back({prize, words, isRank, monsterWithSummonProgress(reward), i});
      // The reward for a rank tells the player the rank, too. A banner would only repeat that.
      m_showsRank |= isRank || prize.isExperience;
    }
    if (!m_pages.empty()) m_pages.back().rewardsWithIt = i + 1;
  }
  for (auto& part : elements()) part->setLocalScale({0, 0, 0});
  BackgroundOverlay->object().rect->alpha = 1;
  Chest->object().setActive(false);
  m_renownReward->object().setActive(false);
  m_renownReward->Confetti->setActive(false);
  Hint->object().setActive(false);
  start(m_showing, showEachPageThenClose());
}

// Makes sure that the player has all prizes, even if the ceremony was closed early.
void RewardCeremonyMenu::onCleanup() {
  m_showing.stop();
  grantRewards();
  if (const auto hud = Binder::DungeonHud) hud->resumeExperienceBar();
  if (m_showsRank) GameLogic::takeUnseenRanksAndUnlockSkills();
  m_shown = {};
}

// Gives the player the first `count` rewards, unless he has them, and lets their coins and gems fly to the
// HUD.
void RewardCeremonyMenu::grantRewardsUpTo(size_t count) {
  const auto hud = Binder::DungeonHud;
  for (; m_granted < count; ++m_granted) {
    const GameLogic::Reward& reward = m_shown.rewards[m_granted];
    if (!m_shown.granted) GameLogic::CmdConsumeReward(reward);
    if (hud) hud->flyToHud({reward}, rectInViewport(Chest->object()).centre(), true);
  }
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
    PrepareForReward(i);
    if (!m_pages[i].prize.isExperience) {
      co_await showPrize(m_pages[i]);
      continue;
    }
    co_await showExperience(m_pages[i]);
    // Without a new rank, the experience ends the ceremony. onCleanup() gives the player the other prizes.
    if (std::ranges::none_of(m_pages | std::views::drop(i + 1), &Page::isForRank)) break;
  }
  co_await Finalise();
  co_await closeWhenOnTop();
}

// Writes the texts around a prize, and how many prizes follow it, without those for a new rank.
void RewardCeremonyMenu::PrepareForReward(size_t page) {
  writeTexts(m_pages[page]);
  SetRayColors(*m_pages[page].prize.art);
  const auto remaining = std::count_if(m_pages.begin() + std::ptrdiff_t(page) + 1, m_pages.end(),
                                       [](const Page& next) { return !next.isForRank; });
  ChestsRemaining->setActive(remaining > 0);
  ChestsRemainingText->text = L("REWARD_REMAINING_COUNT", int(remaining));
}

void RewardCeremonyMenu::writeTexts(const Page& page) {
  const auto& words = App::ConfigUi::ceremonyEntry(page.words);
  const std::string name = L(page.prize.art->Name);
  const bool isBought = page.words == CeremonyEntries::FOMO_PURCHASE;
  Title->text = L(!page.prize.isShare ? std::string_view(words.Title)
                  : isBought          ? "REWARD_STANDARD_TITLE"
                                      : "REWARD_EVENTS_BUFF_TITLE");
  Header->text = page.prize.isShare ? "" : L(words.Header, name);
  Subheader->text = page.prize.isShare ? "" : L(words.Subheader, name);
  if (!m_shown.title.empty()) {
    Title->text = m_shown.title;
    Header->text = m_shown.header;
    Subheader->text.clear();
  }
  if (page.prize.isPaidOutsideCurrentHunt) Subheader->text = L("REWARD_WAITS_IN_CITY");
}

// Colours the rays and the ground behind them to match a prize. On a blue ground, gold would look like
// mustard.
void RewardCeremonyMenu::SetRayColors(const data::RewardItemResource& art) {
  Ray1->colour = art.Primary;
  Ray2->colour = art.Secondary;
  BackgroundOverlay->colour = art.Secondary * Colour(0.8f, 0.8f, 0.8f);
}

// ---- A prize comes, and goes to the HUD

// Returns all that grows when a prize comes, except the prize itself.
std::vector<Ref<SceneObject>> RewardCeremonyMenu::elements() const {
  return {TitleCanvasGroup, Header->object(), Subheader->object(),
          ChestsRemaining,  Ray1->object(),   Ray2->object()};
}

void RewardCeremonyMenu::grow(SceneObject& part, float from, double seconds, Easing::Function ease) {
  part.setLocalScale({from, from, 1});
  m_growing.push_back(Sequence().then(scaleTo(part, 1, seconds, ease)).start(object()));
}

Routine<> RewardCeremonyMenu::showPrize(Page page) {
  const std::string name = L(page.prize.art->Name);
  const bool isNamedAbove = (Header->text + Subheader->text).find(name) != std::string::npos;
  Chest->initialize(page.prize, !isNamedAbove || page.prize.quantity == 0 ? name
                                : page.prize.owner.empty()
                                    ? ""
                                    : MonsterVisualUtils::GetMonsterNameFromID(page.prize.owner));
  RoutineHandle comes = start(AnimateIn(page));
  co_await untilTapOr([comes] { return !comes.running(); });
  if (comes.running()) {
    comes.stop();
    AnimateInInstant(page.prize);
  }
  Chest->onShow();
  Hint->text = L("CEREMONY_PROMPT_TAP_TO_CLAIM");
  Hint->object().setActive(true);
  RoutineHandle becomes =
      page.becomes.art ? Chest->start(Chest->AnimateAutocrafting(page.becomes)) : RoutineHandle();
  co_await untilTap();
  becomes.stop();
  if (Binder::AudioSystem) Binder::AudioSystem->fadeOutAudioSources(page.prize.sound, 0.3f);
  playSound(AudioSourceType::SfxUi_Rewards_Fly_Out);
  grantRewardsUpTo(page.rewardsWithIt);
  co_await AnimateOut();
}

// The title and the texts grow, the prize falls into place, and then the rays come.
Routine<> RewardCeremonyMenu::AnimateIn(Page page) {
  using enum Easing::Function;
  m_growing.clear();
  for (auto& part : elements()) part->setLocalScale({0, 0, 0});
  playSound(data::soundNamed("SfxUi_FlagAppear"));
  playSound(AudioSourceType::SfxUi_Rewards_Fly_In);
  grow(*TitleCanvasGroup, 0, 0.345, OUT_BOUNCE);
  TitleCanvasGroup->setLocalScale({0, 0.5f, 1});
  grow(Header->object(), 0, 0.24, OUT_BACK);
  grow(Subheader->object(), 0, 0.24, OUT_BACK);
  co_await unscaledSeconds(0.45);
  Chest->object().setActive(true);
  grow(Chest->object(), 5, 0.3, OUT_BOUNCE);
  co_await unscaledSeconds(0.05);
  playSound(page.prize.fanfare);
  playSound(page.prize.sound);
  grow(*ChestsRemaining, 0, 0.24, OUT_BACK);
  co_await unscaledSeconds(0.2);
  grow(Ray1->object(), 0, 0.45, OUT_BACK);
  grow(Ray2->object(), 0, 0.45, OUT_BACK);
  co_await unscaledSeconds(0.2);
}

void RewardCeremonyMenu::AnimateInInstant(const RewardVisualInformation& prize) {
  if (!Chest->object().active()) {
    playSound(prize.fanfare);
    playSound(prize.sound);
  }
  for (auto& part : m_growing) part.kill();
  for (auto& part : elements()) part->setLocalScale({1, 1, 1});
  Chest->object().setActive(true);
  Chest->object().setLocalScale({1, 1, 1});
}

Routine<> RewardCeremonyMenu::AnimateOut() {
  Hint->object().setActive(false);
  for (auto& part : m_growing) part.kill();
  co_await Sequence()
      .then(scaleTo(Chest->object(), 0, 0.2))
      .with(scaleTo(Ray1->object(), 0, 0.2))
      .with(scaleTo(Ray2->object(), 0, 0.2))
      .start(object());
  Chest->object().setActive(false);
}

Routine<> RewardCeremonyMenu::showExperience(Page page) {
  for (auto& part : elements()) part->setLocalScale({0, 0, 0});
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
  grantRewardsUpTo(page.rewardsWithIt);
  Hint->object().setActive(false);
  co_await Sequence().then(fadeTo(picture, 0, 0.15)).start(object());
  picture.setActive(false);
  picture.rect->alpha = 1;
}

// Shrinks the texts, and makes the background transparent.
Routine<> RewardCeremonyMenu::Finalise() {
  Sequence goes;
  goes.then(fadeTo(BackgroundOverlay->object(), 0, 0.3));
  for (auto& part : elements()) goes.with(scaleTo(*part, 0, 0.3, Easing::Function::IN_BACK));
  co_await goes.start(object());
}
}  // namespace PlayerView
