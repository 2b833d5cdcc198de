#pragma once
#include <functional>

#include "engine/content/label.h"
#include "engine/screens/controls.h"
#include "logic/rewards/price.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/button_cost.h"
#include "ui/widgets/button_parts.h"

namespace PlayerView {
// What buttons of one kind look like.
struct SuperButtonConfig {
  struct ButtonState {
    ResourcePath StatePrefab, TextPrefab;
    WORDS(StatePrefab, TextPrefab)
    FIELDS(StatePrefab, TextPrefab)
  };
  std::vector<ButtonState> StateData;  // first of one that cannot be used now, then of each state
  ResourcePath CostPrefab, BadgePrefab;
  FIELDS(StateData, CostPrefab, BadgePrefab)
  void checkContent() const;
};

// The button of all menus. What it should be and say is told in one line each, and it moves on from what was
// there:
//   m_button->SetState(SuperButton::ButtonState::CTA);
//   m_button->SetLabel(L("GACHA_SUMMON"));
//   m_button->SetCost(GameLogic::priceOf(thing.m_costId, "Thing"));
//   m_button->interactable = false;  // grey; it still answers a touch, with onRefused
class SuperButton : public Button, public IBadge {
 public:
  ENUM_MEMBER(ButtonState, Standard = 1, Loading, CTA, CTS,
              Social)  // CTA: the one step that matters; CTS: buys

  ResourcePath m_config;  // none: as in menus and popups
  ButtonState m_state = ButtonState::Standard;
  ::Label m_label;
  float m_labelVerticalOffset = 54;            // so high is the price below the label
  std::optional<GameLogic::Price> m_costData;  // without it no price is shown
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
  void setLabel(std::string, bool meansTheSame = false);
  void follow(std::function<std::string()> words);  // now, and whenever the language changes
  void setOtherContent(ComplexContent);             // further words and pictures
  void SetCost(GameLogic::Price);                   // shown below the label, or in its place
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
  void place();
  void translate();

  std::string m_text, m_translated;
  std::function<std::string()> m_words;
  ComplexContent m_otherContent;

  const SuperButtonConfig* m_looks = nullptr;
  int m_lastState = -1;  // the look that is shown: 0, or a state
  Press m_press{};
  bool m_isFirstFrame = true;  // what comes before anybody has seen it does not fade
  Ref<SceneObject> m_visualContainer;
  Ref<SuperButtonState> m_activeState;
  Ref<SuperButtonTextContainer> m_content;
  Ref<SuperButtonCost> m_costLabel;
  Ref<Badge> m_badge;
  COMPONENT(SuperButton)
};

// Lets a row, column or grid give the button the size that its words ask for.
class SuperButtonLayoutFitter : public ScreenPart {
 public:
  FIELDS()
  SizeRequest sizeRequest(Axis) override;
  COMPONENT(SuperButtonLayoutFitter)
};
}  // namespace PlayerView
