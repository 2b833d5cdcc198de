#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/looks/screen_art.h"
#include "engine/motion/animator.h"
#include "engine/system/random.h"
#include "ui/menus/menu.h"
#include "ui/widgets/speech_bubble.h"

namespace PlayerView {
// The wide bubble along the lower edge, or a small one at one of three heights.
ENUM(BubblePositionType, BottomFull, Bottom, Middle, Top)
// How a line ends: after a second, with a tap, or at once, for what follows is up to the player.
ENUM(ProgressType, Auto, TapAnywhere, ForcedAction)

// Somebody talks to the player, one line at a time. The next line takes the place of one that leaves it open:
//   openAbove(SpeechBubbleMenu::InputParams{…});
class SpeechBubbleMenu : public Menu {
 public:
  struct InputParams {
    static constexpr auto menu = data::MenuType::SpeechBubble;
    static constexpr auto content = data::MenuContentType::NONE;
    std::string Name, Message;  // text keys, or the words themselves
    Sprite CharacterSprite;     // none: whoever was seen last goes on
    data::DialogCharacterType CharacterType{};
    bool IsLeft = true;
    BubblePositionType Position{};
    ProgressType Progress = ProgressType::TapAnywhere;
    bool LeaveOpen = false;  // after it has ended
    std::function<void(bool leftOpen)> ProgressCallback = {};
  };
  Ref<SpeechBubble> StoryBubble, InstructionalBubble;
  Ref<SceneObject> InstructionalBottom, InstructionalMiddle, InstructionalTop, Veil;
  FIELDS(StoryBubble, InstructionalBubble, InstructionalBottom, InstructionalMiddle, InstructionalTop, Veil)

  void InitialiseContent(const InputParams&, bool playBump);

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
  Routine<> hideRoutine(bool instant) override;
  void onButtonClicked();
  CALLS(onButtonClicked)

 private:
  void enabled() override;
  void lateUpdate() override;
  void onFloorTransitionEnded() { EnableTapToContinue(true); }
  void EnableTapToContinue(bool);
  void transition();
  Routine<> autoSkipRoutine();
  Routine<> closeRoutine();
  void PlayCharacterSFX();
  SpeechBubble& bubble() const;
  void react(std::string_view trigger);

  InputParams m_inputParams;
  RoutineHandle m_autoSkipRoutine, m_closeRoutine;
  Random m_random{3};
  std::map<data::DialogCharacterType, int> m_previousBark;
  COMPONENT(SpeechBubbleMenu)
};

bool isSpeechBubbleOpen();  // somebody talks to the player now

// One of 0 to `max`, but not the same as before.
int GetRandomSoundIndex(Random&, int previous, int max);
}  // namespace PlayerView
