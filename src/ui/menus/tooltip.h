#pragma once
#include "data/enums/growing.h"
#include "data/enums/menu_content_type.h"
#include "engine/content/label.h"
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"
#include "ui/openings/story.h"

namespace GameLogic {
class Room;
}
namespace PlayerView {
class MenuOverlay;

// Explains in a few words what the player has tapped. Closes at his next tap, and when the fight is over. If
// CapturesInput() of the content is true, a tap on the content does not close it.
class TooltipMenu : public Menu {
 public:
  Ref<MenuOverlay> BackgroundOverlay;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, BackgroundOverlay)

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
  Routine<> hideRoutine(bool instant) override;

 private:
  void enabled() override;
  void onRoomCompleted(Ref<GameLogic::Room>);
  void update() override;
  void placeContent();

  Ref<SceneObject> m_target;
  Vector3 m_targetLastPosition;
  COMPONENT(TooltipMenu)
};

// Shows a tooltip about a district, above or below the object under the player's finger.
class PreDungeonMenu : public TooltipMenu {
 public:
  Routine<> preShowRoutine(MenuEntry) override;
  COMPONENT(PreDungeonMenu)
};

struct TooltipPlace {
  // The centre of the tooltip, relative to the centre of the area in which tooltips can be.
  Vector2 at;
  // Whether the tooltip is below its target, because the target is near the upper edge.
  bool below;
};
TooltipPlace placeAboveOrBelow(Vector2 target, float targetHeight, Vector2 size, Vector2 area);

// The text of a tooltip, with an arrow that points to its target.
class TooltipContent : public MenuContent {
 public:
  Ref<SceneObject> Arrow;
  Ref<SmartText> Title, Text;
  FIELDS(Arrow, Title, Text)

  // Turns the arrow to a target above or below the tooltip. `xFromCentre`: how far the target is to the right
  // of the tooltip's centre.
  void refreshArrowPosition(float xFromCentre, bool isTargetAbove);

 protected:
  void show(const std::string& title, const std::string& text);

 private:
  bool m_pointsUp = false;
};

// Shows the text of a menus::Hint.
class InfoTooltip : public Shows<menus::Hint, TooltipContent> {
 public:
  void onPreShow() override;
  // A hint that closes by itself often covers a button, so a tap on it closes it at once.
  bool CapturesInput() const override { return !m_shown.autoCloseDuration; }

 private:
  Routine<> closeLater(double duration);
  RoutineHandle m_autoClose;
  COMPONENT(InfoTooltip)
};

// Shows the player's rank, and how much experience the next rank needs.
class LevelTooltip : public TooltipContent {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(LevelTooltip)
};

// Shows the name of a resource, what it is for, and how to get it.
class ResourceTooltip : public Shows<menus::ResourceHint, TooltipContent> {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(ResourceTooltip)
};

// Shows the number of a district on the map, and its boss.
class DungeonTooltip : public Shows<menus::DistrictHint, TooltipContent> {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(DungeonTooltip)
};

// Opens a tooltip when the player taps the Button on the same object. Templates write, for example:
//   :TooltipButton ResourceTooltip Coin
class TooltipButton : public Component {
 public:
  data::MenuContentType content = data::MenuContentType::InfoTooltip;
  data::ResourceType resource{};
  Label text;
  WORDS(content, resource)
  FIELDS(content, resource, text)

 private:
  void enabled() override;
  void onClicked();
  COMPONENT(TooltipButton)
};
}  // namespace PlayerView
