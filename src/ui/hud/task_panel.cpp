#include "ui/hud/task_panel.h"

#include <algorithm>

#include "core/pools/spawn_pool.h"
#include "data/balance/achievements.h"
#include "data/balance/curves.h"
#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/chest_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "data/tables/find.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/system/random.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/commands/missions.h"
#include "player/commands/rewards.h"
#include "player/events/shop_events.h"
#include "player/gameplay_holds.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/district_utils.h"
#include "player/profile/gates.h"
#include "player/profile/player.h"
#include "services/adverts/ads_system.h"
#include "services/binder.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/monsters.h"
#include "ui/openings/story.h"
#include "ui/stage/stage_screen.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TaskPanel)

using data::AudioSourceType;
using data::TaskPanelItemType;

int taskOrder(TaskPanelItemType type) {
  switch (type) {
    case TaskPanelItemType::BossChestDrop: return 0;
    case TaskPanelItemType::BossHuntMilestoneReward: return 6;
    case TaskPanelItemType::MissionCompleted: return int(TaskPanelItemType::MAX);
    default: return int(type);
  }
}

void TaskPanel::enabled() {
  on(GameLogic::shopEvents().NewBossChestAdded, &TaskPanel::onNewBossChest);
  on(OnItemClicked, &TaskPanel::onTapped);
}

void TaskPanel::onTapped(TaskPanelItemType type) {
  const auto menus = Binder::System<MenuSystem>;
  if (menus && menus->refusesMenuChanges()) return;
  // During a transition of the fight, only a lesson that shows the panel can ask for a tap.
  if (GameLogic::gameplayHolds().transition.on() && !m_isForced.on()) return;
  using App::ConfigUi::CeremonyEntries, data::RewardSourceType;
  const bool isChest = type == TaskPanelItemType::BossChestDrop;
  if (!isChest && type != TaskPanelItemType::BossHuntMilestoneReward)
    openOrClaimTask(type);
  else if (!m_opening.running())
    start(m_opening,
          isChest ? claimAndShowRewards(RewardSourceType::Boss, CeremonyEntries::BOSS_VICTORY)
                  : claimAndShowRewards(RewardSourceType::BossHuntMilestone, CeremonyEntries::EVENT_REWARD));
}

// Claims the chests of all defeated bosses or the rewards of all milestones, and shows them in one ceremony.
// Until then the fight waits, and no boss comes by itself.
Routine<> TaskPanel::claimAndShowRewards(data::RewardSourceType source,
                                         App::ConfigUi::CeremonyEntries words) {
  const Token bossWaits = GameLogic::gameplayHolds().bossMustWait.hold(), fightWaits = GameLogic::holdFight();
  Token requestsRun = GameLogic::holdFightWithOverlay();  // shows one busy overlay for all requests
  std::vector<GameLogic::Reward> all;
  // The server sends at most 150 rewards at once. After each request, it sends those that still wait.
  for (;;) {
    const auto waiting = GameLogic::player().shop.GetUnclaimedRewardsFromSource(source);
    if (waiting.empty()) break;
    const auto claimed = co_await GameLogic::execute(GameLogic::CmdClaimRewards(waiting, {.words = words}));
    all.insert(all.end(), claimed.Data().begin(), claimed.Data().end());
    // After a refusal, send no other request: the player would read the same error once more.
    if (claimed.Data().empty()) break;
  }
  requestsRun.release();
  if (all.empty()) co_return;
  co_await openMenuWhenFree(menus::Rewards{.rewards = std::move(all), .granted = true});
  co_await Binder::System<MenuSystem>->waitForMenuToBeClosed(data::MenuType::RewardCeremonyMenu);
}

namespace {
// Opens the screen in which the player can summon or enhance a monster. Returns false if neither is possible.
bool openSummonOrEnhanceScreen() {
  GameLogic::Player& player = GameLogic::player();
  for (auto& monster : player.collection.MonsterCollection) {
    if (GameLogic::MonsterUtils::CanSummonMonster(player, monster.Id())) {
      openAbove(menus::MonsterCollection{});
      return true;
    }
    if (GameLogic::MonsterUtils::CanAffordNextEnhancement(player, monster)) {
      openAbove(menus::MonsterProfile{.monster = monster});
      return true;
    }
  }
  return false;
}

// Opens the popup that offers a gift for watching a video. If there is no such gift now, opens the popup that
// offers a few coins.
void openGift(data::AdCategory category, const std::string& reward, const std::string& monster) {
  if (Service::Binder::System<Service::AdsSystem>->CanDropOffer(category))
    openGameBonusPopup(category, reward, monster);
  else
    openGameBonusPopup(data::AdCategory::CoinBonus, "", "");
}
}  // namespace

// Opens the screen that the task is about, or claims the task's reward.
void TaskPanel::openOrClaimTask(TaskPanelItemType type) {
  const auto& videos = GameLogic::player().shop.IVIState;
  switch (type) {
    case TaskPanelItemType::MissionCompleted:
    case TaskPanelItemType::MissionsBigPrize: openAbove(menus::Missions{}); return;
    case TaskPanelItemType::PetAuraNotification:
      openAbove(menus::MonsterCollection{.tab = menus::MonsterCollection::Pets});
      break;
    case TaskPanelItemType::MonsterAction:
      if (openSummonOrEnhanceScreen()) return;
      break;
    case TaskPanelItemType::GameBonusDrop:
      openGift(data::AdCategory::SingleRewardBonus, videos.SingleRewardID, videos.SingleMonsterID);
      break;
    case TaskPanelItemType::BundleGameBonusDrop:
      openGift(data::AdCategory::BundleRewardBonus, videos.BundleRewardID, videos.BundleMonsterID);
      break;
    case TaskPanelItemType::AchievementTask: claimAchievement(); break;
    case TaskPanelItemType::HighestFloorReached: claimHighestFloorReward(); break;
    default: break;
  }
  refreshTaskPanelItem(type, 0);
}

void TaskPanel::claimAchievement() {
  const auto done = GameLogic::getFirstCompletableAchievement(GameLogic::player().progress);
  const double gems = GameLogic::CmdClaimAchievement(done);
  if (gems <= 0) return;
  GameLogic::Reward won(data::ChestType::Mission, data::RewardType::Default);
  won.addResourceDrop(data::ResourceType::Diamond, gems);
  const auto& achievement = *data::findBy(App::ConfigAchievements::SHARED_DATA(),
                                          &App::ConfigAchievements::SharedData::m_id, done.id);
  const std::string required =
      MenuHelpers::BigValueToString(*achievement.requirement(done.tier), 0, true, false);
  const std::string told =
      MenuHelpers::GetFormattedDescription(data::L(achievement.Description), "$Amount$", required);
  openMenuWhenFree(menus::Rewards{
      .rewards = {won},
      .granted = true,
      .title = data::L(achievement.Title),
      .header = data::L("CEREMONY_DESCRIPTION_ACHIEVEMENT") + "\n" + MenuHelpers::HighlightText(told)});
}

// Gives the coins for reaching a higher district than ever before. Nothing in the game offers these coins
// yet.
void TaskPanel::claimHighestFloorReward() {
  GameLogic::Reward won(data::ChestType::NONE, data::RewardType::Default);
  won.addResourceDrop(data::ResourceType::Coin,
                      App::ConfigMeta::HighestFloorCoins(std::bind_front(
                          GameLogic::priceOfNextUnaffordableUpgrades, std::cref(GameLogic::player()))));
  GameLogic::CmdConsumeReward(won);
  openMenuWhenFree(menus::Rewards{.rewards = {won},
                                  .granted = true,
                                  .title = data::L("CEREMONY_TITLE_HIGHEST_FLOOR"),
                                  .header = data::L("CEREMONY_DESCRIPTION_HIGHEST_FLOOR")});
}

void TaskPanel::refreshTaskPanelItem(TaskPanelItemType type, int counter, int64_t endsAt) {
  m_wanted[type] = {counter, endsAt};
}

void TaskPanel::RefreshTaskPanelAchievements() {
  refreshTaskPanelItem(TaskPanelItemType::AchievementTask,
                       GameLogic::getNumberOfCompletableAchievements(GameLogic::player().progress));
}

namespace {
bool hasMissions() {
  const GameLogic::Progress& progress = GameLogic::player().progress;
  return progress.CurrentMissionSet && GameLogic::doUnlockMissions(progress) &&
         isUnlocked(data::FeatureType::Missions);
}
}  // namespace

void TaskPanel::refreshTaskPanelMissionsBigPrize() {
  refreshTaskPanelItem(
      TaskPanelItemType::MissionsBigPrize,
      hasMissions() && GameLogic::GetNumRewardableMissions(GameLogic::player().progress) == 0);
}

// Calls the function every 2 to 4 seconds.
void TaskPanel::autoRefresh(double& next, void (TaskPanel::*refresh)()) {
  if (clock().unscaledTime < next) return;
  next = clock().unscaledTime + 2 + double(cosmeticRandom().between(0, 2));
  (this->*refresh)();
}

void TaskPanel::update() {
  if (!GameLogic::activeRun()) return;
  if (clock().unscaledTime >= m_nextCount) {
    m_nextCount = clock().unscaledTime + 0.5;
    countWaitingTasks();
  }
  autoRefresh(m_nextMissionCount, &TaskPanel::refreshTaskPanelMissionCompleted);
  autoRefresh(m_nextMilestoneCount, &TaskPanel::RefreshMilestoneReward);
  slideIfMoved();
  if (!m_sliding.running() && !IsRewardIntroAnimationActive()) updateItems();
}

// Counts the chests and gifts that wait for the player.
void TaskPanel::countWaitingTasks() {
  refreshTaskPanelItem(TaskPanelItemType::BossChestDrop,
                       GameLogic::GetUnclaimedBossRewardCount(GameLogic::player()));
  if (const auto gifts = Service::Binder::System<Service::AdsSystem>) {
    for (auto type : {TaskPanelItemType::GameBonusDrop, TaskPanelItemType::BundleGameBonusDrop})
      refreshTaskPanelItem(type, gifts->countWaitingGifts(type));
  }
}

void TaskPanel::refreshTaskPanelMissionCompleted() {
  refreshTaskPanelItem(TaskPanelItemType::MissionCompleted,
                       hasMissions() ? GameLogic::GetNumRewardableMissions(GameLogic::player().progress) : 0);
}

void TaskPanel::RefreshMilestoneReward() {
  refreshTaskPanelItem(TaskPanelItemType::BossHuntMilestoneReward,
                       GameLogic::GetUnclaimedMilestoneRewardCount(GameLogic::player()));
}

void TaskPanel::updateItems() {
  bool changed = false;
  for (size_t i = m_taskPanelItems.size(); i-- > 0;) {
    if (m_wanted[m_taskPanelItems[i]->Kind].counter <= 0) {
      remove(i);
      changed = true;
    }
  }
  for (auto& [type, wanted] : m_wanted) {
    if (wanted.counter <= 0) continue;
    const auto shown = std::ranges::find_if(m_taskPanelItems, [&](auto& item) { return item->Kind == type; });
    TaskPanelItem& item = shown != m_taskPanelItems.end() ? **shown : (changed = true, add(type));
    item.Refresh(wanted.counter, wanted.endsAt);
  }
  if (changed) arrangeItems();
}

TaskPanelItem& TaskPanel::add(TaskPanelItemType type) {
  TaskPanelItem& item = *SpawnPool::Instance(scene())
                             ->Spawn("JDW/Prefabs/Hud/TaskPanelItem", *m_taskPanelVerticalGroup)
                             .findHere<TaskPanelItem>();
  item.Initialize(type);
  item.slideIn(0.12 * double(m_taskPanelItems.size()));
  m_taskPanelItems.push_back(item);
  return item;
}

void TaskPanel::remove(size_t index) {
  SpawnPool::Instance(scene())->Despawn(m_taskPanelItems[index]->object());
  m_taskPanelItems.erase(m_taskPanelItems.begin() + long(index));
}

// Sorts the icons. Those beyond the maximum are hidden.
void TaskPanel::arrangeItems() {
  std::ranges::sort(m_taskPanelItems, {}, [](auto& item) { return taskOrder(item->Kind); });
  m_clicks.clear();
  for (size_t i = 0; i < m_taskPanelItems.size(); ++i) {
    TaskPanelItem& item = *m_taskPanelItems[i];
    item.object().setSiblingIndex(i);
    item.object().setActive(i < size_t(App::ConfigUi::TASK_PANEL_NUM_VISIBLE_ITEMS_MAX));
    item.SetRaysActive(item.Kind == TaskPanelItemType::BossChestDrop && m_raysEnabled);
    m_clicks.push_back(
        item.object().findHere<Button>()->onClick.connect([this, type = item.Kind] { OnItemClicked(type); }));
  }
}

void TaskPanel::ToggleRaysEnabled(bool areShown) {
  m_raysEnabled = areShown;
  arrangeItems();
}

bool TaskPanel::holds(data::TaskPanelItemType type) const {
  return std::ranges::any_of(m_taskPanelItems, [type](auto& item) { return item->Kind == type; });
}

// Whether a lesson needs the panel, or the squad fights in the street, without a boss, a menu or a ceremony.
bool TaskPanel::shouldShow() const {
  const auto run = GameLogic::activeRun();
  return m_isForced.on() || (run && run->CurrentGameplayState == GameLogic::GameplayState::ACTION &&
                             !GameLogic::isBossFight() && !GameLogic::gameplayHolds().bossMustWait.on());
}

// Returns an offset downwards while a banner names the district, and to the right while the panel is hidden.
Vector2 TaskPanel::wantedOffset() const {
  const auto stage = Binder::System<StageScreen>;
  return {shouldShow() ? 0.f : 320.f, stage && stage->isAnnouncingDistrict() ? -180.f : 0.f};
}

void TaskPanel::slideIfMoved() {
  const Vector2 aside = wantedOffset();
  if (std::exchange(m_aside, aside) == aside) return;
  m_sliding =
      Sequence()
          .then(slideToOffset(*m_taskPanelVerticalGroup, aside, 0.25,
                              aside.x == 0 ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC))
          .start(object());
}

// Lets a boss's new treasure chest appear in the middle of the screen, and fly to the panel. Then names the
// next district. After the boss of a whole city, the chest is in the panel at once.
void TaskPanel::onNewBossChest() {
  const GameLogic::Player& player = GameLogic::player();
  if (GameLogic::DistrictUtils::DoesDistrictHaveACityBoss(player, GameLogic::activeRun()->Floor)) return;
  SceneObject& chest = m_rewardIntroAnimationItem->object();
  m_rewardIntroAnimationItem->sprite =
      Binder::ArtResources->TaskPanelItems.GetTaskPanelItem(TaskPanelItemType::BossChestDrop).IconSprite;
  chest.setActive(true);
  chest.rect->alpha = 0;
  chest.rect->aside = {};
  chest.setLocalScale(Vector3{1, 1, 1} * 0.4f);
  const Vector3 usual = centreOf(chest), panel = centreOf(*m_taskPanelVerticalGroup);
  // The squad cheers in the middle of the screen: keep the chest above it.
  const Vector2 from{0, 120}, place{0, 260}, below{0, 220};
  const Vector2 inPanel{panel.x - usual.x, panel.y - usual.y + sizeOf(*m_taskPanelVerticalGroup).y / 2 - 80};
  chest.rect->aside = from;
  m_rewardIntroSequence = Sequence()
                              .call([] { playSound(AudioSourceType::SfxUi_RewardAwarded); })
                              .then(slideToOffset(chest, place, 0.4, Easing::Function::OUT_CUBIC))
                              .with(fadeTo(chest, 1, 0.1))
                              .with(scaleTo(chest, 1.3f, 0.4, Easing::Function::OUT_BACK))
                              .then(scaleTo(chest, 1.15f, 0.1))
                              .wait(0.4)
                              .then(slideToOffset(chest, below, 0.12, Easing::Function::OUT_QUAD))
                              .call([] { playSound(AudioSourceType::SfxUi_RewardSweep); })
                              .then(slideToOffset(chest, inPanel, 0.35, Easing::Function::IN_CUBIC))
                              .with(scaleTo(chest, 0.6f, 0.35))
                              .hide(chest)
                              .call([] {
                                GameLogic::shopEvents().BossChestIntroAnimationFinished();
                                // The run may still be in the district that has just been won.
                                Binder::System<StageScreen>->DisplayDistrictAnnouncementBanner(
                                    GameLogic::player().progress.getCurrentFloor());
                              })
                              .start(object());
}
}  // namespace PlayerView
