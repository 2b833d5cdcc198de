#include "ui/hud/task_items.h"

#include "data/config/app.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/screens/rect.h"
#include "player/time/server_time.h"
#include "ui/widgets/input_target.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TaskPanelItem)

void TaskPanelItem::Initialize(data::TaskPanelItemType type) {
  Kind = type;
  const auto look = Binder::ArtResources->TaskPanelItems.GetTaskPanelItem(type);
  Icon->sprite = look.IconSprite;
  Icon->object().rect->aside = look.IconOffset;
  setSize(Icon->object(), look.IconSize);
  Glow->colour = look.SparklesColor;
  Glow->object().setActive(App::ConfigDevice::DeviceQuality() > App::DeviceQualityType::Low);
  if (const auto target = object().findHere<TutorialInputTarget>())
    target->Rename(type == data::TaskPanelItemType::BossChestDrop ? "BossChest" : "");
  Film->setActive(type == data::TaskPanelItemType::BundleGameBonusDrop);
  SetRaysActive(false);
  Refresh(1);
}

void TaskPanelItem::Refresh(int counter, int64_t endsAt) {
  Badge->setActive(counter > 1);
  Count->text = counter < 100 ? std::to_string(counter) : "99+";
  m_timestamp = endsAt;
  update();
}

void TaskPanelItem::update() {
  const int64_t left = m_timestamp > 0 ? m_timestamp - GameLogic::serverTime() : 0;
  Time->object().setActive(left > 0);
  if (left > 0) Time->text = TimeFormatter::TimeToString(double(left));
}

void TaskPanelItem::SetRaysActive(bool active) { Rays->setActive(active); }

void TaskPanelItem::slideIn(double delay) {
  object().rect->aside = {300, 0};
  Sequence().wait(delay).then(slideToOffset(object(), {}, 0.25, Easing::Function::OUT_BACK)).start(object());
}
}  // namespace PlayerView
