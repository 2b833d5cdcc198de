#include "ui/menus/several_contents.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "engine/screens/canvas.h"
#include "engine/system/preferences.h"
#include "ui/menus/menu_contents.h"
#include "ui/openings/popups.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PopupTab)
DEFINE_COMPONENT(StackedPopupMenu)
DEFINE_COMPONENT(TabbedPopupMenu)

void PopupTab::open(bool looksOpen) {
  Background->sprite = looksOpen ? "button-paper" : "button-blue";
  Text->style = looksOpen ? "head" : "label";
}

// ---- StackedPopupMenu

namespace {
constexpr const char* rememberedTab = "CheatTab";

// If `isCovered` is true, the content no longer receives touches or takes up space. Otherwise it does again.
void cover(MenuContent& content, bool isCovered) {
  RectTransform& rect = *content.object().rect;
  rect.free = isCovered;
  rect.touchable = !isCovered;
}
}  // namespace

Routine<> StackedPopupMenu::preShowRoutine(MenuEntry entry) {
  m_activeTabIdx = std::clamp(preferences().get<int>(rememberedTab), 0, int(TabButtons.size()) - 1);
  prepare(entry);
  refreshButtons();
  const auto content = activeContentObject();
  if (content && content->UsesTabs()) content->onTabButtonClicked(m_activeTabIdx);
  co_return;
}

Routine<> StackedPopupMenu::hideRoutine(bool instant) {
  m_change.stop();
  m_fade.kill();
  const auto all = m_contents;
  for (const Shown& one : all) one.content->object().rect->alpha = one.content == activeContentObject();
  co_await Menu::hideRoutine(instant);
  for (const Shown& one : all) {
    cover(*one.content, false);
    one.content->object().rect->alpha = 1;
  }
}

void StackedPopupMenu::pushContent(const MenuEntry& entry) {
  if (Animating()) return;
  const auto below = activeContentObject();
  prepare(entry);
  if (activeContentObject() != below) start(m_change, fadeInTopContent(below));
}

Routine<> StackedPopupMenu::fadeInTopContent(Ref<MenuContent> below) {
  const auto content = activeContentObject();
  refreshButtons();
  const RoutineHandle shows = content->start(content->onShow());
  cover(*below, true);
  co_await crossFade(below, content);
  if (shows.running()) co_await shows;
}

void StackedPopupMenu::popContent() {
  if (!Animating() && m_contents.size() > 1) start(m_change, closeTopContent());
}

Routine<> StackedPopupMenu::closeTopContent() {
  const auto goes = activeContentObject(), comes = m_contents[m_contents.size() - 2].content;
  cover(*goes, true);
  cover(*comes, false);
  refreshTitle(comes->title());
  setCloseButtonVisibility(comes->AllowsClosingViaBackButton());
  comes->onRefresh();
  co_await crossFade(goes, comes);
  cover(*goes, false);
  goes->object().rect->alpha = 1;
  removeLastContent();
  refreshButtons();
}

const Tween& StackedPopupMenu::crossFade(const Ref<MenuContent>& goes, const Ref<MenuContent>& comes) {
  constexpr double entry = 0.15, exit = 0.75 * entry;
  comes->object().rect->alpha = 0;
  return m_fade = Sequence()
                      .then(fadeTo(goes->object(), 0, exit, Easing::Function::SMOOTHSTEP))
                      .with(fadeTo(comes->object(), 1, entry, Easing::Function::SMOOTHSTEP))
                      .start(object());
}

bool StackedPopupMenu::ConsumeBackButton() {
  if (m_contents.size() < 2) return Menu::ConsumeBackButton();
  popContent();
  return true;
}

void StackedPopupMenu::refreshButtons() {
  const auto content = activeContentObject();
  BackButtonRoot->setActive(m_contents.size() > 1);
  TabsRoot->setActive(content && content->UsesTabs());
  if (!TabsRoot->active()) return;
  for (int i = 0; i < int(TabButtons.size()); ++i) {
    const std::string title = content->getTitleForTab(i);
    TabButtons[i]->object().setActive(!title.empty());
    TabButtons[i]->show({}, title);
    TabButtons[i]->Notifier->ClearBadge();
    TabButtons[i]->open(i == m_activeTabIdx);
  }
}

void StackedPopupMenu::setActiveTabIndex(int index) {
  m_activeTabIdx = index;
  preferences().set(rememberedTab, int64_t(index));
  const auto content = activeContentObject();
  if (content && content->UsesTabs()) content->onTabButtonClicked(index);
  refreshButtons();
}

void StackedPopupMenu::onTabButtonClicked(int index) {
  if (index == m_activeTabIdx) return;
  playSound(data::AudioGroupType::SfxGrpUi_BookTurn);
  setActiveTabIndex(index);
}

// ---- TabbedPopupMenu

Routine<> TabbedPopupMenu::preShowRoutine(MenuEntry entry) {
  m_entries = entry.content.isNone() ? entry.as<menus::Tabs>().contents : std::vector{entry};
  m_tabContentObjects.clear();
  for (const MenuEntry& tab : m_entries) {
    const auto content = Binder::System<MenuContentResources>->show(tab.content, *ContentAreaTm);
    if (content) content->object().setActive(false);
    m_tabContentObjects.push_back(content);
  }
  setActiveTabIndex(entry.content.isNone() && entry.tab >= 0 ? entry.tab : m_activeTabIdx);
  co_return;
}

void TabbedPopupMenu::setActiveTabIndex(int index) {
  m_activeTabIdx = std::clamp(index, 0, std::max(0, int(m_entries.size()) - 1));
  if (!m_contents.empty()) removeLastContent();
  if (!m_entries.empty()) prepare(m_entries[size_t(m_activeTabIdx)]);
  refreshTabs();
}

void TabbedPopupMenu::refreshTabs() {
  const int count = int(m_tabContentObjects.size());
  TabsRoot->setActive(count > 1);
  for (int i = 0; i < int(TabButtons.size()); ++i) {
    const auto content = i < count ? m_tabContentObjects[i] : Ref<MenuContent>();
    PopupTab& tab = *TabButtons[i];
    tab.object().setActive(bool(content));
    if (!content) continue;
    const Sprite icon = content->TabSprite();
    tab.show(icon, icon.empty() ? content->TabTitle() : "");
    tab.open(i == m_activeTabIdx);
    tab.Notifier->SetBadge(content->UnlockNotificationActive()    ? BadgeTypes::New
                           : content->UpgradeNotificationActive() ? BadgeTypes::Exclaimation
                                                                  : BadgeTypes::None);
  }
}

void TabbedPopupMenu::onTabButtonClicked(int index) {
  if (index == m_activeTabIdx) return;
  setActiveTabIndex(index);
  start(m_turns, keepOldImageWhileLoading(object().findHere<Canvas>()));
}
}  // namespace PlayerView
