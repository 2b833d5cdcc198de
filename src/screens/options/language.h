#pragma once
#include "data/localisation/languages.h"
#include "engine/screens/scroll.h"
#include "ui/menus/menu.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {

// A language in the list, with a greeting and a picture of a snack from a country where people speak it.
class LanguageItemCell : public Component {
 public:
  Ref<SuperButton> m_languageTextField;
  Ref<SmartText> m_selectedLanguageTextField, Says;
  Ref<Image> Snack;
  Ref<SceneObject> m_activeToggle, m_inactiveToggle;
  FIELDS(m_languageTextField, m_selectedLanguageTextField, Says, Snack, m_activeToggle, m_inactiveToggle)

  void Initialise(const data::LanguageInfo&);
  bool IsSelectedLanguage() const;
  void Refresh();
  void _SetAsMainLanguage();

 private:
  const data::LanguageInfo* LanguageInfo = nullptr;
  CALLS(_SetAsMainLanguage)
  COMPONENT(LanguageItemCell)
};

// The list of languages. A tap changes the game's language at once; cancelling brings the old one back.
class LanguagePopupContent : public MenuContent {
 public:
  Ref<ScrollRect> Window;
  Ref<SceneObject> m_languagePlacementGrid;
  Ref<LanguageItemCell> m_defaultLanguageItemCell;
  FIELDS(Window, m_languagePlacementGrid, m_defaultLanguageItemCell)

  void onPreShow() override;
  void onRefresh() override;
  bool onBackButtonClicked() override;
  std::string title() const override;
  void CancelChanges();

 private:
  void created() override;
  void enabled() override;
  void scrollToChosen();
  void UndoChanges();

  std::vector<Ref<LanguageItemCell>> m_languageItemCellList;  // in the order of data::Languages()
  std::string m_previousLanguage;
  CALLS(CancelChanges, _Close)
  COMPONENT(LanguagePopupContent)
};
}  // namespace PlayerView
