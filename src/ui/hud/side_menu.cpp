#include "ui/hud/side_menu.h"

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/menus.h"
#include "engine/content/resources.h"
#include "engine/motion/tween.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "player/binder.h"
#include "player/events/player_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/menus/menu_contents.h"
#include "ui/openings/popups.h"
#include "ui/widgets/feature_lock.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
DEFINE_COMPONENT(MenuDoor)
DEFINE_COMPONENT(HamburgerUI)

bool lessonNeedsMonsterScreens() {
  const std::string& lesson = GameLogic::player().progress.RunningTutorial;
  return lesson == "Enhance Monster 2" || lesson == "LVL Up Monster 2";
}

// Whether this is the campaign's button and the player is in a hunt. The button then leads back to the story,
// and is never locked.
bool MenuDoor::leadsBackToStory() const {
  return feature == data::FeatureType::Campaign && GameLogic::player().IsInBossHunt();
}
bool MenuDoor::isAvailable() const { return isUnlocked(feature) || leadsBackToStory(); }

void MenuDoor::enabled() {
  on(GameLogic::playerEvents().FeatureUnlocked, &MenuDoor::onFeature);
  on(translation().changed, &MenuDoor::refresh);
  on(object().findHere<Button>()->onClick, &MenuDoor::onClicked);
  on(object().findHere<Button>()->onClickRefused, &MenuDoor::showLockReason);
  refresh();
}

void MenuDoor::refresh() {
  const bool open = isAvailable();
  object().findHere<Button>()->interactable = open;
  Icon->grey = open ? 0 : 1;
  Icon->alpha = open ? 1 : 0.6f;
  Lock->setActive(!open);
  const bool saysWhere = !open && hasUnlockingDistrict(feature);
  District->object().setActive(saysWhere);
  if (saysWhere) District->text = requiredDistrictText(feature);
  constexpr float besideTwoLines = 0.66f, above = 22;
  const float size = saysWhere ? besideTwoLines : 1;
  Icon->object().setLocalScale({size, size, 1});
  Icon->object().rect->aside.y = saysWhere ? above : 0;
  Text->object().rect->aside.y = saysWhere ? makesRoom : 0;
  Text->text = data::L(leadsBackToStory() ? "UI_PROMPT_GO_TO_STORY" : Text->label.text);
}

void MenuDoor::onClicked() {
  if (menu == data::MenuType::NONE) return;
  const MenuEntry entry{menu, toMenuContentId(content), tab};
  if (ensureMenuExists(entry))
    openOrClosePanel(entry);
  else
    openTooltip(object(), menus::Hint{.text = data::L("UI_MESSAGE_COMING_SOON")});
}

void MenuDoor::showLockReason() {
  openRequiredDistrictTooltip(object(), "CLOSED_DOOR_" + std::string(nameOf(feature)), feature);
}

void HamburgerUI::enabled() {
  m_menuContainer->setActive(false);
  m_active = false;
  if (App::Binder::Touch) on(App::Binder::Touch->touched, &HamburgerUI::onTouched);
  on(viewEvents().MenuChanged, &HamburgerUI::onMenuChanged);
  const Ref<HamburgerUI> self = this;
  m_backKey = App::Binder::BackKey.addListener(App::BackKeyRank::SideMenu, [self] {
    if (!self || !self->IsOpen()) return App::BackKeyAnswer::NotMine;
    if (!lessonNeedsMonsterScreens()) self->_Close();
    return App::BackKeyAnswer::Done;
  });
}

namespace {
// Reads the templates of the menus behind these buttons, so that the first tap on a button does not cause a
// long frame.
Routine<> preloadMenusBehind(std::vector<Ref<MenuDoor>> buttons) {
  for (const auto& button : buttons) {
    co_await nextFrame();
    if (button && button->isAvailable())
      // Read the template in advance: lines() keeps it in memory for when the player opens the menu.
      resources().lines(GameLogic::database<data::MenuDatabase>().GetMenuResource(button->menu));
  }
  co_await nextFrame();
  resources().lines("Scenes/" + std::string(CharacterProfile3DHandler::SCENE_NAME));
}
}  // namespace

void HamburgerUI::_Open() {
  if (m_active) return _Close();
  using namespace App::ConfigUi;
  m_active = true;
  m_menuContainer->setActive(true);
  m_menuContainer->setLocalScale({0, 0, 1});
  m_moving = Sequence()
                 .then(scaleTo(*m_menuContainer, 1, POPUP_TRANSITION_DURATION_IN, MENU_EASING_OUT))
                 .start(object());
  start(preloadMenusBehind(m_menuContainer->findAllWithin<MenuDoor>()));
}

void HamburgerUI::_Close() {
  if (!std::exchange(m_active, false)) return;
  using namespace App::ConfigUi;
  m_moving = Sequence()
                 .then(scaleTo(*m_menuContainer, 0, POPUP_TRANSITION_DURATION_OUT, POPUP_EASING_OUT))
                 .hide(*m_menuContainer)
                 .start(object());
}

void HamburgerUI::closeUnlessContains(const SceneObject& target) {
  if (!target.isWithin(m_menuContainer.get())) _Close();
}

void HamburgerUI::SetMenuCTA(bool isHighlighted) { m_menuButton->child("Call")->setActive(isHighlighted); }

// Closes the menu when the player touches something outside it, except during lessons that need this menu.
void HamburgerUI::onTouched(Ref<SceneObject> what) {
  // Do not close the menu for a touch of its own button: the click that follows would open it again.
  const bool isButton = what && what->findHereOrAbove<Button>() == m_menuButton->findHere<Button>();
  if (!isButton && !(what && what->isWithin(m_menuContainer.get())) && !lessonNeedsMonsterScreens()) _Close();
}
}  // namespace PlayerView
