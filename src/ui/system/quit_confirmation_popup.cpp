#include "ui/system/quit_confirmation_popup.h"

#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "fight/commands/gameplay.h"
#include "platform/device/alert_view.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
using data::L;

Routine<bool> QuitConfirmationPopup() {
  const auto menus = Binder::System<MenuSystem>;
  if (!menus) {
    platform::AlertView question;
    question.isQuitQuestion = true;
    const auto answer = next(question.ButtonPressed);
    question.Show(L("UI_PROMPT_QUIT"), L("UI_PROMPT_QUIT_DESCRIPTION"),
                  {L("UI_PROMPT_RESUME"), L("UI_PROMPT_EXIT")});
    co_await answer;
    co_return answer.get() != 0;
  }
  if (menus->refusesMenuChanges()) co_return false;
  const Token fightWaits = GameLogic::holdFight();
  const auto quits = std::make_shared<bool>(false);
  // Open the question above all menus. It must not wait until they are closed: some cannot be closed.
  const RoutineHandle asked = openAbove(menus::Exit{.ExitMessage = "UI_PROMPT_EXIT",
                                                    .ResumeMessage = "UI_PROMPT_RESUME",
                                                    .ExitCallback = [quits] { *quits = true; }});
  if (asked.running()) co_await asked;
  if (!menus) co_return false;  // the game has been restarted while the question was open
  co_await menus->waitForMenuToBeClosed(data::MenuType::ThinPopupMenu);
  co_return *quits;
}
}  // namespace PlayerView
