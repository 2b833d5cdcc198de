#include "ui/hud/mode_toggle.h"

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/looks/assets.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "ui/openings/hunts.h"
#include "ui/openings/story.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"

namespace PlayerView {
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

DEFINE_COMPONENT(ModeToggleUI)

void ModeToggleUI::enabled() {
  on(GameLogic::gameplayEvents().GameplayStateChanged, &ModeToggleUI::onStateChanged);
  on(GameLogic::gameplayEvents().BerserkStart, &ModeToggleUI::onBerserkStart);
  on(GameLogic::gameplayEvents().BerserkEnd, &ModeToggleUI::onBerserkEnd);
  on(GameLogic::playerEvents().MissionEnded, &ModeToggleUI::onMissionEnded);
  // In a hunt, show the prestige button as one that leads back to the story: there is no prestige in a hunt.
  if (!GameLogic::Binder::GameState.Player || !GameLogic::player().IsInBossHunt()) return;
  m_prestigeButton->child("Icon")->findHere<Image>()->sprite = "campaign";
  say(*m_prestigeButton->child("Text")->findHere<SmartText>(), "UI_PROMPT_GO_TO_STORY");
}

void ModeToggleUI::onStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  if (to == START_CEREMONY_STEP2 || to == ACTION || to == RETIREMENT) refreshHighlights();
}

void ModeToggleUI::refreshHighlights() {
  const auto& player = GameLogic::player();
  const auto run = GameLogic::activeRun();
  const auto hunt = BossHuntEventUtils::GetActiveBossHuntEvent();
  const bool story = !player.IsInBossHunt(),
             beginsAnew = run && run->CurrentGameplayState == GameLogic::GameplayState::RETIREMENT;
  m_prestigeButton->child("Call")->setActive(story && !beginsAnew &&
                                             isUnlocked(data::FeatureType::Campaign) &&
                                             GameLogic::PrestigeUtils::PlayerCanPrestige(player));
  // LastEventEntered() knows only hunts joined on this device. UserState also knows those of other devices.
  const bool isNew = hunt && hunt->Data.EventID != BossHuntEventUtils::LastEventEntered() &&
                     hunt->UserState.State == online::EventParticipationState::Unentered;
  const bool invites = story && isNew && isUnlocked(data::FeatureType::BossHunt);
  m_bossHuntButton->child("Call")->setActive(invites);
  // The button shows the monster that players can win in the hunt.
  m_bossHuntButton->child("Icon")->findHere<Image>()->sprite =
      invites ? MonsterVisualUtils::GetMonsterProfilePortraitSprite(hunt->Data.MonsterId) : "boss-hunt";
  if (invites) data::preloadBody(data::prefabOf(hunt->Data.MonsterId));
}

void ModeToggleUI::showOtherMode(bool shown) {
  (GameLogic::player().IsInBossHunt() ? m_prestigeButton : m_bossHuntButton)->setActive(shown);
}

void ModeToggleUI::_OpenStory() {
  if (!GameLogic::Binder::GameState.Player) return;
  const bool hunts = GameLogic::player().IsInBossHunt();
  openOrClosePanel(hunts ? menus::Story{.content = data::MenuContentType::BossHuntContent}
                         : menus::Story{.tab = menus::Story::Adventure});
}

// Shows the player's hunt. Outside a hunt, shows the one that he can join, or a preview of the next one. If
// the panel is open already, closes it.
void ModeToggleUI::_OpenBossHunt() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (GameLogic::player().IsInBossHunt())
    openOrClosePanel(menus::BossHunt{.tab = 0});
  else if (BossHuntEventUtils::GetActiveBossHuntEvent())
    openOrClosePanel(menus::JoinBossHunt{});
  else
    openOrClosePanel(menus::Story{.content = data::MenuContentType::BossHuntContent});
}
}  // namespace PlayerView
