#include "screens/offers/offer_panel.h"

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/enums/task_panel_item_type.h"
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
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(OfferItem)
DEFINE_COMPONENT(LimitedTimeTaskPanel)

// ---- One offer in the panel

void OfferItem::show(data::TaskPanelItemType type, const App::OfferPtr& offer, int count) {
  object().setActive(bool(offer));
  m_offer = offer;
  if (!offer) return;
  Badge->setActive(count > 1);
  Count->text = std::to_string(count);
  Icon->sprite = Binder::ArtResources->TaskPanelItems.GetTaskPanelItem(type).IconSprite;
  Evo->object().setActive(false);
  if (type == data::TaskPanelItemType::LimitedTimeOffer) showGoods();
  update();
}

// Shows a picture of what the offer contains: a monster or its parts if there are any, otherwise a potion,
// otherwise a currency. Keeps the present icon if the offer has none of these.
void OfferItem::showGoods() {
  const auto goods =
      GameLogic::GenerateReward(m_offer->RewardId, m_offer->MonsterId, data::RewardSourceType::Fomo);
  const auto& looks = Binder::ArtResources->RewardItems;
  const data::RewardItemResource* art = nullptr;
  using data::ResourceType, data::PotionType;
  for (const auto currency : {ResourceType::Xp, ResourceType::Diamond, ResourceType::Coin})
    if (goods.total(currency) > 0) art = looks.GetResourceForCurrency(currency);
  if (goods.potions(PotionType::Xp) > 0) art = looks.GetResourceForCurrency(ResourceType::Xp);
  if (goods.potions(PotionType::Frenzy) > 0) art = looks.GetResourceForPotion(PotionType::Frenzy);
  if (!goods.Monsters.empty()) {
    const auto& monster = goods.Monsters.front();
    art = monster.IsEvoMaterial() ? looks.GetResourceForEvoMaterial(monster.EvoMaterialID)
                                  : looks.GetResourceForMonster(monster.MonsterId);
    const auto* whose = Binder::ArtResources->MonsterPortraits.GetResource(monster.MonsterId);
    Evo->object().setActive(whose && monster.IsEvoMaterial());
    if (whose) Evo->sprite = whose->EvoIconSprite;
  }
  if (art) Icon->sprite = art->LargeSprite;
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
  First->show(data::TaskPanelItemType::PetFirstTimeOffer, first ? first->firstTimeOffer() : nullptr, 1);
  Others->show(data::TaskPanelItemType::LimitedTimeOffer, others ? others->FirstOffer() : nullptr,
               others ? others->CurrentOfferCount() : 0);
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
