#pragma once
#include "engine/scene/component.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// The page about the game and its makers: version, the player's id, support, terms, credits and websites.
class MakersPage : public Component {
 public:
  Ref<SmartText> m_gameVersion, m_quillfenPlusId;
  FIELDS(m_gameVersion, m_quillfenPlusId)

  void _OnSupportButtonClicked();
  void _OnTermsOfServiceButtonClicked();
  void _OnCreditsButtonClicked();
  void _OnMoreGamesButtonClicked();
  void _OnFacebookButtonClicked();
  void _OnInstagramButtonClicked();

 private:
  void created() override;
  void enabled() override;
  CALLS(_OnSupportButtonClicked, _OnTermsOfServiceButtonClicked, _OnCreditsButtonClicked,
        _OnMoreGamesButtonClicked, _OnFacebookButtonClicked, _OnInstagramButtonClicked)
  COMPONENT(MakersPage)
};
}  // namespace PlayerView
