#include "screens/pets/pet_screens.h"

#include <algorithm>
#include <cmath>

#include "data/characters/pets.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/squad/switch_character.h"
#include "player/characters/pet_instance_data.h"
#include "player/commands/pets.h"
#include "player/events/collection_events.h"
#include "player/tables/database.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/store.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PetMenuContent)
DEFINE_COMPONENT(PetInfoContent)
DEFINE_COMPONENT(PetPopupContent)

using data::L;

namespace {
constexpr int perRow = 4;
}

// ---- The grid of pets

std::string PetMenuContent::title() const { return L("HEROVIEW_PETS_BUTTON_TEXT"); }

void PetMenuContent::enabled() {
  auto& events = GameLogic::collectionEvents();
  refreshAfter(events.PetGained, events.PetSelected, events.PetLevelUpped);
  on(events.PetLevelUpped, &PetMenuContent::playLevelUpSound);
  on(Scroll->dragMoves, &PetMenuContent::deselectIfDraggedFar);
}

// Scrolls to the first pet that the player has not looked at yet. If there is none, selects the squad's pet
// and scrolls to it.
void PetMenuContent::onPreShow() {
  m_selected.clear();
  onRefresh();
  auto target = std::ranges::find_if(m_pets, [](auto& pet) { return !ownedPet(pet)->InspectedByPlayer; });
  if (target == m_pets.end()) {
    select(activePetId());
    target = std::ranges::find(m_pets, m_selected);
  }
  layOutCanvasNow(Scroll->object());
  const float rows = std::max(1.f, std::ceil(float(PetGrid->children().size()) / perRow) - 1);
  Scroll->scrollToShare(
      {0, target == m_pets.end() ? 1 : 1 - float((target - m_pets.begin()) / perRow) / rows});
}

// Fills the grid with the player's pets, followed by four to seven empty places.
void PetMenuContent::onRefresh() {
  m_pets = ownedPetsByLevelDescending();
  showRows(*PetGrid, m_pets.size() + 2 * perRow - 1 - m_pets.size() % perRow,
           [this](SceneObject& cell, size_t i) {
             const auto thing = cell.findHere<Thing>();
             const std::string pet = i < m_pets.size() ? m_pets[i] : "";
             ThingLook look = pet.empty() ? ThingLook() : lookOfPet(pet);
             if (!pet.empty()) look.progress = 0, look.progressText = "OWNED";
             thing->show(look);
             thing->ClickCallback = [this, pet] { select(pet == m_selected ? "" : pet); };
           });
  const bool hasMissions = isUnlocked(data::FeatureType::Missions);
  GetPetsButton->interactable = hasMissions;
  select(m_selected);
}

void PetMenuContent::select(const std::string& pet) {
  const auto found = std::ranges::find(m_pets, pet);
  m_selected = found == m_pets.end() ? "" : pet;
  m_dragged = 0;
  PetOptionsController->setActive(!m_selected.empty());
  if (m_selected.empty()) return;
  const auto place = found - m_pets.begin();
  constexpr Vector2 fromCellToCell{240, -292};
  // If the enlarged pet moved further to the right, its buttons would leave the grid.
  constexpr float furthest = 250;
  PetOptionsController->rect->aside = {std::min(float(place % perRow) * fromCellToCell.x, furthest),
                                       float(place / perRow) * fromCellToCell.y};
  PetCell->show(lookOfPet(pet));
  PetCell->ClickCallback = [this] { select(""); };
  say(*EquipButton, "UI_PROMPT_EQUIP");
}

// Hides the enlarged pet and its buttons when the player scrolls away from it.
void PetMenuContent::deselectIfDraggedFar(Vector2 moved) {
  const float enough = sizeOf(m_contentMenu->object().findHereOrAbove<Canvas>()->object()).y / 14;
  m_dragged += moved.y;
  if (!m_selected.empty() && std::abs(m_dragged) >= enough) select("");
}

void PetMenuContent::playLevelUpSound(const std::string&) {
  playSound(data::AudioSourceType::SfxUi_PetLevelup);
}

void PetMenuContent::onPetEquipButtonClicked() {
  GameLogic::CmdSelectPet(m_selected == activePetId() ? "" : m_selected);
  GameLogic::CmdInspectPet(m_selected);
  Binder::System<MenuSystem>->waitAndCloseAllMenus();
}
void PetMenuContent::onPetInfoClicked() { openAbove(menus::PetInfo{.PetIdentifier = m_selected}); }
void PetMenuContent::onShopButtonClicked() {
  Binder::System<MenuSystem>->closeAllMenusAndTransitionToNewMenu(
      menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
}

// ---- Details of one pet

std::string PetInfoContent::title() const { return L("HEROVIEW_PETS_BUTTON_TEXT"); }

void PetInfoContent::enabled() {
  auto& events = GameLogic::collectionEvents();
  refreshAfter(events.PetGained, events.PetSelected, events.PetLevelUpped);
}

// Shows the pet for which the popup was opened, or a default pet if none was given.
void PetInfoContent::onRefresh() {
  const auto pets = ownedPetsByLevelDescending();
  if (m_shown.PetIdentifier.empty())
    m_shown.PetIdentifier =
        pets.empty() ? GameLogic::database<data::PetDatabase>().begin()->m_id : pets.front();
  Details->show(m_shown.PetIdentifier);
}

// ---- The popup that shows pets in pages

std::string PetPopupContent::title() const { return L("HEROVIEW_PETS_BUTTON_TEXT"); }

void PetPopupContent::enabled() {
  auto& events = GameLogic::collectionEvents();
  refreshAfter(events.PetGained, events.PetSelected, events.PetLevelUpped, events.PetInspected);
  on(GridScrollSnap->reached, &PetPopupContent::onGridPageChanged);
}

void PetPopupContent::onPreShow() {
  m_highlighted = activePetId();
  if (m_highlighted.empty()) m_highlighted = GameLogic::database<data::PetDatabase>().begin()->m_id;
  onRefresh();
  GridScrollSnap->turnTo(0, true);
  onGridPageChanged(0);
}

void PetPopupContent::onRefresh() {
  m_pets = ownedPetsByLevelDescending();
  const size_t pages = std::max<size_t>(1, (m_pets.size() + GRID_CELLS_PER_PAGE - 1) / GRID_CELLS_PER_PAGE);
  showRows(*Pages, pages, [this](SceneObject& page, size_t i) { fillPage(page, i); });
  showRows(*Bullets, pages, [](SceneObject&, size_t) {});
  Details->show(m_highlighted);
}

void PetPopupContent::fillPage(SceneObject& page, size_t pageIndex) {
  showRows(page, GRID_CELLS_PER_PAGE, [&](SceneObject& cell, size_t i) {
    const auto thing = cell.findHere<Thing>();
    const size_t place = pageIndex * GRID_CELLS_PER_PAGE + i;
    const std::string pet = place < m_pets.size() ? m_pets[place] : "";
    thing->show(pet.empty() ? ThingLook() : lookOfPet(pet));
    thing->ClickCallback = [this, pet] {
      m_highlighted = pet;
      Details->show(pet);
    };
  });
}

void PetPopupContent::onGridPageChanged(int page) {
  for (auto& bullet : Bullets->children())
    bullet->findHere<Image>()->sprite = page-- == 0 ? "pip" : "pip-empty";
}
}  // namespace PlayerView
