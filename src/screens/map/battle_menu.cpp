#include "screens/map/battle_menu.h"

#include <algorithm>

#include "core/motion/animate_tween.h"
#include "data/config/ui.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/formats/dates.h"
#include "engine/formats/text.h"
#include "engine/formats/utf8.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/system/random.h"
#include "fight/commands/explore_dungeon.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/rooms/weekday_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "ui/openings/popups.h"
#include "ui/openings/story.h"

namespace PlayerView {
DEFINE_COMPONENT(MapCellDynamicContent)
DEFINE_COMPONENT(MapCell)
DEFINE_COMPONENT(BattleMenu)

using GameLogic::player;

namespace {
constexpr Colour TickedCheckboxColor{157 / 255.f, 1, 0},
    EnabledFontColor{236 / 255.f, 236 / 255.f, 228 / 255.f},
    DisableFontColor{188 / 255.f, 188 / 255.f, 188 / 255.f};

std::string inCapitals(const TextKey& name) { return upperCase(data::L(std::string(name))); }

// Returns today's event in this dungeon, such as "MONDAY EVENT: 2X COINS!"; empty if there is no event.
std::string todaysEventText(const std::string& dungeonId) {
  constexpr std::array days{"SUNDAY", "MONDAY", "TUESDAY", "WEDNESDAY", "THURSDAY", "FRIDAY", "SATURDAY"};
  if (!GameLogic::Binder::OnlineServiceManager) return "";  // without the game server the weekday is unknown
  static const GameLogic::DungeonEventRules rules;
  const auto* event = rules.getActiveEventForDungeon(dungeonId);
  if (!event) return "";
  std::string pays;
  for (auto& [factor, what] : {std::pair(event->CoinMultiplier, "X COINS"),
                               {event->XpMultiplier, "X EXPERIENCE"},
                               {event->DropChanceMultiplier, "X DROP-CHANCE"}}) {
    if (factor != 1) pays += (pays.empty() ? "" : ", ") + StringUtils::Format("{0}", factor) + what;
  }
  return std::string(days[size_t(TimeUtil::ToDateTime(double(GameLogic::serverTime())).weekday)]) +
         " EVENT: " + pays + "!";
}
}  // namespace

// ---- Picture of an area

void MapCellDynamicContent::created() {
  for (auto& part : {BackgroundCanvas, OpenContentRoot}) {
    for (auto& image : part->findAllWithin<Image>(true)) m_dimmableImages.emplace_back(image, image->colour);
  }
}

void MapCellDynamicContent::reset() {
  m_clouds.clear();
  for (auto& cloud : LockedContentRoot->children()) {
    cloud->rect->aside = {};
    cloud->rect->alpha = 1;
  }
}

bool MapCellDynamicContent::IsAnimating() const {
  return m_colorTintRoutine.running() || std::ranges::any_of(m_clouds, &Tween::running);
}

void MapCellDynamicContent::setColorTint(bool dim, float duration) {
  start(m_colorTintRoutine, dimImages(dim, duration));
}

Routine<> MapCellDynamicContent::dimImages(bool dim, float duration) {
  const auto show = [this, dim](float share) {
    for (auto& [image, own] : m_dimmableImages)
      image->colour = lerp(image->colour, dim ? own * App::ConfigUi::MAP_DIM_COLOR : own, share);
  };
  if (duration > 0) co_await AnimateTween(this, duration, show);
  show(1);
}

// Uncovers the area: its clouds move out to the left and right, and fade.
void MapCellDynamicContent::openLockedContent(float duration) {
  const float width = sizeOf(object()).x;
  for (auto& cloud : LockedContentRoot->children()) {
    const float from = anchoredPosition(*cloud).x, side = from <= 0 ? -0.5f : 0.5f;
    const float later = 0.3f * gameRandom().fraction();
    const Vector2 aside{side * (width + sizeOf(*cloud).x) - from, 0};
    m_clouds.push_back(
        Sequence()
            .then(slideToOffset(*cloud, aside, duration + later, App::ConfigUi::MAP_EXPLORE_CLOUD_EASING))
            .with(fadeTo(*cloud, 0, 0.8f * duration + later, App::ConfigUi::MAP_EXPLORE_CLOUD_EASING))
            .start(*cloud));
  }
}

// ---- One area on the map

void MapCell::initialize(PlayerView::BattleMenu& menu, const GameLogic::Dungeon& dungeon) {
  BattleMenu = menu;
  m_dungeon = &dungeon;
  DungeonNumber = std::atoi(dungeon.Id.c_str());
  DynamicContent = resources()
                       .instantiate("JDW/Prefabs/MapStyles/" + dungeon.MapStyle, *DynamicContentRoot)
                       ->findHere<MapCellDynamicContent>();
}

bool MapCell::isExplored() const { return player().progress.hasExploredDungeon(m_dungeon->Id); }
bool MapCell::IsAnimating() const {
  return DynamicContent->IsAnimating() || LockedContentRoot->IsAnimating();
}

void MapCell::refresh(bool previousAreaCompleted, float progress) {
  const bool open = isExplored();
  BottomClouds->setActive(DungeonNumber == 1);
  TopClouds->setActive(BattleMenu->isTopCell(*this));
  DynamicContent->setColorTint(!open);
  DynamicContent->LockedContentRoot->setActive(!open);
  DynamicContent->reset();
  OpenContentRoot->setActive(open);
  LockedContentRoot->setTransparent(false);
  LockedContentRoot->object().setActive(!open && BattleMenu->getDistanceToLastExploredDungeon(*this) <=
                                                     App::ConfigUi::MAP_AREAS_VISIBLE_BEFORE_CLOUDS);
  if (open)
    showOpen(progress);
  else
    showLocked(previousAreaCompleted);
}

void MapCell::showOpen(float progress) {
  OpenName->text = inCapitals(m_dungeon->Name);
  ButtonIcon->sprite =
      player().progress.getCurrentFloor() > 0 ? "sprite_map2_node_inactive" : "sprite_map2_node_active";
  EventInfoText->text = todaysEventText(m_dungeon->Id);
  ProgressBarRoot->setActive(progress >= 0);
  if (progress >= 0) ProgressBar->setNormalizedValue(progress);
}

void MapCell::showLocked(bool previousAreaCompleted) {
  const bool reaches = player().progress.Rank >= m_dungeon->LevelRequirement;
  const bool isNext =
      DungeonNumber < 2 || player().progress.hasExploredDungeon(std::to_string(DungeonNumber - 1));
  const bool canExplore = previousAreaCompleted && reaches;
  LockedName->text = inCapitals(m_dungeon->Name);
  AreaRequirementText->object().setActive(!previousAreaCompleted);
  AreaRequirementIcon->object().setActive(!previousAreaCompleted);
  LevelRequirementText->text = "PLAYER LEVEL " + std::to_string(m_dungeon->LevelRequirement);
  LevelRequirementText->colour = reaches ? EnabledFontColor : DisableFontColor;
  LevelRequirementIcon->sprite = reaches ? "sprite_ui_checkbox_checked" : "sprite_ui_checkbox";
  LevelRequirementIcon->colour = reaches ? TickedCheckboxColor : Colour();
  ExploreButton->object().setActive(isNext);
  ExploreButton->interactable = canExplore;
  ExploreButton->object().findHere<Image>()->grey = ExploreCostIcon->grey = canExplore ? 0 : 1;
  ExploreCost->text = std::to_string(m_dungeon->ExploreCost);
}

void MapCell::open(float secondsForClouds) {
  refresh(true, 0);
  DynamicContent->LockedContentRoot->setActive(true);
  DynamicContent->openLockedContent(secondsForClouds);
  DynamicContent->setColorTint(true);
  DynamicContent->setColorTint(false, 2 * secondsForClouds);
  LockedContentRoot->object().setActive(true);
  LockedContentRoot->animateToTransparent(secondsForClouds);
  ExploreButton->interactable = false;
}

void MapCell::fadeInRequirements(float duration) {
  refresh(BattleMenu->isAreaBelowCompleted(*this), 0);
  LockedContentRoot->setTransparent(true);
  LockedContentRoot->animateToOpaque(duration);
}

void MapCell::onPlayButtonClicked() { openAbove(menus::DistrictHint{.district = DungeonNumber - 1}); }

void MapCell::onExploreButtonClicked() {
  const double missing = m_dungeon->ExploreCost - player().wallet.getResourceAmount(data::ResourceType::Coin);
  if (missing > 0)
    openAbove(menus::MissingMaterials{.MissingResources = {{data::ResourceType::Coin, missing}},
                                      .MissingItems = {}});
  else
    GameLogic::CmdExploreDungeon(GameLogic::activeMonster(), m_dungeon->Id);
}

// ---- The map of all areas

void BattleMenu::created() {
  if (!GameLogic::Binder::DungeonResources) return;  // the screen is only previewed, without a game
  std::vector<const GameLogic::Dungeon*> areas;      // the dungeons that the map shows
  const auto& dungeons = *GameLogic::Binder::DungeonResources;
  for (int number = 1;; ++number) {
    const auto* dungeon = dungeons.getResource(std::to_string(number));
    if (!dungeon || dungeon->MapStyle.empty()) break;
    areas.push_back(dungeon);
  }
  for (; !areas.empty(); areas.pop_back()) {
    const auto cell = resources().instantiate("UI/Dungeon/MapCell", *MapCellRoot)->findHere<MapCell>();
    cell->initialize(*this, *areas.back());
    m_mapCells.push_back(cell);
  }
}

void BattleMenu::enabled() {
  on(GameLogic::gameplayEvents().DungeonExplored, &BattleMenu::onDungeonExplored);
}

Ref<MapCell> BattleMenu::findCell(int dungeonNumber) const {
  const auto cell = std::ranges::find(m_mapCells, dungeonNumber, &MapCell::DungeonNumber);
  return cell == m_mapCells.end() ? Ref<MapCell>() : *cell;
}

int BattleMenu::getDistanceToLastExploredDungeon(const MapCell& cell) const {
  const auto last = std::ranges::find_if(m_mapCells, &MapCell::isExplored);
  return last == m_mapCells.end() ? 0 : cell.DungeonNumber - (*last)->DungeonNumber;
}

bool BattleMenu::isAreaBelowCompleted(const MapCell& cell) {
  return player().progress.getCurrentFloor() >= cell.DungeonNumber - 1;
}

void BattleMenu::refreshMapCells() {
  for (auto& cell : m_mapCells) {
    if (!cell->IsAnimating()) cell->refresh(isAreaBelowCompleted(*cell), 0.5f);
  }
}

void BattleMenu::centerOnLastPlayedMapCell() {
  const Ref<MapCell> last = findCell(player().progress.getCurrentFloor());
  const Ref<MapCell> shown = last ? last : m_mapCells.back();
  const float fromAbove = float(std::ranges::find(m_mapCells, shown) - m_mapCells.begin()) + 0.5f;
  const float middle = fromAbove * sizeOf(shown->object()).y - sizeOf(ContentRoot->object()).y / 2;
  ContentRoot->setOffset({0, std::clamp(middle, 0.f, ContentRoot->maxOffset().y)});
}

Routine<> BattleMenu::preShowRoutine(MenuEntry entry) {
  refreshMapCells();
  layOutCanvasNow(object());
  centerOnLastPlayedMapCell();
  return Menu::preShowRoutine(std::move(entry));
}

Routine<> BattleMenu::showRoutine() {
  co_await Menu::showRoutine();
  refreshNewlyCompletedDungeons();
}

// Updates the cells of the dungeons in `PendingDungeonCompletionRewards`, which nothing fills yet.
void BattleMenu::refreshNewlyCompletedDungeons() {
  auto completed = std::exchange(player().progress.DungeonMap.PendingDungeonCompletionRewards, {});
  for (auto& dungeonId : completed) {
    if (const auto cell = findCell(std::atoi(dungeonId.c_str()))) cell->refresh(true, 0);
  }
}

void BattleMenu::onDungeonExplored(GameLogic::Fighter, const std::string& dungeonId) {
  constexpr float duration = App::ConfigUi::MAP_EXPLORE_ANIMATION_DURATION;
  const int number = std::atoi(dungeonId.c_str());
  if (const auto cell = findCell(number)) cell->open(duration);
  if (const auto next = findCell(number + 1)) next->fadeInRequirements(2 * duration);
  refreshMapCells();
}
}  // namespace PlayerView
