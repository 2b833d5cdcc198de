#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// Shows pictures of monsters one after the other, fading between two cards.
class GachaCarousel : public Component {
 public:
  double m_slideDuration = 5, m_fadeDuration = 0.5;
  Ref<SceneObject> First, Second;
  FIELDS(m_slideDuration, m_fadeDuration, First, Second)
  void Refresh(std::vector<std::string> monsters);

 private:
  void update() override;
  void show(SceneObject& card, const std::string& monsterId) const;

  std::vector<std::string> m_gachaPool;
  size_t m_currentSlide = 0;
  double m_timer = 0;
  Tween m_fade;
  COMPONENT(GachaCarousel)
};

// The chance of one kind of capsule, and what is in it.
class GachaOddsItem : public Component {
 public:
  Ref<SmartText> m_chanceText, m_descriptionText;
  Ref<Image> m_rewardImage;
  Ref<SceneObject> m_generalBacking;
  Ref<GachaCarousel> m_carousel;
  FIELDS(m_chanceText, m_descriptionText, m_rewardImage, m_generalBacking, m_carousel)

  void SetOdds(float share, const std::string& text, const Sprite& picture);
  void SetOdds(float share, std::vector<std::string> newMonsters);
  COMPONENT(GachaOddsItem)
};

// Shows the chances of a single summon, and which family of monsters comes more often during a hunt.
class GachaOddsPopupContent : public MenuContent {
 public:
  Ref<GachaOddsItem> m_rareOddsItem, m_epicOddsItem, m_jackpodOddsItem;
  Ref<SceneObject> m_eventSection;
  Ref<SmartText> m_eventTimerText, m_eventDescriptionText;
  Ref<Image> m_eventDnaIcon;
  FIELDS(m_rareOddsItem, m_epicOddsItem, m_jackpodOddsItem, m_eventSection, m_eventTimerText,
         m_eventDescriptionText, m_eventDnaIcon)

  void onPreShow() override;
  std::string title() const override;

 private:
  void update() override;
  void PopulateOdds();
  void UpdateEventSection();
  void showTimeLeft();

  GameLogic::Hunt m_hunt;  // the current hunt; null if there is none
  COMPONENT(GachaOddsPopupContent)
};
}  // namespace PlayerView
