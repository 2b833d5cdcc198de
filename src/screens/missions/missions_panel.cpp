#include "screens/missions/missions_panel.h"

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/audio_group_type.h"
#include "engine/content/resources.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "screens/missions/mission_cells.h"
#include "screens/sliding_panel.h"
#include "ui/hud/dungeon_hud.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingMissionsPanel)

using namespace App::ConfigUi;

void SlidingMissionsPanel::enabled() {
  if (App::Binder::Touch) on(App::Binder::Touch->tapped, &SlidingMissionsPanel::closeIfTappedOutside);
}

void SlidingMissionsPanel::onPreShow() {
  PanelRoot->close(0);
  auto& set = GameLogic::player().progress.CurrentMissionSet;
  if (!set) return;
  for (auto& mission : set->Instances) {
    if (mission.IsMainMission()) continue;
    resources().instantiate("UI/Missions/Small", *Rows)->findWithin<MissionCell>()->Initialise(&mission);
  }
}

void SlidingMissionsPanel::lateUpdate() {
  for (auto& row : Rows->findAllWithin<MissionCell>()) row->Refresh();
}

Routine<> SlidingMissionsPanel::onShow() {
  playSound(data::AudioGroupType::SfxGrpUi_BookOpen);
  PanelRoot->open(SLIDING_PANEL_ENTRY_DURATION, Easing::Function::OUT_CUBIC);
  if (Binder::DungeonHud) Binder::DungeonHud->shiftRootPanelToLeft(sizeOf(PanelRoot->object()).x);
  co_await until([panel = PanelRoot] { return !panel->Animating(); });
}

Routine<> SlidingMissionsPanel::onHide() {
  playSound(data::AudioGroupType::SfxGrpUi_BookClose);
  PanelRoot->close(SLIDING_PANEL_EXIT_DURATION, Easing::Function::IN_CUBIC);
  if (Binder::DungeonHud) Binder::DungeonHud->shiftRootPanelToCenter();
  co_await until([panel = PanelRoot] { return !panel->Animating(); });
}

void SlidingMissionsPanel::onCleanup() {
  while (!Rows->children().empty()) Rows->children().back()->destroyNow();
  if (Binder::DungeonHud) Binder::DungeonHud->shiftRootPanelToCenter();
}

void SlidingMissionsPanel::closeIfTappedOutside(const Gesture& tap) {
  if (isTapOnFightBehind(*this, tap)) _Close();
}
}  // namespace PlayerView
