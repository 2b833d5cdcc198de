#pragma once
#include "ui/widgets/super_button.h"

// Buttons in the cells of lists and grids.
namespace PlayerView {
ENUM(CellButtonType, NONE, Upgrade, UpgradeDisabled, Unlock, UnlockDisabled, UnlockLocked, Selected,
     SelectedDisabled, Select, Evolve, Drink, DrinkDisabled, Get, MaxedOut)

// What can be done with the thing in a cell: `:CellButton` beside a SuperButton.
class CellButton : public Component {
 public:
  Ref<SceneObject> MaxLevelToggle;  // shown in the button's place once nothing more can be done
  FIELDS(MaxLevelToggle)

  CellButtonType ActiveType{};  // what a click asks for
  // `amount`: the price, or how many there are.
  void setCellButtonStyle(CellButtonType, const std::string& amount = {});

 private:
  COMPONENT(CellButton)
};

// One of several things to choose from.
class BasicSelectionButton : public Component {
 public:
  Ref<Image> Bg, Icon;
  Ref<SceneObject> Highlight, NotifierRoot;
  Ref<Text> Label;
  FIELDS(Bg, Icon, Highlight, NotifierRoot, Label)

  struct InputParameters {
    std::string ActiveContent;  // the id of what it stands for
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

// Stands beside an image and a button that opens and closes something.
class DropdownToggleButton : public Component {
 public:
  Sprite m_toggledOnSprite, m_toggledOffSprite;
  bool m_toggledOn = false;
  FIELDS(m_toggledOnSprite, m_toggledOffSprite, m_toggledOn)

  void Toggle() { set(!m_toggledOn); }
  void Open() { set(true); }
  void Close() { set(false); }

 private:
  void enabled() override { on(object().find<Button>()->onClick, &DropdownToggleButton::Toggle); }
  void set(bool);
  COMPONENT(DropdownToggleButton)
};
}  // namespace PlayerView
