#include "ui/menus/tooltip.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "online/records/reward_parts.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/profile/district_utils.h"
#include "player/profile/ranks.h"
#include "ui/hud/hud_art.h"
#include "ui/menus/menu_overlay.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/ui_util.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TooltipMenu)
DEFINE_COMPONENT(PreDungeonMenu)
DEFINE_COMPONENT(InfoTooltip)
DEFINE_COMPONENT(LevelTooltip)
DEFINE_COMPONENT(ResourceTooltip)
DEFINE_COMPONENT(DungeonTooltip)
DEFINE_COMPONENT(TooltipButton)

using data::L, data::ResourceType;
using namespace App::ConfigUi;

// ---- Opening, placing and closing tooltips

void TooltipMenu::enabled() { on(GameLogic::gameplayEvents().RoomCompleted, &TooltipMenu::onRoomCompleted); }

void TooltipMenu::onRoomCompleted(Ref<GameLogic::Room>) {
  Binder::System<MenuSystem>->closeMenu(MenuType, false);
}

Routine<> TooltipMenu::preShowRoutine(MenuEntry entry) {
  m_target = entry.beside;
  if (m_target) m_targetLastPosition = centreOf(*m_target);
  co_await Menu::preShowRoutine(std::move(entry));
}

Routine<> TooltipMenu::showRoutine() {
  object().rect->alpha = 0;  // the tooltip must not be seen before it has its position
  if (activeContentObject()) placeContent();
  BackgroundOverlay->fadeToBlack(TOOLTIP_TRANSITION_DURATION_IN, TOOLTIP_MENU_BACKGROUND_ALPHA);
  co_await Menu::showRoutine();
}

Routine<> TooltipMenu::hideRoutine(bool instant) {
  const auto content = activeContentObject();
  const Rect covered = content ? pixelsOf(content->object()) : Rect{};
  BackgroundOverlay->fadeToTransparent(instant ? 0 : TOOLTIP_TRANSITION_DURATION_OUT);
  co_await Menu::hideRoutine(instant);
  App::Binder::Touch->guardUncoveredButtons(covered);
}

Routine<> PreDungeonMenu::preShowRoutine(MenuEntry entry) {
  entry.beside = App::Binder::Touch->objectUnderFinger();
  return TooltipMenu::preShowRoutine(std::move(entry));
}

void TooltipMenu::placeContent() {
  SceneObject& content = activeContentObject()->object();
  layOutCanvasNow(object());
  if (!m_target) return setAnchoredPosition(content, {});
  const Vector2 area = sizeOf(*ContentAreaTm);
  const Rect target = rectInViewport(*m_target);
  const Vector2 middle = (target.centre() - Vector2{0.5f, 0.5f}) * area;
  const auto [at, below] = placeAboveOrBelow(middle, target.height * area.y, sizeOf(content), area);
  setAnchoredPosition(content, at);
  if (const auto words = content.findHere<TooltipContent>())
    words->refreshArrowPosition(middle.x - at.x, below);
}

TooltipPlace placeAboveOrBelow(Vector2 target, float targetHeight, Vector2 size, Vector2 area) {
  constexpr float gap = 30;
  const float away = (targetHeight + size.y) / 2 + gap;
  const bool below = target.y > area.y / 4;
  const Vector2 wanted{target.x, below ? target.y - away : target.y + away};
  return {UiUtil::LimitToParentBounds(wanted, size, area, {50, 160}), below};
}

// Hides the tooltip when the player scrolls its target. Closes it when he lifts a finger, but not if he has
// touched content that captures input.
void TooltipMenu::update() {
  const auto& touch = App::Binder::Touch;
  const auto menus = Binder::System<MenuSystem>;
  const auto content = activeContentObject();
  if (!content || menus->InTransition() || !touch->reacts) return;
  if (m_target) {
    const Vector3 place = centreOf(*m_target);
    if (std::exchange(m_targetLastPosition, place) != place && touch->isDown()) {
      BackgroundOverlay->setTransparent(true);
      content->object().setActive(false);
    }
  }
  if (!touch->wentUp() || (content->CapturesInput() && touch->isLastTouchIn(content->object()))) return;
  if (menus->topmostActiveMenuType() == MenuType) menus->returnToPreviousMenu(false);
}

// ---- Contents of tooltips, and the button that opens a tooltip

void TooltipContent::show(const std::string& title, const std::string& text) {
  Title->object().setActive(!title.empty());
  Title->text = title;
  Text->text = text;
}

void TooltipContent::refreshArrowPosition(float xFromCentre, bool isTargetAbove) {
  if (std::exchange(m_pointsUp, isTargetAbove) != isTargetAbove) {
    mirror(*Arrow->rect, Axis::Up);
    Arrow->setLocalRotation(Quaternion::around({0, 0, 1}, isTargetAbove ? 180.f : 0.f));
  }
  const float most = sizeOf(object()).x / 2 - 70;
  Arrow->rect->aside.x = std::clamp(xFromCentre, -most, most);
}

void InfoTooltip::onPreShow() {
  show("", m_shown.text);
  m_autoClose.stop();
  if (m_shown.autoCloseDuration) start(m_autoClose, closeLater(*m_shown.autoCloseDuration));
}
Routine<> InfoTooltip::closeLater(double duration) {
  const double end = clock().unscaledTime + duration;
  const auto isOver = [&] {
    return clock().unscaledTime >= end || (m_shown.refused && m_shown.refused->interactable);
  };
  co_await until([&] { return isOver() && isOnTop(); });
  Binder::System<MenuSystem>->returnToPreviousMenu(
      false);  // closes only this tooltip, which is the topmost menu
}

void LevelTooltip::onPreShow() {
  const auto& player = GameLogic::player();
  const double held = player.wallet.getResourceAmount(ResourceType::Xp);
  const std::string missing =
      GameLogic::isAtMaxRank(player)
          ? L("UI_MESSAGE_MAX")
          : L("TOOLTIP_LEVEL_DESCRIPTION", BigNumberFormatter::NumberToString(held, 0),
              BigNumberFormatter::NumberToString(GameLogic::xpCostOfNextRank(player), 0));
  show(L("TOOLTIP_LEVEL_TITLE", player.progress.Rank), missing);
}

void ResourceTooltip::onPreShow() {
  const auto* art = Binder::ArtResources->RewardItems.GetResourceForCurrency(m_shown.resource);
  if (!art) return;
  const std::string use = art->Description.empty() ? "" : L(art->Description) + "\n";
  show(upperCase(L(art->Name)), use + L(online::howToGetTextKey(art->Name)));
}

void DungeonTooltip::onPreShow() {
  const int number = m_shown.district;
  const auto& player = GameLogic::player();
  const std::string boss = GameLogic::DistrictUtils::getBossIdForDistrict(player, number);
  show(L("DISTRICT_NUMBER", number + 1), boss.empty() ? L("TOOLTIP_DISTRICT_FREE") : nameOfBoss(boss));
}

void TooltipButton::enabled() { on(object().findHere<Button>()->onClick, &TooltipButton::onClicked); }

void TooltipButton::onClicked() {
  switch (content) {
    case data::MenuContentType::InfoTooltip:
      openTooltip(object(), menus::Hint{.text = text.isKey ? L(text.text) : text.text});
      break;
    case data::MenuContentType::ResourceTooltip:
      openTooltip(object(), menus::ResourceHint{.resource = resource});
      break;
    default: openTooltip(object(), {data::MenuType::TooltipMenu, content});
  }
}
}  // namespace PlayerView
