#pragma once
#include "ui/widgets/super_button.h"

// Buttons in the cells of lists and grids, and the button that opens a list.
namespace PlayerView {
ENUM(CellButtonType, NONE, Upgrade, UpgradeDisabled, Unlock, UnlockDisabled, UnlockLocked, Selected,
     SelectedDisabled, Select, Evolve, Drink, DrinkDisabled, Get, MaxedOut)

// Shows on the SuperButton of a cell what the player can do with the item.
class CellButton : public Component {
 public:
  Ref<SceneObject> MaxLevelToggle;  // replaces the button when the item has its highest level
  FIELDS(MaxLevelToggle)

  CellButtonType ActiveType{};  // what the button does now, such as Upgrade or Select
  // Sets the button's look. Types without a text of their own show `amount`.
  void setCellButtonStyle(CellButtonType, const std::string& amount = {});

 private:
  COMPONENT(CellButton)
};

// One of several options to choose from. The game does not use it yet.
class BasicSelectionButton : public Component {
 public:
  Ref<Image> Bg, Icon;
  Ref<SceneObject> Highlight, NotifierRoot;
  Ref<Text> Label;
  FIELDS(Bg, Icon, Highlight, NotifierRoot, Label)

  struct InputParameters {
    std::string ActiveContent;  // the id of the option that the player chooses with this button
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

// Changes a button's image while its list is open. The game does not use it yet.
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
