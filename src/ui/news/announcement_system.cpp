#include "ui/news/announcement_system.h"

#include <algorithm>

#include "core/root/binder.h"
#include "engine/screens/touch_input.h"
#include "logic/binder.h"
#include "logic/combat/super_frenzy_system.h"
#include "logic/commands/claims.h"
#include "logic/commands/missions.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/missions/missions.h"
#include "logic/player/feature_locker.h"
#include "logic/player/player.h"
#include "logic/stage.h"
#include "platform/storage/key_value_storage.h"
#include "ui/menus/openings.h"
#include "view/events.h"

namespace PlayerView {
using data::MenuContentType, data::MenuType;
using GameLogic::GameplayState;
using GameLogic::player;

Token AnnouncementSystem::provide(News news, std::function<bool()> isPending, std::function<void()> open) {
  const auto behind =
      std::ranges::find_if(*m_sources, [news](const Source& other) { return other.news > news; });
  const auto mine = m_sources->insert(behind, {news, std::move(isPending), std::move(open)});
  return Token([all = m_sources, mine] { all->erase(mine); });
}

void AnnouncementSystem::QueuePopup(const std::string& id, std::function<void()> open) {
  if (std::ranges::find(m_popups, id, &Popup::id) == m_popups.end())
    m_popups.push_back({id, std::move(open)});
}

bool AnnouncementSystem::HasPending(News news) const {
  return std::ranges::any_of(*m_sources,
                             [news](const Source& one) { return one.news == news && one.isPending(); });
}

// What it tells without anybody's help.
void AnnouncementSystem::created() {
  m_own.push_back(provide(
      News::WelcomeBack,
      [this] { return !noWelcomeBack.on() && GameLogic::UnpaidEarnings().NumMinionKills > 0; },
      [] { openMenu(data::MenuType::WelcomeBack, {}, {}); }));
  m_own.push_back(provide(
      News::TutorialPopup, [this] { return !m_popups.empty(); },
      [this] {
        const auto open = std::move(m_popups.front().open);
        m_popups.pop_front();
        open();
      }));
  m_own.push_back(provide(
      News::Missions, [this] { return hasPendingMissions(); }, [this] { openMissions(); }));
}

// On the first login of a day, once a player.
bool AnnouncementSystem::hasPendingMissions() const {
  const auto& features = GameLogic::Binder::FeatureLocker;
  const auto& progress = player().progress;
  return !m_hasOpenedMissions && progress.CurrentMissionSet && !GameLogic::IsFirstMissionSet(progress) &&
         (!features || features->IsFeatureUnlocked(data::FeatureType::Missions)) &&
         platform::KeyValueStorage::Instance().TryGetValue<int32_t>("first_login").value_or(0) == 1;
}
void AnnouncementSystem::openMissions() {
  m_hasOpenedMissions = true;
  viewEvents().MenuWanted({MenuType::ThinPopupMenu, MenuContentType::MissionsPopupContent});
}

bool AnnouncementSystem::IsBlocked() {
  const auto run = GameLogic::activeRun();
  if (!run || !run->ActiveRoom) return true;
  const auto state = run->CurrentGameplayState;
  const bool isQuiet = state == GameplayState::START_CEREMONY_STEP1 ||
                       state == GameplayState::START_CEREMONY_STEP2 || state == GameplayState::ACTION;
  return !isQuiet || GameLogic::stage().bossMustWait.on() || GameLogic::superFrenzyRuns() ||
         (App::Binder::Touch && !App::Binder::Touch->reacts);
}

void AnnouncementSystem::update() {
  if (!GameLogic::activeRun() || !GameLogic::activeRoom()) return;
  m_isPending = std::ranges::any_of(*m_sources, [](const Source& one) { return one.isPending(); });
  if (IsBlocked() || silent.on() || followDeeplink() || tellNext()) return;
  if (GameLogic::doUnlockMissions(player().progress)) inspectMissions();
}

// Not over another menu, nor while a boss fights: then it is forgotten.
bool AnnouncementSystem::followDeeplink() {
  const auto action = std::exchange(m_deeplinkAction, {});
  if (!action || GameLogic::activeRoom()->MainBossSummoned) return false;
  m_hasOpenedMissions = true;
  switch (*action) {
    case DeeplinkAction::ShowMissions: openMissions(); break;
    case DeeplinkAction::ShowFOMOStore:
    case DeeplinkAction::ShowGachaStore:
      viewEvents().MenuWanted({MenuType::ThinPopupMenu, MenuContentType::VendorPopupContent,
                               *action == DeeplinkAction::ShowGachaStore ? 1 : 0});
  }
  return true;
}

bool AnnouncementSystem::tellNext() {
  if (GameLogic::activeRun()->CurrentGameplayState == GameplayState::START_CEREMONY_STEP1) return false;
  const auto next = std::ranges::find_if(*m_sources, [](const Source& one) { return one.isPending(); });
  if (next == m_sources->end()) return false;
  const auto open = next->open;  // it may take itself from the list
  open();
  return true;
}

void AnnouncementSystem::inspectMissions() {
  auto& set = player().progress.CurrentMissionSet;
  if (!set) return;
  for (auto& mission : set->Instances) {
    if (!mission.Inspected) GameLogic::CmdInspectMission(mission);
  }
}
}  // namespace PlayerView
