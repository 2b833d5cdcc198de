#include "screens/options/language.h"

#include <algorithm>

#include "data/localisation/localisation.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(LanguageItemCell)
DEFINE_COMPONENT(LanguagePopupContent)

using data::localisation;

// ---- One language in the list

void LanguageItemCell::Initialise(const data::LanguageInfo& language) {
  LanguageInfo = &language;
  object().name = language.Identifier;
  say(*m_languageTextField, language.LocalisationKey);
  say(*m_selectedLanguageTextField, language.LocalisationKey);
  say(*Says, language.greetingKey());
  Snack->sprite = language.snackIcon();
  Refresh();
}

bool LanguageItemCell::IsSelectedLanguage() const {
  return LanguageInfo == &localisation().SelectedLanguage();
}

void LanguageItemCell::Refresh() {
  const bool isChosen = IsSelectedLanguage();
  m_activeToggle->setActive(isChosen);
  m_inactiveToggle->setActive(!isChosen);
  Says->colour = isChosen ? std::optional(Colour::named("paper")) : std::nullopt;
}

void LanguageItemCell::_SetAsMainLanguage() {
  if (!IsSelectedLanguage()) localisation().SetLanguage(LanguageInfo->Identifier);
}

// ---- The list of languages

void LanguagePopupContent::created() {
  if (SmartText::showsSamples) return setEnabled(false);
  m_languageItemCellList = {m_defaultLanguageItemCell};
  while (m_languageItemCellList.size() < data::Languages().size())
    m_languageItemCellList.push_back(resources()
                                         .instantiate("UI/Options/LanguageCell", *m_languagePlacementGrid)
                                         ->findHere<LanguageItemCell>());
}

void LanguagePopupContent::enabled() {
  m_previousLanguage = localisation().SelectedLanguage().Identifier;
  on(localisation().OnLanguageChangedEvent, &LanguagePopupContent::onRefresh);
}

std::string LanguagePopupContent::title() const {
  return data::L("SETTINGS_TITLE_LANGUAGE", data::L(localisation().SelectedLanguage().LocalisationKey));
}

void LanguagePopupContent::onPreShow() {
  for (size_t i = 0; i < m_languageItemCellList.size(); ++i)
    m_languageItemCellList[i]->Initialise(data::Languages()[i]);
  scrollToChosen();
}

void LanguagePopupContent::scrollToChosen() {
  layOutCanvasNow(object());
  const auto chosen = std::ranges::find_if(m_languageItemCellList, &LanguageItemCell::IsSelectedLanguage);
  const float share =
      float(chosen - m_languageItemCellList.begin()) / float(m_languageItemCellList.size() - 1);
  Window->setOffset({0, share * Window->maxOffset().y});
}

void LanguagePopupContent::onRefresh() {
  for (auto& cell : m_languageItemCellList) cell->Refresh();
  if (m_contentMenu) m_contentMenu->refreshTitle(title());
}

void LanguagePopupContent::UndoChanges() { localisation().SetLanguage(m_previousLanguage); }

bool LanguagePopupContent::onBackButtonClicked() {
  UndoChanges();
  return false;
}

void LanguagePopupContent::CancelChanges() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  UndoChanges();
  _Close();
}
}  // namespace PlayerView
