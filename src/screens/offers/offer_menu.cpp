#include "screens/offers/offer_menu.h"

#include "core/root/binder.h"
#include "data/characters/monsters.h"
#include "data/economy/rewards.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/scene/scene.h"
#include "engine/screens/mesh_effects.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/gameplay.h"
#include "player/commands/execute.h"
#include "player/commands/offers.h"
#include "player/events/shop_events.h"
#include "player/profile/player.h"
#include "player/rewards/presentation.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "screens/offers/offer_display.h"
#include "screens/offers/toy_till.h"
#include "services/offers/offer_system.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/monsters.h"
#include "ui/openings/store.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
DEFINE_COMPONENT(LimitedTimeOfferMenu)
SPENDING_CALLS(LimitedTimeOfferMenu, _Buy, _Decline)

namespace {
using data::L;
GameLogic::Reward goodsOfOffer(const App::Offer& offer) {
  return GameLogic::GenerateReward(offer.RewardId, offer.MonsterId, data::RewardSourceType::Fomo);
}
}  // namespace

bool LimitedTimeOfferMenu::IsPostGachaOffer() const { return m_shown.offer->VisualTheme == "post_gacha"; }

void LimitedTimeOfferMenu::onPreShow() {
  if (!m_shown.offer) return;  // the screen is only previewed, without an offer
  holdWhileShown(GameLogic::holdFight());
  const App::Offer& offer = *m_shown.offer;
  m_contentMenu->closesInBlack = IsPostGachaOffer();
  offer.SendCTA(m_shown.OfferContext);
  const GameLogic::Reward goods = goodsOfOffer(offer);
  if (const auto* theme = Binder::ArtResources->OfferThemes.GetConfig(offer.VisualTheme))
    ApplyVisualConfig(*theme);
  showTextsAndGoods(goods);
  SetLogo(goods);
  showMonster(goods);
  AnimatedContent->play("Enter");
  update();
}

// Fills in the texts and the goods, and shows or hides the countdown and the banner of one-time offers.
void LimitedTimeOfferMenu::showTextsAndGoods(const GameLogic::Reward& goods) {
  const App::Offer& offer = *m_shown.offer;
  const bool isOnce = offer.StartTime == offer.EndTime;
  InnerBannerImage->object().setActive(!offer.Title.empty());
  if (offer.IsMonsterRelatedOffer()) {
    const std::string name = MonsterVisualUtils::GetMonsterNameFromID(offer.MonsterId);
    say(*Title, offer.Title, name);
    say(*Description, offer.Description, name);
  } else if (isFirstPetOffer()) {
    constexpr int damageBonus = 100;  // in percent, as the offer's text says
    say(*Title, "FTO_TITLE_PET_1");
    say(*Description, "FTO_PET_BONUS", damageBonus);
  } else {
    say(*Title, offer.Title);
    say(*Description, offer.Description, GameLogic::BerserkSystem::BerserkBuffAmount,
        TimeFormatter::TimeToString(GameLogic::BerserkSystem::durationWithBoosts()));
  }
  RewardQuantity->text = BigNumberFormatter::NumberToString(goods.GetItemAmount(), 0);
  RewardDescription->text = GameLogic::PopulateDescription(goods);
  say(*CloseButton, offer.EndTime != 0 ? DeclineButtonLimitedOfferText : DelineButtonOneTimeOfferText);
  TimeLeft->setActive(!isOnce && !isFirstPetOffer());
  OneTimeDealBanner->setActive(isOnce);
}

void LimitedTimeOfferMenu::ApplyVisualConfig(const data::LTOVisualConfig& theme) {
  m_theme = &theme;
  // If the offer has a 3D character, keep drawing the scene behind the menu: the character stands there.
  m_contentMenu->hidesFight = !theme.Toggle3dContent;
  Background->object().setActive(!theme.BackgroundImage.empty());
  Background->sprite = theme.BackgroundImage;
  BackgroundColorOverlay->colour = theme.BackgroundColorOverlay;
  Title->object().findHere<GradientColor>()->first = theme.TitleGradientColor;
  Description->colour = theme.DescriptionTextColor;
  RewardImage->object().setActive(!theme.RewardImage.empty());
  RewardImage->sprite = theme.RewardImage;
  StarburstImage->colour = theme.SunburstColor;
  GradientColor& ribbon = *InnerBannerImage->object().findHere<GradientColor>();
  ribbon.first = theme.BannerGradient.at(0);
  ribbon.second = theme.BannerGradient.at(1);
  InnerBannerImage->colour = theme.InnerBannerColor;
  OuterBannerImage->colour = theme.OuterBannerColor;
  BottomImage->colour = theme.BottomColor;
  FanImageToggle->setActive(theme.ToggleFanImage);
  PriceTextWas->object().setActive(theme.ToggleNonSalePrice);
  RewardDetailsContainer->setActive(theme.ToggleRewardDetails);
}

void LimitedTimeOfferMenu::SetLogo(const GameLogic::Reward& goods) {
  const std::string monster = goods.GetFirstMonsterSummonId();
  MonsterOrPetLogo->object().setActive(!goods.Pets.empty() || !monster.empty());
  if (!goods.Pets.empty())
    MonsterVisualUtils::showPetName(*MonsterOrPetLogo, goods.Pets.front().PetId);
  else if (!monster.empty())
    MonsterVisualUtils::ShowMonsterName(*MonsterOrPetLogo, monster);
}

// Shows the icon of the offered monster. If only materials for it are offered, also shows their rarity.
void LimitedTimeOfferMenu::showMonster(const GameLogic::Reward& goods) {
  MonsterIconToggle->setActive(!goods.Monsters.empty());
  const auto* look = Binder::ArtResources->MonsterPortraits.GetResource(m_shown.offer->MonsterId);
  const bool isParts = !goods.Monsters.empty() && goods.Monsters.front().IsEvoMaterial();
  MonsterEvoIconToggle->setActive(isParts);
  if (look) {
    MonsterIcon->sprite = look->Portrait;
    MonsterEvoIcon->sprite = look->EvoIconSprite;
  }
  const size_t rarity = isParts ? size_t(goods.Monsters.front().EvoMaterialID) : 0;
  if (rarity > 0 && rarity <= LargeDNASprites.size()) RewardImage->sprite = LargeDNASprites[rarity - 1];
}

// Shows the monster or pet in 3D, in place of a picture.
void LimitedTimeOfferMenu::show3dContent() {
  using Profile = CharacterProfile3DHandler;
  Profile& profile = Profile::of(scene());
  m_stage = profile.Show(Profile::ProfileType(int(m_theme->ProfileTypeFor3dContent)));
  const auto place = [&](const Ref<SceneObject>& where) -> MonsterProfile3DHandler& {
    auto& stage = *where->findWithin<MonsterProfile3DHandler>();
    stage.fill(*RewardImage->object().parent());
    return stage;
  };
  const GameLogic::Reward goods = goodsOfOffer(*m_shown.offer);
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(m_shown.offer->MonsterId);
  if (monster && m_theme->ProfileTypeFor3dContent == data::ProfileType::MonsterProfile)
    place(profile.MonsterProfile).SetMonster(*monster);
  else if (!goods.Pets.empty() && m_theme->ProfileTypeFor3dContent == data::ProfileType::Pet)
    place(profile.FtoPet).showOnlyPet(goods.Pets.front().PetId);
}

// Plays a sound for each kind of goods that has one, and one more if the theme shows a cheering person.
void LimitedTimeOfferMenu::playRewardSounds(const GameLogic::Reward& goods) const {
  using enum data::AudioSourceType;
  if (m_theme && m_theme->ToggleFanImage) playSound(SfxUi_FanPopup3);
  if (goods.total(data::ResourceType::Diamond) > 0) playSound(SfxUi_RewardPC01);
  if (!goods.Monsters.empty()) playSound(SfxUi_RewardMonsterDNA);
  if (goods.potions(data::PotionType::Frenzy) > 0) playSound(SfxUi_RewardFrenzy);
  if (goods.total(data::ResourceType::PrestigeCurrency) > 0) playSound(SfxUi_SkillTreeSkillUpgraded);
}

Routine<> LimitedTimeOfferMenu::onShow() {
  if (!m_shown.offer) co_return;
  playSound(data::AudioSourceType::SfxUi_Popup);
  m_music = playScreenMusic(data::AudioSourceType::Music_Supplies_Loop);
  playRewardSounds(goodsOfOffer(*m_shown.offer));
  GameLogic::shopEvents().LimitedTimeOfferShow(m_shown.offer.get(), m_shown.offer->VisualTheme);
  if (m_theme && m_theme->Toggle3dContent) show3dContent();
}

// Updates the price and the time left.
void LimitedTimeOfferMenu::update() {
  if (!m_shown.offer) return;
  PriceText->text = StoreUtils::GetPricing(
      m_shown.offer->ProductId);  // updated in every frame, because a sale can change the price
  if (m_shown.offer->EndTime == 0) return;
  const int64_t left = m_shown.offer->EndTime - GameLogic::serverTime();
  TimerText->text = TimeFormatter::TimeToString(double(std::max<int64_t>(left, 0)));
}

void LimitedTimeOfferMenu::_Buy() {
  if (!m_shown.offer || Binder::System<MenuSystem>->refusesMenuChanges() || m_buying.running()) return;
  WasOfferPurchasedOnExit = true;
  if (m_shown.offer->IsExpired()) return _Close();
  start(m_buying, buyOffer());
}

// Lets the player pay, then shows the goods. The offer stays open if he cancels or does not get the goods.
Routine<> LimitedTimeOfferMenu::buyOffer() {
  const App::OfferPtr offer = m_shown.offer;
  const std::string context = m_shown.OfferContext;
  const bool isSold =
      co_await payInPhoneShop(offer->ProductId, amountsAsText(goodsOfOffer(*offer), ", "),
                              [id = offer->Id] { return GameLogic::CmdRequestPaidGoods(id); });
  if (!isSold) co_return;
  offer->SendCTA(context, online::CountType::Conversion);
  offer->Context->markAsBought();
  App::Binder::OfferSystem->RemoveOffer(*offer);
  GameLogic::execute(closeAndShowRewards(offer->MonsterId, IsPostGachaOffer()));
}

// Shows the bought goods and then, if `leadsToMonster` is set, the monster's profile, where the monster
// evolves.
Routine<> LimitedTimeOfferMenu::closeAndShowRewards(std::string monsterId, bool leadsToMonster) {
  co_await Binder::System<MenuSystem>->closeMenu(data::MenuType::LimitedTimeOffer, false);
  co_await unseenPurchases().open();
  auto* monster = GameLogic::player().collection.GetOwnedMonsterById(monsterId);
  if (leadsToMonster && monster)
    openAbove(menus::MonsterProfile{.monster = *monster, .ShouldAutoEnhance = true});
}

void LimitedTimeOfferMenu::_Decline() {
  const auto menus = Binder::System<MenuSystem>;
  if (menus->refusesMenuChanges() || m_buying.running()) return;
  WasOfferPurchasedOnExit = false;
  if (m_shown.offer && IsPostGachaOffer() && App::Binder::OfferSystem->chooseNextOffer())
    menus->instantCloseAllMenus();  // OfferDisplay then opens the next offer
  else if (m_shown.offer && IsPostGachaOffer())
    replaceTopMenu(menus::Store{.tab = menus::Store::CONTENT_TAB_GACHA_INDEX});
  else
    _Close();
}

Routine<> LimitedTimeOfferMenu::onHide() {
  if (m_shown.offer) GameLogic::shopEvents().LimitedTimeOfferHide(m_shown.offer.get());
  m_music.release();
  if (WasOfferPurchasedOnExit || m_contentMenu->closesInBlack) co_return;
  AnimatedContent->play("Exit");
  co_await unscaledSeconds(AnimatedContent->state().length);
}

void LimitedTimeOfferMenu::onCleanup() {
  m_stage.release();
  m_music.release();
  m_shown = {};
}
}  // namespace PlayerView
