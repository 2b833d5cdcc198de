#include "screens/summons/odds_popup.h"

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "player/game_state.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/player.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(GachaCarousel)
DEFINE_COMPONENT(GachaOddsItem)
DEFINE_COMPONENT(GachaOddsPopupContent)

using data::L;
using GameLogic::player;

// ---- The carousel of monsters

void GachaCarousel::Refresh(std::vector<std::string> monsters) {
  m_fade.kill();
  m_gachaPool = std::move(monsters);
  m_currentSlide = 0;
  m_timer = 0;
  First->rect->alpha = 1;
  Second->rect->alpha = 0;
  show(*First, m_gachaPool.front());
}

void GachaCarousel::show(SceneObject& card, const std::string& monsterId) const {
  card.child("m_monsterImage")->findHere<Image>()->sprite =
      MonsterVisualUtils::GetMonsterProfilePortraitSprite(monsterId);
}

void GachaCarousel::update() {
  m_timer += clock().unscaledDelta;
  if (m_timer < m_slideDuration || m_gachaPool.size() < 2) return;
  m_timer = 0;
  m_currentSlide = (m_currentSlide + 1) % m_gachaPool.size();
  const bool firstGoes = First->rect->alpha > 0.5f;
  SceneObject &goes = firstGoes ? *First : *Second, &comes = firstGoes ? *Second : *First;
  show(comes, m_gachaPool[m_currentSlide]);
  m_fade =
      Sequence().then(fadeTo(goes, 0, m_fadeDuration)).with(fadeTo(comes, 1, m_fadeDuration)).start(object());
}

// ---- One possible result of a summon, and its chance

void GachaOddsItem::SetOdds(float share, const std::string& text, const Sprite& picture) {
  say(*m_chanceText, "STORE_GACHA_CHANCE", BigNumberFormatter::NumberToString(share * 100, 2, false, true));
  m_descriptionText->text = text;
  m_rewardImage->sprite = picture;
  m_rewardImage->object().setActive(true);
  m_generalBacking->setActive(true);
  m_carousel->object().setActive(false);
}

void GachaOddsItem::SetOdds(float share, std::vector<std::string> newMonsters) {
  std::string names;
  for (auto& id : newMonsters) {
    names += (names.empty() ? "" : std::string(data::localisation().culture().between)) +
             MonsterVisualUtils::GetMonsterNameFromID(id);
  }
  SetOdds(share, L("STORE_MONSTER_JACKPOT_1", names), {});
  m_rewardImage->object().setActive(false);
  m_generalBacking->setActive(false);
  m_carousel->object().setActive(true);
  m_carousel->Refresh(std::move(newMonsters));
}

// ---- The popup with the chances of a summon

std::string GachaOddsPopupContent::title() const { return L("STORE_MONSTER_CHANCES_TITLE"); }

void GachaOddsPopupContent::onPreShow() {
  UpdateEventSection();
  PopulateOdds();
}

void GachaOddsPopupContent::PopulateOdds() {
  const auto partsOf = [](data::EvoMaterialType rarity) {
    const auto* art = Binder::ArtResources->RewardItems.GetResourceForEvoMaterial(rarity);
    return art ? art->SmallSprite : Sprite();
  };
  using enum data::EvoMaterialType;
  const auto [rare, epic, jackpot] = GameLogic::ZQTGachaUtils::GetOdds();
  auto newcomers = GameLogic::ZQTGachaUtils::GetCurrentGachaPool(player());
  m_rareOddsItem->SetOdds(rare, L("STORE_MONSTER_REWARD_1"), partsOf(Rare));
  m_epicOddsItem->SetOdds(epic, L("STORE_MONSTER_REWARD_2"), partsOf(Epic));
  if (newcomers.empty())
    return m_jackpodOddsItem->SetOdds(jackpot, L("STORE_MONSTER_JACKPOT_2"), partsOf(Legendary));
  for (size_t i = 0; i < newcomers.size(); ++i)
    std::swap(newcomers[i], newcomers[size_t(cosmeticRandom().whole(int(i), int(newcomers.size())))]);
  m_jackpodOddsItem->SetOdds(jackpot, std::move(newcomers));
}

void GachaOddsPopupContent::update() {
  if (!m_hunt || !m_contentMenu) return;
  if (m_hunt == GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent())
    showTimeLeft();
  else
    UpdateEventSection();
}

void GachaOddsPopupContent::showTimeLeft() {
  m_eventTimerText->text = MenuHelpers::clockIconAndTimeUntil(m_hunt->EndTime);
}

void GachaOddsPopupContent::UpdateEventSection() {
  m_hunt = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  m_eventSection->setActive(bool(m_hunt));
  if (!m_hunt) return;
  const std::string family = m_hunt->Data.CategoryId;
  m_eventSection->findHere<Image>()->colour = MonsterVisualUtils::GetCategoryColorsByCategory(family).Primary;
  showTimeLeft();
  m_eventDescriptionText->text = L("EVENTS_GACHA_BONUS_DESC", L(MonsterVisualUtils::FormatCategory(family)));
  m_eventDnaIcon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByCategory(family);
}
}  // namespace PlayerView
