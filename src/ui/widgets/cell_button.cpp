#include "ui/widgets/cell_button.h"

#include "data/localisation/localisation_utility.h"

namespace PlayerView {
DEFINE_COMPONENT(CellButton)
DEFINE_COMPONENT(BasicSelectionButton)
DEFINE_COMPONENT(DropdownToggleButton)

namespace {
using State = SuperButton::ButtonState;

struct CellLook {
  CellButtonType type;
  State state;
  bool interactable = true;
  std::string_view label = {};  // key of the text on the button; empty: it shows an amount, such as a price
};
constexpr CellLook looks[] = {
    {CellButtonType::Upgrade, State::CTS},
    {CellButtonType::UpgradeDisabled, State::CTS, false},
    {CellButtonType::Unlock, State::CTA, true, "UI_PROMPT_UNLOCK"},
    {CellButtonType::UnlockDisabled, State::CTA, false, "UI_PROMPT_UNLOCK"},
    {CellButtonType::UnlockLocked, State::CTA, false},
    {CellButtonType::Selected, State::Standard},
    {CellButtonType::SelectedDisabled, State::Standard, false},
    {CellButtonType::Select, State::Standard},
    {CellButtonType::Evolve, State::CTA},
    {CellButtonType::Drink, State::Standard},
    {CellButtonType::DrinkDisabled, State::Standard, false},
    {CellButtonType::Get, State::CTS},
};
}  // namespace

void CellButton::setCellButtonStyle(CellButtonType type, const std::string& amount) {
  ActiveType = type;
  SuperButton& button = *object().findHere<SuperButton>();
  if (MaxLevelToggle) MaxLevelToggle->setActive(type == CellButtonType::MaxedOut);
  object().setActive(type != CellButtonType::MaxedOut);
  const auto look = std::ranges::find(looks, type, &CellLook::type);
  if (look == std::end(looks)) return;
  button.interactable = look->interactable;
  button.SetState(look->state);
  button.setLabel(look->label.empty() ? amount : data::L(look->label));
}

void BasicSelectionButton::initialize(InputParameters parameters) {
  m_inputParameters = std::move(parameters);
  const auto& p = m_inputParameters;
  Bg->grey = Icon->grey = p.Grayscale ? 1.f : 0.f;
  Icon->sprite = p.Icon;
  if (Label) Label->text = p.Text;
  object().findHere<Button>()->interactable = p.Interactable;
  refresh(p.Highlight, p.Notify);
}

void BasicSelectionButton::refresh(std::optional<bool> highlight, std::optional<bool> notify) {
  if (highlight) Highlight->setActive(*highlight);
  if (notify && NotifierRoot) NotifierRoot->setActive(*notify);
}

void BasicSelectionButton::onClick() {
  if (m_inputParameters.ClickCallback) m_inputParameters.ClickCallback(*this);
}

void DropdownToggleButton::set(bool on) {
  m_toggledOn = on;
  object().findHere<Image>()->sprite = on ? m_toggledOnSprite : m_toggledOffSprite;
}
}  // namespace PlayerView
