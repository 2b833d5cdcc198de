#include "core/root/binder.h"
#include "data/localisation/texts.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/openings.h"
#include "ui/system/forced_update.h"
#include "view/binder.h"

namespace DevTools {
using namespace PlayerView;

namespace {
using data::L;

// "popup info", "popup question", "popup update", "popup quit".
Routine<> popup(Ref<Script>, ScriptLine line) {
  const auto kind = line.word(1, "info, question, update or quit");
  if (kind == "info") {
    openMenu(menus::Info{.title = L("BOOSTS_TITLE"),
                         .text = L("CLIENT_UPDATE_DESCRIPTION"),
                         .button = {},
                         .picture = "summon"});
  } else if (kind == "question") {
    openMenu(menus::Question{.title = L("UI_PROMPT_PRESTIGE"),
                             .text = L("CLIENT_UPDATE_DESCRIPTION"),
                             .yes = L("VENDOR_VISIT_SHOP"),
                             .no = L("UI_PROMPT_RESUME")});
  } else if (kind == "update") {
    openMenu(data::MenuType::InfoPopupMenu, data::MenuContentType::RequiredClientUpdateContent,
             RequiredClientUpdateContent::InputParameters{.DownloadUrl = "https://localhost/"});
  } else {
    App::Binder::EventBus.OnApplicationQuitRequested();
  }
  co_return;
}

// "say KEY" in the wide bubble, "say KEY Bottom", "… Middle", "… Top" in a small one.
Routine<> say(Ref<Script>, ScriptLine line) {
  SpeechBubbleMenu::InputParams speech{.Name = "CHARACTER_GENERAL_NAME",
                                       .Message = std::string(line.word(1, "a text key")),
                                       .CharacterSprite = "general-neutral-whole",
                                       .CharacterType = data::DialogCharacterType::General};
  if (line.words.size() > 2) {
    speech.CharacterSprite = "fan-happy";
    speech.Position = BubblePositionType(*enumValue(namesOf(BubblePositionType{}), line.words[2]));
  }
  Binder::System<MenuSystem>->transitionToMenu(data::MenuType::SpeechBubble, {}, speech);
  co_return;
}

[[maybe_unused]] const bool known = registerScriptWord("popup", popup) && registerScriptWord("say", say);
}  // namespace
}  // namespace DevTools
