#include "screens/offers/offer_panel.h"

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/numbers.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene_object.h"
#include "logic/events/shop_events.h"
#include "logic/rewards/reward.h"
#include "logic/tables/database.h"
#include "logic/time/server_time.h"
#include "screens/offers/offer_display.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "services/offers/offer_system.h"
#include "ui/hud/dungeon_hud.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(OfferItem)
DEFINE_COMPONENT(LimitedTimeTaskPanel)

using data::PotionType, data::ResourceType;

// ---- one of them

void OfferItem::show(const App::OfferPtr& offer, int count) {
  object().setActive(bool(offer));
  m_offer = offer;
  if (!offer) return;
  Badge->setActive(count > 1);
  Count->text = std::to_string(count);
  paint();
  update();
}

// Of all that it holds, what is worth most.
void OfferItem::paint() {
  const auto* row = GameLogic::tableRow<data::RewardsDatabase>(m_offer->RewardId);
  const GameLogic::Reward goods = row ? GameLogic::Reward(*row, m_offer->MonsterId) : GameLogic::Reward();
  const auto& looks = Binder::ArtResources->RewardItems;
  const data::RewardItemResource* art = nullptr;
  if (goods.total(ResourceType::PrestigeCurrency) > 0)
    art = looks.GetResourceForCurrency(ResourceType::PrestigeCurrency);
  if (goods.total(ResourceType::Diamond) > 0) art = looks.GetResourceForCurrency(ResourceType::Diamond);
  if (goods.total(ResourceType::Coin) > 0) art = looks.GetResourceForCurrency(ResourceType::Coin);
  if (goods.potions(PotionType::Xp) > 0) art = looks.GetResourceForPotion(PotionType::Xp);
  if (goods.potions(PotionType::Frenzy) > 0) art = looks.GetResourceForPotion(PotionType::Frenzy);
  if (!goods.Pets.empty()) art = looks.GetResourceForPet(goods.Pets.front().PetId);
  const bool isParts = !goods.Monsters.empty() && goods.Monsters.front().IsEvoMaterial();
  if (isParts)
    art = looks.GetResourceForEvoMaterial(goods.Monsters.front().EvoMaterialID);
  else if (!goods.Monsters.empty())
    art = looks.GetResourceForMonster(goods.Monsters.front().MonsterId);
  if (art) Icon->sprite = art->LargeSprite;
  Evo->object().setActive(isParts);
  const auto* whose =
      isParts ? Binder::ArtResources->MonsterPortraits.GetResource(goods.Monsters.front().MonsterId)
              : nullptr;
  if (whose) Evo->sprite = whose->EvoIconSprite;
}

void OfferItem::update() {
  if (!m_offer) return;
  const int64_t left = m_offer->EndTime - GameLogic::serverTime();
  Time->text = left > 0 ? data::TimeToString(double(left)) : "";
}

void OfferItem::_Open() { OfferDisplay::reshow(m_offer); }

// ---- all of them

void LimitedTimeTaskPanel::enabled() {
  on(GameLogic::shopEvents().LimitedTimeOffersUpdated, &LimitedTimeTaskPanel::OnLimitedTimeOffersUpdated);
  OnLimitedTimeOffersUpdated();
}

void LimitedTimeTaskPanel::OnLimitedTimeOffersUpdated() {
  const auto first = Service::Binder::System<Service::LTOSystem>;
  const auto& others = App::Binder::OfferSystem;
  First->show(first ? first->firstOffer() : nullptr, 1);
  Others->show(others ? others->FirstOffer() : nullptr, others ? others->CurrentOfferCount() : 0);
}

void LimitedTimeTaskPanel::update() {
  if (!Binder::DungeonHud) return;
  Vector2 aside = Binder::DungeonHud->TaskPanel->placeNow();
  aside.x = -aside.x;  // it stands on the other side
  if (std::exchange(m_aside, aside) == aside) return;
  m_sliding.kill();
  m_sliding = Sequence()
                  .then(slideTo(object(), aside, 0.25,
                                aside.x == 0 ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC))
                  .start(object(), RunsOn::RealTime);
}
}  // namespace PlayerView
