#include "screens/hunts/hunt_end.h"

#include <cmath>

#include "data/economy/rewards.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "services/binder.h"
#include "services/hunts/boss_hunt_system.h"
#include "services/task_manager.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(BossHuntEndPopup)

using data::L, GameLogic::player;

// ---- Showing the result of a hunt

namespace {
Service::BossHuntSystem* hunts() { return Service::Binder::System<Service::BossHuntSystem>.get(); }

bool hasHuntResultToShow() {
  const bool isBossHere = !player().IsInBossHunt() && GameLogic::isBossFight();
  return hunts() && hunts()->huntWithUnseenResult() != 0 && !isBossHere;
}

// Shows the player's result in an ended hunt, then claims its prizes and shows them.
Routine<> showResultAndClaimPrizes(int event) {
  const Token homeWaits = hunts()->markResultSeenAndStayInHunt(event),
              prize = Binder::System<AnnouncementSystem>->rewardShowing.hold();
  const auto menus = Binder::System<MenuSystem>;
  co_await openMenuWhenFree(
      menus::BossHuntEnd{.BossEvent = GameLogic::BossHuntEventUtils::GetBossHuntEventById(event)});
  co_await menus->waitForMenuToBeClosed(menus::BossHuntEnd::menu);
  const auto claimed = co_await GameLogic::execute(GameLogic::CmdClaimEventRewards(event));
  if (claimed.Data().empty()) co_return;
  co_await openMenuWhenFree(menus::Rewards{
      .rewards = claimed.Data(), .words = App::ConfigUi::CeremonyEntries::EVENT_REWARD, .granted = true});
  co_await menus->waitForMenuToBeClosed(menus::Rewards::menu);
}

[[maybe_unused]] const bool registeredAtStart = registerNews(News::EventRewards, hasHuntResultToShow, [] {
  Service::Binder::TaskManager->StartTask(showResultAndClaimPrizes(hunts()->huntWithUnseenResult()));
});
}  // namespace

// ---- The popup with the result of a hunt

std::string BossHuntEndPopup::title() const { return L("EVENTS_ENDED_TITLE"); }

void BossHuntEndPopup::onPreShow() {
  if (!m_shown.BossEvent) throw std::runtime_error("BossHuntEndPopup was opened without a hunt");
  const online::BossHuntEventModel& hunt = *m_shown.BossEvent;
  const auto& own = hunt.LeaderboardState.UserEntry;
  const auto [reached, open] =
      GameLogic::BossHuntEventUtils::countMilestonesForPlayerRank(hunt, player().progress.Rank);
  m_playerRankText->text = "#" + std::to_string(own.Rank);
  Guest->sprite = MonsterVisualUtils::GetMonsterFullSprite(hunt.Data.MonsterId);
  showPrize(hunt);
  playSound(data::AudioSourceType::SfxUi_RewardNewMonster);

  showPartialResult(0, own.Score, reached, open);
  Laurel->setLocalScale({2.5f, 2.5f, 1});
  Prize->setLocalScale({0, 0, 1});
  m_count = Sequence()
                .wait(0.15)
                .then(scaleTo(*Laurel, 1, 0.15, Easing::Function::IN_QUAD))
                .call([] { playSound(data::AudioSourceType::SfxUi_RewardSlam); })
                .then(progress(0.6, [this, score = own.Score, reached,
                                     open](float share) { showPartialResult(share, score, reached, open); }))
                .wait(0.2)
                .then(scaleTo(*Prize, 1, 0.3, Easing::Function::OUT_BACK))
                .start(object());
}

void BossHuntEndPopup::showPartialResult(float share, int bosses, int reachedMilestones,
                                         int unlockedMilestones) {
  const auto part = [share](int whole) { return int(std::lround(share * float(whole))); };
  m_bossPointsText->text = BigNumberFormatter::NumberToString(part(bosses), 2, false, true);
  m_milestonesText->text = std::to_string(part(reachedMilestones)) + "/" + std::to_string(unlockedMilestones);
}

void BossHuntEndPopup::showPrize(const online::BossHuntEventModel& hunt) {
  const auto* tier = hunt.rewardFor(hunt.LeaderboardState.UserEntry.Rank);
  const auto* row = tier ? GameLogic::tableRow<data::RewardsDatabase>(tier->RewardId) : nullptr;
  Prize->setActive(row && row->m_monsterMaterialCount > 0);
  if (!Prize->isSwitchedOn()) return;
  const std::string guest = hunt.Data.MonsterId;
  if (const auto* art = Binder::ArtResources->MonsterPortraits.GetResource(guest))
    m_rewardDnaIcon->sprite = art->EvoIconSprite;
  MonsterVisualUtils::ShowMonsterName(*m_rewardLogoIcon, guest);
  const auto& looks = Binder::ArtResources->RewardItems;
  if (const auto* art = looks.GetResourceForEvoMaterial(row->m_monsterMaterialType))
    m_rewardMaterialRarityIcon->sprite = art->LargeSprite;
  m_rewardAmountText->text = BigNumberFormatter::NumberToString(row->m_monsterMaterialCount, 2, false, true);
  m_rewardRarityText->text = MonsterVisualUtils::GetRarityWithDNAFromTier(int(row->m_monsterMaterialType));
}

void BossHuntEndPopup::onCleanup() {
  m_count.complete();
  if (const auto tell = std::exchange(m_shown.OnPopupEnd, {})) tell();
}
}  // namespace PlayerView
