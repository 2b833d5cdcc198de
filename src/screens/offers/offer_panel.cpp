#include "screens/offers/offer_panel.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene_object.h"
#include "player/events/shop_events.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "screens/offers/offer_display.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "services/offers/offer_system.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/widgets/prizes.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(OfferItem)
DEFINE_COMPONENT(LimitedTimeTaskPanel)

// ---- One offer in the panel

void OfferItem::show(const App::OfferPtr& offer, int count) {
  object().setActive(bool(offer));
  m_offer = offer;
  if (!offer) return;
  Badge->setActive(count > 1);
  Count->text = std::to_string(count);
  refreshIcon();
  update();
}

// Shows the icon of one prize, preferably of a monster, a pet or parts of a monster.
void OfferItem::refreshIcon() {
  auto prizes = CreateVisualInformationList(
      GameLogic::GenerateReward(m_offer->RewardId, m_offer->MonsterId, data::RewardSourceType::Fomo));
  std::erase_if(prizes, &RewardVisualInformation::isExperience);
  if (prizes.empty()) return;
  const auto somebody = std::ranges::find_if(prizes, [](const RewardVisualInformation& prize) {
    return prize.quantity == 0 || !prize.owner.empty();
  });
  const RewardVisualInformation& best = somebody == prizes.end() ? prizes.back() : *somebody;
  Icon->sprite = best.art->LargeSprite;
  const auto* whose = Binder::ArtResources->MonsterPortraits.GetResource(best.owner);
  Evo->object().setActive(whose);
  if (whose) Evo->sprite = whose->EvoIconSprite;
}

void OfferItem::update() {
  if (!m_offer) return;
  const int64_t left = m_offer->EndTime - GameLogic::serverTime();
  // The small icon has space for the largest unit only, such as "23h".
  const std::string time = left > 0 ? TimeFormatter::TimeToString(double(left)) : "";
  Time->text = time.substr(0, time.find(' '));
}

void OfferItem::_Open() { OfferDisplay::openFromIcon(m_offer); }

// ---- The panel with offer icons

void LimitedTimeTaskPanel::enabled() {
  on(GameLogic::shopEvents().LimitedTimeOffersUpdated, &LimitedTimeTaskPanel::OnLimitedTimeOffersUpdated);
  OnLimitedTimeOffersUpdated();
}

void LimitedTimeTaskPanel::OnLimitedTimeOffersUpdated() {
  const auto first = Service::Binder::System<Service::LTOSystem>;
  const auto& others = App::Binder::OfferSystem;
  First->show(first ? first->firstTimeOffer() : nullptr, 1);
  Others->show(others ? others->FirstOffer() : nullptr, others ? others->CurrentOfferCount() : 0);
}

void LimitedTimeTaskPanel::update() {
  if (!Binder::DungeonHud) return;
  Vector2 aside = Binder::DungeonHud->TaskPanel->wantedOffset();
  aside.x = -aside.x;  // TaskPanel is at the other edge of the screen, so these icons slide the other way
  if (std::exchange(m_aside, aside) == aside) return;
  m_sliding =
      Sequence()
          .then(slideToOffset(object(), aside, 0.25,
                              aside.x == 0 ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC))
          .start(object());
}
}  // namespace PlayerView
