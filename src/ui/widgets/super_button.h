#pragma once
#include <functional>

#include "engine/content/label.h"
#include "engine/screens/controls.h"
#include "player/rewards/price.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/button_cost.h"
#include "ui/widgets/button_parts.h"

namespace PlayerView {
// The templates for all parts of one kind of button.
struct SuperButtonConfig {
  struct ButtonState {
    ResourcePath StatePrefab, TextPrefab;
    WORDS(StatePrefab, TextPrefab)
    FIELDS(StatePrefab, TextPrefab)
  };
  // The look of the disabled button, then one look for each value of SuperButton::ButtonState.
  std::vector<ButtonState> StateData;
  ResourcePath CostPrefab, BadgePrefab;
  FIELDS(StateData, CostPrefab, BadgePrefab)
  void checkContent() const;
};

// A button for menus, with a label, a price and a badge. It is grey while `interactable` is false.
class SuperButton : public Button, public IBadge {
 public:
  // How the button looks. `CTA`: for the step that matters most. `CTS`: for buying or selling.
  ENUM_MEMBER(ButtonState, Standard = 1, Loading, CTA, CTS, Social)

  ResourcePath m_config;  // path of a SuperButtonConfig; empty: the config for menus and popups
  ButtonState m_state = ButtonState::Standard;
  ::Label m_label;
  float m_labelVerticalOffset = 54;            // free height below the label, for the price
  std::optional<GameLogic::Price> m_costData;  // none: no price is shown
  BadgeTypes m_badgeType{};
  int m_badgeCount = 0;
  FreeText m_badgeText;
  BadgeAlignment m_badgeAlignment{};
  WORDS(m_label, click)
  FIELDS(m_config, m_state, m_label, m_labelVerticalOffset, m_costData, m_badgeType, m_badgeCount,
         m_badgeText, m_badgeAlignment, click, spends, interactable, give)

  Event<ButtonState> ButtonStateChangedEvent;

  ButtonState State() const { return m_state; }
  void SetState(ButtonState);
  const std::string& Label() const { return m_text; }
  void setLabel(std::string text, bool isSameAction = false);
  // Sets the label to the text that the function returns, now and whenever the language changes.
  void setTranslatedText(std::function<std::string()> words);
  void setExtraContent(ComplexContent);  // additional texts and images
  void SetCost(GameLogic::Price);  // shows the price below the label, or in the middle if the label is empty
  void hideCost();
  void SetConfigAndForceReset(const ResourcePath&);

  void SetBadgeAlignment(BadgeAlignment) override;
  void SetBadge(BadgeTypes, int count = 0, const std::string& text = {}) override;
  void ClearBadge() override { SetBadge(BadgeTypes::None); }

  Ref<SuperButtonTextContainer> TextComponent() const { return m_content; }

  void enabled() override;
  void disabled() override;
  void lateUpdate() override;

 private:
  SceneObject& VisualContainer();
  void UpdateState(bool instant);
  void UpdateLabel();
  void UpdateCostLabel();
  void UpdateBadge();
  void RefreshState();
  void placeLabelAndPrice();
  void translate();

  std::string m_text, m_translated;
  std::function<std::string()> m_words;
  ComplexContent m_otherContent;

  const SuperButtonConfig* m_looks = nullptr;
  int m_lastState = -1;  // the index in StateData that is shown; -1: none yet
  Press m_press{};
  // True from enabled() until the button has become visible. Until then, its changes are not animated.
  bool m_isFirstFrame = true;
  Ref<SceneObject> m_visualContainer;
  Ref<SuperButtonState> m_activeState;
  Ref<SuperButtonTextContainer> m_content;
  Ref<SuperButtonCost> m_costLabel;
  Ref<Badge> m_badge;
  COMPONENT(SuperButton)
};

// Gives the button the size of its text, if it is in a row, column or grid. Nothing in the game uses it yet.
class SuperButtonLayoutFitter : public ScreenPart {
 public:
  FIELDS()
  SizeRequest sizeRequest(Axis) override;
  COMPONENT(SuperButtonLayoutFitter)
};
}  // namespace PlayerView
