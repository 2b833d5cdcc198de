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

// A few words beside what the player has tapped. They go with his next tap elsewhere, and vanish at once if
// he scrolls away what they explain. They go by themselves when the fight is over.
class TooltipMenu : public Menu {
 public:
  Ref<MenuOverlay> BackgroundOverlay;
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton, BackgroundOverlay)

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
  Routine<> hideRoutine(bool instant) override;

 private:
  void enabled() override;
  void onRoomCompleted(Ref<GameLogic::Room>);
  void update() override;
  void place();

  Ref<SceneObject> m_target;
  Vector3 m_targetLastPosition;
  COMPONENT(TooltipMenu)
};

// The same beside whatever lies under the finger. Its next tap closes it, wherever that is.
//   openAbove(menus::DistrictHint{.district = number});
class PreDungeonMenu : public TooltipMenu {
 public:
  Routine<> preShowRoutine(MenuEntry) override;
  COMPONENT(PreDungeonMenu)
};

// Where a tooltip stands, from the middle of its area: above what it explains, or below what lies high.
struct TooltipPlace {
  Vector2 at;
  bool below;
};
TooltipPlace placeBeside(Vector2 target, float targetHeight, Vector2 size, Vector2 area);

// What a tooltip says, with an arrow to what it is about.
class TooltipContent : public MenuContent {
 public:
  Ref<SceneObject> Arrow;
  Ref<::Text> Title, Text;
  FIELDS(Arrow, Title, Text)

  void pointTo(float x, bool above);  // from its middle

 protected:
  void show(const std::string& title, const std::string& text);

 private:
  bool m_pointsUp = false;
};

// One text, which it is told.
class InfoTooltip : public Shows<menus::Hint, TooltipContent> {
 public:
  void onPreShow() override;

 private:
  Routine<> closeLater(double duration);
  RoutineHandle m_autoClose;
  COMPONENT(InfoTooltip)
};

// The player's rank, what is missing to the next one, and where that comes from.
class LevelTooltip : public TooltipContent {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(LevelTooltip)
};

// What a resource is good for.
class ResourceTooltip : public Shows<menus::ResourceHint, TooltipContent> {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(ResourceTooltip)
};

// A district of the map: which it is, and who guards it.
class DungeonTooltip : public Shows<menus::DistrictHint, TooltipContent> {
 public:
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(DungeonTooltip)
};

// Explains its object when it is tapped. Stands beside a Button:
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
