#include "ui/news/announcement_system.h"

#include <algorithm>
#include <cstdlib>

#include "core/root/binder.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/missions.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/gameplay_holds.h"
#include "player/missions/missions.h"
#include "player/profile/district_utils.h"
#include "player/profile/gates.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "ui/openings/story.h"
#include "ui/stage/stage_screen.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using GameLogic::GameplayState;
using GameLogic::player;

namespace {
constexpr auto firstLogin = "first_login", lastDay = "last_login_day";

struct Registered {
  News news;
  bool (*isPending)();
  void (*open)();
};
std::vector<Registered>& registered() {
  static std::vector<Registered> all;
  return all;
}

// Whether a frenzy is starting, running or ending.
bool isFrenzyShown() {
  const auto& berserk = GameLogic::Binder::BerserkSystem;
  return player().squad.BerserkActive || (berserk && berserk->isStartingOrEnding());
}
}  // namespace

bool registerNews(News news, bool (*isPending)(), void (*open)()) {
  registered().push_back({news, isPending, open});
  return true;
}

Token AnnouncementSystem::addNewsSource(News news, std::function<bool()> isPending,
                                        std::function<void()> open) {
  const auto behind =
      std::ranges::find_if(*m_sources, [news](const Source& other) { return other.news > news; });
  const auto mine = m_sources->insert(behind, {news, std::move(isPending), std::move(open)});
  return Token([all = m_sources, mine] { all->erase(mine); });
}

void AnnouncementSystem::queuePopup(const std::string& id, std::function<void()> open) {
  if (std::ranges::find(m_popups, id, &Popup::id) == m_popups.end())
    m_popups.push_back({id, std::move(open)});
}

bool AnnouncementSystem::HasPending(News news) const {
  return std::ranges::any_of(*m_sources,
                             [news](const Source& one) { return one.news == news && one.isPending(); });
}

void AnnouncementSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &AnnouncementSystem::letMissionsOpenOnNewDay);
  // Also look at the date when the player returns: the app may have been in the background overnight.
  on(GameLogic::playerEvents().ReturnedToApp, &AnnouncementSystem::letMissionsOpenOnNewDay);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &AnnouncementSystem::onGameplayStateChanged);
}

// Lets the first district of each city be announced.
void AnnouncementSystem::onGameplayStateChanged(GameplayState from, GameplayState to) {
  if (from == GameplayState::ENDED || to != GameplayState::START_CEREMONY_STEP1) return;
  const int floor = GameLogic::activeRun()->Floor;
  m_isPendingCityEntryAnnouncement =
      floor == 0 || (GameLogic::DistrictUtils::DoesDistrictHaveABoss(player(), floor - 1) &&
                     GameLogic::DistrictUtils::DoesDistrictHaveACityBoss(player(), floor - 1));
}

// Adds the news sources from registerNews(), and those of this system itself.
void AnnouncementSystem::created() {
  for (auto& [news, isPending, open] : registered()) m_own.push_back(addNewsSource(news, isPending, open));
  m_own.push_back(addNewsSource(
      News::WelcomeBack,
      [this] { return !noWelcomeBack.on() && player().shop.UnshownEarnings.NumMinionKills > 0; },
      [] { openMenuWhenFree(menus::WelcomeBack{}); }));
  m_own.push_back(addNewsSource(
      News::TutorialPopup, [this] { return !m_popups.empty(); },
      [this] {
        const auto open = std::move(m_popups.front().open);
        m_popups.pop_front();
        open();
      }));
  m_own.push_back(addNewsSource(
      News::Missions, [this] { return shouldOpenMissions(); }, [this] { openMissions(); }));
}

// Lets the missions screen open by itself once more if a new day has begun.
void AnnouncementSystem::letMissionsOpenOnNewDay() {
  const int64_t today = GameLogic::serverTime() / (24 * 60 * 60);
  if (platform::storage().TryGetValue<int64_t>(lastDay).value_or(0) == today) return;
  platform::storage().SetValue(lastDay, today);
  platform::storage().SetValue(firstLogin, 1);
  m_hasOpenedMissions = false;
}

// Whether the missions should open without a tap of the player, which happens at most once a day.
bool AnnouncementSystem::shouldOpenMissions() const {
  const auto& progress = player().progress;
  const auto& set = progress.CurrentMissionSet;
  return !m_hasOpenedMissions && set && !GameLogic::IsFirstMissionSet(progress) &&
         isUnlocked(data::FeatureType::Missions) &&
         platform::storage().TryGetValue<int32_t>(firstLogin).value_or(0) == 1;
}
void AnnouncementSystem::keepMissionsClosedToday() {
  m_hasOpenedMissions = true;
  platform::storage().SetValue(firstLogin, 0);
}
void AnnouncementSystem::openMissions() {
  keepMissionsClosedToday();
  openAbove(menus::Missions{});
}

namespace {
// Whether a menu is changing, or one is open over which no news may open.
bool isCoveredByMenu() {
  using enum data::MenuType;
  const auto menus = Binder::System<MenuSystem>;
  if (!menus) return false;
  const data::MenuType top = menus->topmostActiveMenuType();
  return menus->InTransition() ||
         !(top == NONE || top == SlidingInventoryMenu || top == SlidingAdventurePanel || top == Story);
}
}  // namespace

bool AnnouncementSystem::IsBlocked() {
  const auto run = GameLogic::activeRun();
  if (!run || !run->ActiveRoom) return true;
  const auto state = run->CurrentGameplayState;
  const bool isQuiet = state == GameplayState::START_CEREMONY_STEP1 ||
                       state == GameplayState::START_CEREMONY_STEP2 || state == GameplayState::ACTION;
  // In the frame after a victory, the scene that follows has not changed the state yet.
  return !isQuiet || run->ActiveRoom->CompletionTriggered || isCoveredByMenu() ||
         GameLogic::isSuperFrenzyActive() || (App::Binder::Touch && !App::Binder::Touch->reacts);
}

namespace {
bool isClaimingHudReward() {
  const auto& hud = Binder::DungeonHud;
  return hud && hud->TaskPanel->isClaimingReward();
}
}  // namespace

bool AnnouncementSystem::mayOpenNow(Speaker who) const {
  const auto menus = Binder::System<MenuSystem>;
  if (rewardShowing.on() || !GameLogic::Binder::GameState.Player) return false;
  // Open no more news while a menu is queued: that menu may show news that has not appeared yet.
  const bool isQuiet = !IsBlocked() && !silent.on() && !(menus && menus->hasQueuedMenu());
  const bool areMenusStill = menus && !menus->InTransition();
  switch (who) {
    case Speaker::News: return isQuiet;
    case Speaker::ForcedOffer: return areMenusStill && !App::Binder::Splash;
    case Speaker::Lesson: {
      if (!areMenusStill || isClaimingHudReward() || isCurtainOrBannerShown() || isFrenzyShown())
        return false;
      const data::MenuType menu = menus->topmostActiveMenuType();
      return menu != data::MenuType::WelcomeBack && menu != data::MenuType::FullscreenAdMenu &&
             !HasPending(News::CloudConflict) && !HasPending(News::WelcomeBack) &&
             !HasPending(News::Missions);
    }
  }
  return false;
}

void AnnouncementSystem::update() {
  if (!GameLogic::activeRun() || !GameLogic::activeRoom()) return;
  // The player owns his offline earnings already: they are not shown later.
  if (noWelcomeBack.on() || m_deeplinkAction) player().shop.UnshownEarnings = {};
  const auto menus = Binder::System<MenuSystem>;
  if (menus && menus->IsInMenu()) m_deeplinkAction.reset();
  m_isPending = std::ranges::any_of(*m_sources, [](const Source& one) { return one.isPending(); });
  if (!mayOpenNow(Speaker::News) || followDeeplink()) return;
  const bool isCeremonyOver =
      GameLogic::activeRun()->CurrentGameplayState != GameplayState::START_CEREMONY_STEP1;
  if (isCeremonyOver && (openNextNews() || announceFloor())) return;
  if (GameLogic::doUnlockMissions(player().progress)) markAllMissionsInspected();
}

namespace {
data::FeatureType featureOf(DeeplinkAction action) {
  using enum data::FeatureType;
  return action == DeeplinkAction::ShowMissions     ? Missions
         : action == DeeplinkAction::ShowGachaStore ? Gacha
                                                    : StoreIVI;
}
}  // namespace

// Opens the screen to which a tapped notification leads. If the screen cannot open now, drops the
// notification and returns false.
bool AnnouncementSystem::followDeeplink() {
  const auto action = std::exchange(m_deeplinkAction, {});
  if (!action) return false;
  if (GameLogic::isBossFight() || !isUnlocked(featureOf(*action))) return false;
  m_hasOpenedMissions = true;
  switch (*action) {
    case DeeplinkAction::ShowMissions: openMissions(); break;
    case DeeplinkAction::ShowFOMOStore:
      openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
      break;
    case DeeplinkAction::ShowGachaStore:
      openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_GACHA_INDEX});
  }
  return true;
}

bool AnnouncementSystem::openNextNews() {
  const auto next = std::ranges::find_if(*m_sources, [](const Source& one) { return one.isPending(); });
  if (next == m_sources->end()) return false;
  // Copy the function, because it may remove itself from the list while it runs.
  const auto open = next->open;
  open();
  return true;
}

// Shows the name of the city or hunt that has begun. Returns false if none has.
bool AnnouncementSystem::announceFloor() {
  const auto stage = Binder::System<StageScreen>;
  const auto& hud = Binder::DungeonHud;
  if (!m_isPendingCityEntryAnnouncement || !hud || !stage || stage->noDistricts.on()) return false;
  m_isPendingCityEntryAnnouncement = false;
  if (player().progress.BossTrain.Active) return true;
  const int floor = GameLogic::activeRun()->Floor;
  const FamilyBonus bonus = familyBonusOf(floor);
  playSound(data::AudioSourceType::SfxUi_BannerAnnounceFloor, {.DelayMin = 0.2f, .DelayMax = 0.2f});
  hud->AnnouncementBanner->show({.text1 = data::L("DISTRICT_NUMBER", floor + 1),
                                 .text2 = nameOfPlace(floor),
                                 .text3 = bonus.text,
                                 .category = std::string(bonus.family)});
  return true;
}

void AnnouncementSystem::markAllMissionsInspected() {
  auto& set = player().progress.CurrentMissionSet;
  if (!set) return;
  for (auto& mission : set->Instances) {
    if (!mission.Inspected) GameLogic::CmdInspectMission(mission);
  }
}
}  // namespace PlayerView
