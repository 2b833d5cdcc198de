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
// Where the speech bubble is: a wide one along the lower edge of the screen, or a small one at one of three
// heights.
ENUM(BubblePositionType, BottomFull, Bottom, Middle, Top)
// When a lesson goes on after a spoken line. `Auto`: after one second. `TapAnywhere`: after a tap.
// `ForcedAction`: at once.
ENUM(ProgressType, Auto, TapAnywhere, ForcedAction)

// Shows a character that says one line to the player: openAbove(SpeechBubbleMenu::InputParams{…});
class SpeechBubbleMenu : public Menu {
 public:
  struct InputParams {
    static constexpr auto menu = data::MenuType::SpeechBubble;
    static constexpr auto content = data::MenuContentType::NONE;
    std::string Name, Message;  // text keys, or the texts themselves
    Sprite CharacterSprite;     // none: keep the last speaker's picture
    data::DialogCharacterType CharacterType{};
    bool IsLeft = true;
    BubblePositionType Position{};
    ProgressType Progress = ProgressType::TapAnywhere;
    bool LeaveOpen = false;  // keep the bubble open after this line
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
  void lateUpdate() override { keepBubbleAbovePanel(); }
  void keepBubbleAbovePanel();
  void showTapToContinueHint() { EnableTapToContinue(true); }
  void EnableTapToContinue(bool);
  void transition();  // closes the bubble; with `LeaveOpen`, only calls ProgressCallback
  Routine<> autoSkipRoutine();
  Routine<> closeWhenTopmost();
  void PlayCharacterSFX();
  SpeechBubble& bubble() const;
  void triggerAnimation(std::string_view trigger);

  InputParams m_inputParams;
  RoutineHandle m_autoSkipRoutine, m_closeRoutine;
  Random m_random{3};
  std::map<data::DialogCharacterType, int> m_previousBark;
  COMPONENT(SpeechBubbleMenu)
};

bool isSpeechBubbleOpen();

// Returns a random index from 0 to `maxIndex`, both included, that differs from `previous`; 0 if `maxIndex`
// is 0.
int GetRandomSoundIndex(Random&, int previous, int maxIndex);
}  // namespace PlayerView
