#pragma once
#include "engine/screens/scroll.h"
#include "screens/pets/pet_details.h"
#include "ui/menus/menu.h"
#include "ui/openings/pets.h"

namespace PlayerView {
// The player's pets in a grid. The selected pet is shown larger, with buttons. Nothing opens this menu yet.
class PetMenuContent : public MenuContent {
 public:
  Ref<SceneObject> PetGrid, PetOptionsController;
  Ref<Thing> PetCell;  // the selected pet, shown larger
  Ref<ScrollRect> Scroll;
  Ref<SuperButton> EquipButton, GetPetsButton;
  FIELDS(PetGrid, PetOptionsController, PetCell, Scroll, EquipButton, GetPetsButton)

  std::string title() const override;
  void onPreShow() override;
  void onRefresh() override;
  const std::string& SelectedPetId() const { return m_selected; }

  void onPetEquipButtonClicked();
  void onPetInfoClicked();
  void onShopButtonClicked();
  CALLS(onPetEquipButtonClicked, onPetInfoClicked, onShopButtonClicked)

 private:
  void enabled() override;
  void select(const std::string& pet);  // shows this pet larger, with its buttons; an empty id hides them
  void deselectIfDraggedFar(Vector2 moved);
  void playLevelUpSound(const std::string& petId);

  std::vector<std::string> m_pets;
  std::string m_selected;
  float m_dragged = 0;  // design pixels that the list was scrolled since a pet was selected
  COMPONENT(PetMenuContent)
};

// A popup with the details of one pet.
class PetInfoContent : public Shows<menus::PetInfo> {
 public:
  Ref<PetDetails> Details;
  FIELDS(Details)
  std::string title() const override;
  void onPreShow() override { onRefresh(); }
  void onRefresh() override;

 private:
  void enabled() override;
  COMPONENT(PetInfoContent)
};

// The player's pets in pages of eight, with the details of the chosen one below. No button leads here yet.
class PetPopupContent : public MenuContent {
 public:
  static constexpr size_t GRID_CELLS_PER_PAGE = 8;
  Ref<SceneObject> Pages, Bullets;
  Ref<ScrollPages> GridScrollSnap;
  Ref<PetDetails> Details;
  FIELDS(Pages, Bullets, GridScrollSnap, Details)

  std::string title() const override;
  void onPreShow() override;
  void onRefresh() override;
  const std::string& GetHighlightedPetId() const { return m_highlighted; }  // nothing calls this yet

 private:
  void enabled() override;
  void fillPage(SceneObject& page, size_t pageIndex);
  void onGridPageChanged(int page);

  std::vector<std::string> m_pets;
  std::string m_highlighted;
  COMPONENT(PetPopupContent)
};
}  // namespace PlayerView
