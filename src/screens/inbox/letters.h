#pragma once
#include <map>

#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "online/records/inbox.h"
#include "player/characters/fighter.h"
#include "ui/openings/opening.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/super_button.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
// The picture on a letter, and the colour behind it.
struct Stamp {
  Sprite picture;
  Colour colour;
  WORDS(picture, colour)
  FIELDS(picture, colour)
};

// A letter in the inbox: its text, its gift, and buttons that claim the gift, open a link or remove the
// letter.
class InboxItemCell : public Component {
 public:
  Ref<SceneObject> m_iconToggle, m_buttonToggle;
  Ref<Image> m_icon, Stamp;
  Ref<SmartText> m_title, m_description, m_rewardItem, m_expiryTimerText;
  Ref<SuperButton> m_linkButton, m_collectRewardButton, m_dismissButton;
  Ref<Badge> m_badge;
  std::map<online::InboxMessageIconType, PlayerView::Stamp> m_inboxIconSprites;
  FIELDS(m_iconToggle, m_buttonToggle, m_icon, Stamp, m_title, m_description, m_rewardItem, m_expiryTimerText,
         m_linkButton, m_collectRewardButton, m_dismissButton, m_badge, m_inboxIconSprites)

  void Refresh(const online::UserMessageData&);
  const std::string& GUID() const { return m_model.GUID; }

  void _OnLinkButtonClicked();
  void _OnCollectButtonClicked();
  void _OnDismissButtonClicked();

 private:
  void enabled() override;
  void update() override;
  // Updates the gift: its coins depend on the coin bonus of the monster that fights.
  void onMonsterSwitched(GameLogic::Fighter) { refreshGiftAndButtons(); }
  void refreshGiftAndButtons();
  void runWithButtonsDisabled(Routine<>);
  Routine<> disableButtonsDuring(RoutineHandle);

  online::UserMessageData m_model;
  RoutineHandle m_asking;
  CALLS(_OnLinkButtonClicked, _OnCollectButtonClicked, _OnDismissButtonClicked)
  COMPONENT(InboxItemCell)
};

// Whether the letter's time is over; a letter with `ExpiryTime` 0 has no limit.
bool hasExpired(const online::UserMessageData&);

// The list of letters, the newest first. It updates itself when the inbox changes, so any screen can contain
// it.
class Letters : public Component {
 public:
  Ref<SceneObject> m_inboxContentPane, m_noMessageToggle;
  Ref<SceneObject> Reader;  // a picture below the letters, shown if there are few
  // The task that claims and shows the gift of a letter, or removes a letter.
  RoutineHandle answered;
  FIELDS(m_inboxContentPane, m_noMessageToggle, Reader)

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void disabled() override;
  void InitialiseInbox();
  Routine<> PopulateInbox();
  Ref<InboxItemCell> findCell(const std::string& guid) const;

  RoutineHandle m_populating;
  COMPONENT(Letters)
};
}  // namespace PlayerView
