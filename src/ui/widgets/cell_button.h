#pragma once
#include "ui/widgets/super_button.h"

// Buttons in the cells of lists and grids, and the button that opens a list.
namespace PlayerView {
ENUM(CellButtonType, NONE, Upgrade, UpgradeDisabled, Unlock, UnlockDisabled, UnlockLocked, Selected,
     SelectedDisabled, Select, Evolve, Drink, DrinkDisabled, Get, MaxedOut)

// The button in a list's cell, such as "Drink" for a potion. Needs a SuperButton on the same object.
class CellButton : public Component {
 public:
  Ref<SceneObject> MaxLevelToggle;  // replaces the button once the highest level is reached
  FIELDS(MaxLevelToggle)

  CellButtonType ActiveType{};  // what the button does now, such as Upgrade or Select
  // Changes the button's type, and with it the button's look. `amount`: the text for types such as Get, which
  // have no fixed text.
  void setCellButtonStyle(CellButtonType, const std::string& amount = {});

 private:
  COMPONENT(CellButton)
};

// One of several options from which the player chooses. Nothing in the game uses it yet.
class BasicSelectionButton : public Component {
 public:
  Ref<Image> Bg, Icon;
  Ref<SceneObject> Highlight, NotifierRoot;
  Ref<SmartText> Label;
  FIELDS(Bg, Icon, Highlight, NotifierRoot, Label)

  struct InputParameters {
    std::string ActiveContent;  // the id of the option that this button selects
    std::function<void(BasicSelectionButton&)> ClickCallback;
    Sprite Icon;
    std::string Text;
    bool Interactable = true, Grayscale = false, Highlight = false, Notify = false;
  };
  void initialize(InputParameters);
  void refresh(std::optional<bool> highlight = {}, std::optional<bool> notify = {});
  const std::string& getActiveContent() const { return m_inputParameters.ActiveContent; }
  void onClick();
  CALLS(onClick)

 private:
  InputParameters m_inputParameters;
  COMPONENT(BasicSelectionButton)
};

// Gives a button another image while the list that it opens is open. Nothing in the game uses it yet.
class DropdownToggleButton : public Component {
 public:
  Sprite m_toggledOnSprite, m_toggledOffSprite;
  bool m_toggledOn = false;
  FIELDS(m_toggledOnSprite, m_toggledOffSprite, m_toggledOn)

  void Toggle() { set(!m_toggledOn); }
  void Open() { set(true); }
  void Close() { set(false); }

 private:
  void enabled() override { on(object().findHere<Button>()->onClick, &DropdownToggleButton::Toggle); }
  void set(bool);
  COMPONENT(DropdownToggleButton)
};
}  // namespace PlayerView
