#include "ui/widgets/call_tracker.h"

#include "data/enums/menu_type.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(CTAButtonTracker)

void CTAButtonTracker::enabled() {
  if (m_conversionButton) on(m_conversionButton->onClick, &CTAButtonTracker::onClick);
}

void CTAButtonTracker::GenerateEvent(online::CountType type) const {
  const auto menus = Binder::System<MenuSystem>;
  Service::CTAAnalytics::GenerateCTAEvent(
      {.name = m_event,
       .category = std::string(nameOf(m_CTACategory)),
       .subcategory = m_subCategory,
       .placement = m_flowPlacement,
       .recentScreen = menus ? std::string(nameOf(menus->PreviousMenu)) : ""},
      type);
}
}  // namespace PlayerView
