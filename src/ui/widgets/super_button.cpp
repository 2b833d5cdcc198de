#include "ui/widgets/super_button.h"

#include <stdexcept>

#include "core/pools/spawn_pool.h"
#include "data/enums/resource_type.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(SuperButton)
DEFINE_COMPONENT(SuperButtonLayoutFitter)

namespace {
[[maybe_unused]] const bool registeredAtStart =
    registerRecordToCheck<SuperButtonConfig>("Data/Config/Buttons/");

const SuperButtonConfig& looksOf(const ResourcePath& config) {
  static std::map<std::string, SuperButtonConfig> all;
  const auto [found, isNew] = all.try_emplace(config);
  if (isNew)
    found->second =
        resources().load<SuperButtonConfig>(config.empty() ? "Data/Config/Buttons/Plain" : config);
  return found->second;
}

template <class T>
Ref<T> spawn(const ResourcePath& resource, SceneObject& parent) {
  return SpawnPool::Instance(parent.scene())->Spawn(resource, parent).template findHere<T>();
}
void despawn(const Ref<Component>& visual, double delay = 0) {
  if (!visual || !SpawnPool::Exists()) return;
  SpawnPool& pool = *SpawnPool::Instance(visual->scene());
  if (delay > 0)
    pool.Despawn(visual->object(), delay);
  else
    pool.Despawn(visual->object());
}

// Whether the object or one above it has alpha 0, as a screen has while it is being prepared.
bool isFullyTransparent(const SceneObject& object) {
  for (const SceneObject* one = &object; one; one = one->parent()) {
    if (one->rect && one->rect->alpha == 0) return true;
  }
  return false;
}
}  // namespace

void SuperButtonConfig::checkContent() const {
  if (StateData.size() != 6)
    throw std::runtime_error("StateData needs 6 lines, not " + std::to_string(StateData.size()) +
                             ": one for grey, and one for each of five states");
}

void SuperButton::enabled() {
  m_isFirstFrame = true;
  on(translation().changed, &SuperButton::translate);
  translate();
  UpdateState(true);
  UpdateCostLabel();
}

// Returns the button's parts to the pool, so that other buttons can use them while this one is hidden.
void SuperButton::disabled() {
  Button::disabled();
  if (!m_visualContainer || !SpawnPool::Exists()) return;
  std::vector<Ref<SceneObject>> visuals;
  for (auto& child : m_visualContainer->children()) visuals.push_back(*child);
  for (auto& visual : visuals) SpawnPool::Instance(scene())->Despawn(*visual);
  m_activeState = {};
  m_content = {};
  m_costLabel = {};
  m_badge = {};
}

void SuperButton::lateUpdate() {
  UpdateState(false);
  RefreshState();
  m_isFirstFrame = m_isFirstFrame && isFullyTransparent(object());
}

void SuperButton::SetState(ButtonState state) {
  if (state == m_state) return;
  m_state = state;
  ButtonStateChangedEvent(state);
  UpdateState(false);
}

void SuperButton::SetConfigAndForceReset(const ResourcePath& config) {
  if (config == m_config) return;
  m_config = config;
  m_looks = nullptr;
  m_lastState = -1;
  UpdateState(true);
}

void SuperButton::setLabel(std::string text, bool isSameAction) {
  if (text != m_text && !isSameAction) markActionChanged();
  m_text = std::move(text);
  UpdateLabel();
}
void SuperButton::setTranslatedText(std::function<std::string()> words) {
  m_words = std::move(words);
  setLabel(m_translated = m_words());
}
// Translates the label, unless other code has changed it since the last translation.
void SuperButton::translate() {
  if (m_text != m_translated) return;
  m_translated = m_words                               ? m_words()
                 : m_label.isKey && translation().find ? translation().find(m_label.text)
                                                       : m_label.text;
  setLabel(m_translated);
}

void SuperButton::setExtraContent(ComplexContent content) {
  m_otherContent = std::move(content);
  UpdateLabel();
}
void SuperButton::SetCost(GameLogic::Price cost) {
  // Compare only gems: other prices rise with each purchase, and a change would make the button ignore quick
  // taps.
  const auto gems = [](const GameLogic::Price& price) {
    const auto found = price.resources.find(data::ResourceType::Diamond);
    return found == price.resources.end() ? 0 : found->second;
  };
  // If the price in gems changes, ignore taps for a moment: the player may have meant the old price.
  if (gems(cost) != (m_costData ? gems(*m_costData) : 0)) markActionChanged();
  m_costData = std::move(cost);
  UpdateCostLabel();
}
void SuperButton::hideCost() {
  m_costData.reset();
  UpdateCostLabel();
}

void SuperButton::SetBadge(BadgeTypes type, int count, const std::string& text) {
  m_badgeType = type;
  m_badgeCount = count;
  m_badgeText = text;
  UpdateBadge();
}
void SuperButton::SetBadgeAlignment(BadgeAlignment alignment) {
  m_badgeAlignment = alignment;
  UpdateBadge();
}

// Updates the badge. Creates it only when it is first needed, because most buttons never have one.
void SuperButton::UpdateBadge() {
  if (!m_badge && (m_badgeType == BadgeTypes::None || !m_activeState)) return;
  if (!m_badge) m_badge = spawn<Badge>(m_looks->BadgePrefab, VisualContainer());
  m_badge->SetBadgeAlignment(m_badgeAlignment);
  m_badge->SetBadge(m_badgeType, m_badgeCount, m_badgeText);
  placeLabelAndPrice();
}

SceneObject& SuperButton::VisualContainer() {
  if (!m_visualContainer) {
    m_visualContainer = object().addChild("_visualContainer");
    m_visualContainer->setSiblingIndex(0);
    fillParent(*m_visualContainer);
  }
  return *m_visualContainer;
}

// Shows the background and texts of the present state. `instant`: without a fade.
void SuperButton::UpdateState(bool instant) {
  const int look = interactable ? static_cast<int>(m_state) : 0;
  if (!isEnabled() || (look == m_lastState && m_activeState)) return;
  m_lastState = look;
  if (!m_looks) m_looks = &looksOf(m_config);
  const auto& [plate, words] = m_looks->StateData.at(look);
  SceneObject& container = VisualContainer();
  const bool isFirst = !m_activeState, quick = instant || m_isFirstFrame || isFirst;

  const auto state = spawn<SuperButtonState>(plate, container);
  state->object().setSiblingIndex(isFirst ? 0 : m_activeState->object().siblingIndex() + 1);
  state->Show(!quick);
  const auto content = spawn<SuperButtonTextContainer>(words, container);
  content->object().setSiblingIndex(state->object().siblingIndex() + 1);
  if (!state->m_needText) content->Hide(false, 0);

  const float fades = quick ? 0 : state->m_fadeDuration;
  despawn(m_activeState, fades);
  // Remove the old texts at once: they would overlap the new ones.
  despawn(m_content);
  m_activeState = state;
  m_content = content;
  UpdateBadge();
  m_press = Press::Normal;
  m_activeState->UpdateState(m_press);
  // Reset the look of the texts: they come from a pool, and another button may have left them pressed.
  m_content->UpdateState(m_press);
  UpdateLabel();
  if (m_costLabel) m_costLabel->SetTextColours(look);
}

void SuperButton::RefreshState() {
  const Press press = state() == Selectable::State::Pressed ? Press::Pressed : Press::Normal;
  if (!m_activeState || press == m_press) return;
  m_press = press;
  m_activeState->UpdateState(press);
  if (m_content) m_content->UpdateState(press);
}

void SuperButton::UpdateLabel() {
  if (m_content) m_content->UpdateContent(m_text, m_otherContent);
  placeLabelAndPrice();
}

void SuperButton::UpdateCostLabel() {
  if (!m_costData) {
    despawn(m_costLabel);
    m_costLabel = {};
  } else if (m_activeState) {
    if (!m_costLabel) m_costLabel = spawn<SuperButtonCost>(m_looks->CostPrefab, VisualContainer());
    m_costLabel->SetCost(*m_costData);
    m_costLabel->SetTextColours(m_lastState);
  }
  placeLabelAndPrice();
}

// Places the label above the price or the additional text. Without a label, the price takes the whole button.
void SuperButton::placeLabelAndPrice() {
  constexpr float rims = 44;  // upper and lower padding of `Price` in content/UI/Buttons.txt, added up
  const bool hasBoth = m_costLabel && !m_text.empty();
  // Leave room on both sides, so that the badge covers no letters.
  const float beside = m_badgeType == BadgeTypes::None ? 0 : 44;
  if (m_content) {
    const bool isRaised = hasBoth || !m_otherContent.Texts.empty();
    m_content->object().rect->offsetMin = {beside, isRaised ? m_labelVerticalOffset : 0};
    m_content->object().rect->offsetMax.x = -beside;
  }
  if (!m_costLabel) return;
  m_costLabel->object().setLocalScale(Vector3{1, 1, 1} * (hasBoth ? 1 : 1.3f));
  RectTransform& rect = *m_costLabel->object().rect;
  rect.anchorMax.y = hasBoth ? 0 : 1;
  rect.offsetMax.y = hasBoth ? m_labelVerticalOffset + rims : 0;
}

SizeRequest SuperButtonLayoutFitter::sizeRequest(Axis axis) {
  const auto button = object().findHere<SuperButton>();
  const auto words = button ? button->TextComponent() : nullptr;
  return {.minimum = 0, .preferred = words ? sizeRequestOf(words->object(), axis).preferred : 0};
}
}  // namespace PlayerView
