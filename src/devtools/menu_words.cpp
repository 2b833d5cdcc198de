#include <stdexcept>

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "devtools/commands.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "player/binder.h"
#include "player/profile/feature_locker.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::MenuContentType, data::MenuType;

Routine<> showSpeech(Ref<Script>, ScriptLine line) {
  SpeechBubbleMenu::InputParams speech{.Name = "CHARACTER_GENERAL_NAME",
                                       .Message = std::string(line.word(1, "a text key")),
                                       .CharacterSprite = "general-neutral-whole",
                                       .CharacterType = data::DialogCharacterType::General};
  if (line.words.size() > 2) {
    speech.Name = "CHARACTER_FAN_NAME";
    speech.CharacterSprite = "fan-happy";
    speech.CharacterType = data::DialogCharacterType::Fan;
    speech.Position = enumValueAt<BubblePositionType>(line, 2, "a position");
  }
  openAbove(speech);
  co_return;
}

GameLogic::FeatureLocker& featureLocker() {
  if (!GameLogic::Binder::FeatureLocker) throw std::runtime_error("the game has not started yet");
  return *GameLogic::Binder::FeatureLocker;
}

// The command "lock SquadStats_SkillTab FrenzyPotions" locks these two features, as for new players.
Routine<> lock(Ref<Script>, ScriptLine line) {
  for (size_t i = 1; i < line.words.size(); ++i)
    featureLocker().LockFeature(enumValueAt<data::FeatureType>(line, i, "a feature"));
  co_return;
}
Routine<> unlock(Ref<Script>, ScriptLine line) {
  for (size_t i = 1; i < line.words.size(); ++i)
    featureLocker().UnlockFeature(enumValueAt<data::FeatureType>(line, i, "a feature"));
  co_return;
}

// The command "menu ThinPopupMenu2 PopupContent" opens this menu with this content. A number chooses the tab.
Routine<> menu(Ref<Script>, ScriptLine line) {
  MenuEntry entry(enumValueAt<MenuType>(line, 1, "a menu"));
  for (size_t i = 2; i < line.words.size(); ++i) {
    if (std::isdigit(line.words[i][0]))
      entry.tab = int(line.numberAt(i, "a tab"));
    else
      entry.content = toMenuContentId(line.words[i]);
  }
  if (!ensureMenuExists(entry)) throw std::runtime_error("this screen does not exist yet");
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  if (menus->InTransition()) throw std::runtime_error("another menu is opening or closing");
  co_await openAbove(entry);
  if (entry.menu != MenuType::NONE && !menus->menuTypeInActiveStack(entry.menu))
    throw std::runtime_error("this menu needs values: 'popup' opens it with samples");
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"say", "TEXTKEY [Top|Middle|Bottom]", "shows a speech bubble, the wide one or a small one", showSpeech},
     {"lock", "FEATURES", "locks features, as they are for new players", lock},
     {"unlock", "FEATURES", "unlocks features", unlock},
     {"menu", "MENU [CONTENT] [TAB]", "opens a menu above all others: menu ThinPopupMenu2 PopupContent",
      menu}});
}  // namespace
}  // namespace DebugView
