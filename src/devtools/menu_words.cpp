#include <functional>
#include <map>
#include <set>
#include <stdexcept>

#include "core/root/binder.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/guess.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "logic/binder.h"
#include "logic/items/items.h"
#include "logic/player/feature_locker.h"
#include "ui/menus/dialogue.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/mini_popup.h"
#include "ui/menus/several_contents.h"
#include "ui/openings/popups.h"
#include "ui/openings/story.h"
#include "view/binder.h"

namespace DevTools {
using namespace PlayerView;

namespace {
using data::L, data::MenuContentType, data::MenuType;

// "popup info", "popup rate" …: each kind with something to say.
const std::map<std::string_view, std::function<void()>> popups{
    {"info",
     [] {
       openMenu(menus::Info{.title = L("BOOSTS_TITLE"),
                            .text = L("CLIENT_UPDATE_DESCRIPTION"),
                            .button = {},
                            .picture = "summon"});
     }},
    {"question",
     [] {
       openMenu(menus::Question{.title = L("UI_PROMPT_PRESTIGE"),
                                .text = L("CLIENT_UPDATE_DESCRIPTION"),
                                .yes = L("VENDOR_VISIT_SHOP"),
                                .no = L("UI_PROMPT_RESUME")});
     }},
    {"update", [] { openMenu(menus::ForcedUpdate{.DownloadUrl = "https://localhost/"}); }},
    {"quit", [] { App::Binder::EventBus.OnApplicationQuitRequested(); }},
    {"rate", [] { openMenu(menus::Rating{}); }},
    {"energy", [] { openMenu(menus::NoEnergy{}); }},
    {"materials",
     [] {
       openMenu(menus::MissingMaterials{{{data::ResourceType::Coin, 12500}},
                                        {{GameLogic::getItems()[0].Data->m_id, 2}}});
     }},
    {"paused", [] { openMenu(menus::Pause{}); }},
    {"news", [] { openMenu(menus::VersionNews{.text = L("CM_BODY_UPDATE")}); }},
    {"offer",  // on the small popup that is open
     [] {
       const auto top = Binder::System<MenuSystem>->topmostActiveMenu();
       auto* mini = dynamic_cast<MiniPopupMenu*>(top.get());
       if (!mini) throw std::runtime_error("no small popup is open");
       const auto& looks = Binder::ArtResources->RewardItems;
       mini->populateLayout(
           {.TitleText = L("BOOSTS_TITLE"),
            .DescriptionText = L("CM_BODY_UPDATE"),
            .ButtonText = "UI_PROMPT_GET",
            .ShowAdditionalShopButton = true},
           true,
           {{looks.GetResourceForCurrency(data::ResourceType::Coin), 2400},
            {looks.GetResourceForCurrency(data::ResourceType::Diamond), 30}},
           {.OverrideButtonSprite = "gem", .OldPriceText = "300", .PriceStickerText = "-40%"});
     }},
    {"tech", [] { openMenu(menus::Message{.Text = L("POPUP_ERROR_GENERAL_RESTART_DESC")}); }},
    {"message",
     [] {
       openMenu(
           menus::Message{.menu = MenuType::MessagePopupMenu, .Text = L("POPUP_ERROR_GENERAL_RESTART_DESC")});
     }},
    {"tabs",
     [] {
       openMenu(menus::Tabs{
           .contents = {menus::NoEnergy{}, menus::VersionNews{.text = L("CM_BODY_UPDATE")}, menus::Pause{}}});
     }},
    {"stack",
     [] { openMenu(menus::VersionNews{.menu = MenuType::StackedPopupMenu, .text = L("CM_BODY_UPDATE")}); }},
    {"card",  // one more upon the stack
     [] {
       const auto top = Binder::System<MenuSystem>->topmostActiveMenu();
       if (auto* stack = dynamic_cast<StackedPopupMenu*>(top.get())) stack->pushContent(menus::NoEnergy{});
     }},
    {"hunt", [] { openOrClose(menus::Story{.content = MenuContentType::BossHuntContent}); }},
    {"district", [] { openAbove(menus::DistrictHint{.district = 1}); }},
};
Routine<> popup(Ref<Script>, ScriptLine line) {
  const auto found = popups.find(line.word(1, "a kind of popup"));
  if (found == popups.end()) throw std::runtime_error("there is no popup '" + line.words[1] + "'");
  found->second();
  co_return;
}

// "say KEY" in the wide bubble, "say KEY Bottom", "… Middle", "… Top" in a small one.
Routine<> say(Ref<Script>, ScriptLine line) {
  SpeechBubbleMenu::InputParams speech{.Name = "CHARACTER_GENERAL_NAME",
                                       .Message = std::string(line.word(1, "a text key")),
                                       .CharacterSprite = "general-neutral-whole",
                                       .CharacterType = data::DialogCharacterType::General};
  if (line.words.size() > 2) {
    speech.CharacterSprite = "fan-happy";
    speech.Position = BubblePositionType(*enumValue(namesOf(BubblePositionType{}), line.words[2]));
  }
  openAbove(speech);
  co_return;
}

template <class Enum>
Enum named(const std::string& word, const char* what) {
  const auto& members = namesOf(Enum{});
  if (const auto value = enumValue(members, word)) return Enum(*value);
  std::vector<std::string_view> names;
  for (auto& member : members) names.push_back(member.first);
  throw std::runtime_error("there is no " + std::string(what) + " '" + word + "'" + guess(word, names));
}

// "lock SquadStats_SkillTab FrenzyPotions": as for a newcomer. "unlock Monster_Crafting": as for somebody who has
// come far enough.
Routine<> lock(Ref<Script>, ScriptLine line) {
  for (size_t i = 1; i < line.words.size(); ++i)
    GameLogic::Binder::FeatureLocker->LockFeature(named<data::FeatureType>(line.words[i], "feature"));
  co_return;
}
Routine<> unlock(Ref<Script>, ScriptLine line) {
  for (size_t i = 1; i < line.words.size(); ++i)
    GameLogic::Binder::FeatureLocker->UnlockFeature(named<data::FeatureType>(line.words[i], "feature"));
  co_return;
}

MenuBody bodyNamed(const std::string& name) {
  static std::set<std::string> names;  // that do not belong to the enumeration: a body only refers to its own
  const auto type = enumValue(namesOf(MenuContentType{}), name);
  return type ? MenuBody(MenuContentType(*type)) : MenuBody(names.insert(name).first->c_str());
}

// "menu MonsterCollection", "menu ThinPopupMenu2 PopupContent", "menu SlidingInventoryMenu 2": above all that
// is open, with a body that has nothing to say, or with a tab.
Routine<> menu(Ref<Script>, ScriptLine line) {
  MenuEntry entry(named<MenuType>(line.word(1, "a menu"), "menu"));
  for (size_t i = 2; i < line.words.size(); ++i) {
    if (std::isdigit(line.words[i][0]))
      entry.tab = int(line.numberAt(i, "a tab"));
    else
      entry.content = bodyNamed(line.words[i]);
  }
  if (!isBuilt(entry)) throw std::runtime_error("there is no such screen yet");
  const RoutineHandle opens = openAbove(entry);
  if (!opens.running()) throw std::runtime_error("another menu is opening or closing");
  co_await opens;
}

[[maybe_unused]] const bool known = registerScriptWord("popup", popup) && registerScriptWord("say", say) &&
                                    registerScriptWord("lock", lock) &&
                                    registerScriptWord("unlock", unlock) && registerScriptWord("menu", menu);
}  // namespace
}  // namespace DevTools
