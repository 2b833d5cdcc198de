#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"
#include "ui/openings/offers.h"
#include "ui/widgets/super_button.h"

namespace data {
struct LTOVisualConfig;
}
namespace GameLogic {
class Reward;
}

namespace PlayerView {
// One offer in the colours of its theme: the goods, the price and the time left. The player can buy it or
// close it.
class LimitedTimeOfferMenu : public Shows<menus::LimitedTimeOffer> {
 public:
  Ref<Image> Background, BackgroundColorOverlay, StarburstImage, RewardImage, OuterBannerImage,
      InnerBannerImage, BottomImage, MonsterIcon, MonsterEvoIcon;
  Ref<SmartText> MonsterOrPetLogo, Title, Description, RewardQuantity, RewardDescription, PriceText,
      PriceTextWas, TimerText;
  Ref<SceneObject> RewardDetailsContainer, FanImageToggle, MonsterIconToggle, MonsterEvoIconToggle, TimeLeft,
      OneTimeDealBanner;
  Ref<Animator> AnimatedContent;
  Ref<SuperButton> CloseButton;
  std::vector<Sprite> LargeDNASprites;  // pictures of monster parts by their rarity; the first is common
  TextKey DeclineButtonLimitedOfferText = "UI_PROMPT_LATER",
          DelineButtonOneTimeOfferText = "OFFER_PROMPT_MISS_OUT";
  FIELDS(Background, BackgroundColorOverlay, StarburstImage, RewardImage, OuterBannerImage, InnerBannerImage,
         BottomImage, MonsterIcon, MonsterEvoIcon, MonsterOrPetLogo, Title, Description, RewardQuantity,
         RewardDescription, PriceText, PriceTextWas, TimerText, RewardDetailsContainer, FanImageToggle,
         MonsterIconToggle, MonsterEvoIconToggle, TimeLeft, OneTimeDealBanner, AnimatedContent, CloseButton,
         LargeDNASprites, DeclineButtonLimitedOfferText, DelineButtonOneTimeOfferText)

  bool WasOfferPurchasedOnExit = false;  // true after a tap on "buy", false after a tap on "decline"

  void onPreShow() override;
  Routine<> onShow() override;
  Routine<> onHide() override;
  void onCleanup() override;
  // The back key closes the offer, but not while the player pays.
  bool onBackButtonClicked() override { return m_buying.running(); }

  void _Buy();
  void _Decline();

 private:
  void update() override;
  // Whether a summon has led to this offer. If the player declines it, he sees the next offer or, if there is
  // none, the summons in the store.
  bool IsPostGachaOffer() const;
  bool isFirstPetOffer() const { return m_shown.content == data::MenuContentType::PetFirstTimeLTOContent; }
  void showTextsAndGoods(const GameLogic::Reward&);
  void ApplyVisualConfig(const data::LTOVisualConfig&);
  void SetLogo(const GameLogic::Reward&);
  void showMonster(const GameLogic::Reward&);
  void show3dContent();
  void playRewardSounds(const GameLogic::Reward&) const;
  Routine<> buyOffer();
  static Routine<> closeAndShowRewards(std::string monsterId, bool leadsToMonster);

  const data::LTOVisualConfig* m_theme = nullptr;
  Token m_stage, m_music;
  RoutineHandle m_buying;
  CALLS(_Buy, _Decline)
  COMPONENT(LimitedTimeOfferMenu)
};
}  // namespace PlayerView
