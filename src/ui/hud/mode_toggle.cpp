#include "ui/hud/mode_toggle.h"

#include "data/enums/menu_content_type.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "player/binder.h"
#include "player/profile/hunts.h"
#include "player/profile/player.h"
#include "ui/openings/hunts.h"
#include "ui/openings/story.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(ModeToggleUI)

// In a hunt, shows the prestige button as one that leads back to the story: there is no prestige in a hunt.
void ModeToggleUI::enabled() {
  if (!GameLogic::Binder::GameState.Player || !GameLogic::player().IsInBossHunt()) return;
  SceneObject& door = *object().findDescendant("m_prestigeButton");
  door.child("Icon")->findHere<Image>()->sprite = "campaign";
  say(*door.child("Text")->findHere<Text>(), "UI_PROMPT_GO_TO_STORY");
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
  else if (GameLogic::runningHunt())
    openOrClosePanel(menus::JoinBossHunt{});
  else
    openOrClosePanel(menus::Story{.content = data::MenuContentType::BossHuntContent});
}
}  // namespace PlayerView
