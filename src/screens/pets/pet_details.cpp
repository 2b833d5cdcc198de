#include "screens/pets/pet_details.h"

#include <algorithm>

#include "data/config/perks.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/character_resources.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/characters/character_skins.h"
#include "player/commands/pets.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PetDetails)

using data::L;
using GameLogic::player;

namespace {
constexpr int stepsOfTier = 5;

Sprite pictureOf(const std::string& pet) {
  const auto* art = Binder::ArtResources->RewardItems.GetResourceForPet(pet);
  return art ? art->LargeSprite : Sprite();
}
}  // namespace

const GameLogic::PetInstanceData* ownedPet(const std::string& id) {
  return player().collection.getOwnedPetById(id);
}

std::string activePetId() {
  const auto pet = player().squad.ActivePet;
  return pet ? std::string(pet->Character->Id) : "";
}

std::vector<std::string> ownedPetsByLevelDescending() {
  std::vector<std::string> pets;
  for (auto& pet : player().collection.PetCollection) pets.push_back(pet.Id());
  std::ranges::sort(pets, {}, [](auto& id) { return std::pair(-ownedPet(id)->Level, id); });
  return pets;
}

ThingLook lookOfPet(const std::string& id) {
  const auto* pet = ownedPet(id);
  return {.picture = pictureOf(id),
          .name = MonsterVisualUtils::GetPetNameFromID(id),
          .colour = Colour::named("legendary"),
          .stars = pet ? pet->Level : 0,
          .isGrey = !pet,
          .isWorn = id == activePetId(),
          .isNew = pet && !pet->InspectedByPlayer};
}

void PetDetails::show(const std::string& petId) {
  if (std::exchange(m_pet, petId) != petId) m_hasChosen = false;
  const auto* pet = ownedPet(petId);
  const GameLogic::Character& kind = *GameLogic::Binder::CharacterResources->getResource(petId);
  const int steps = pet ? pet->EvoEnhancement() % stepsOfTier : 0;
  say(*InfoTitle, MonsterVisualUtils::GetPetNameFromID(petId, false));
  Avatar->sprite = pictureOf(petId);
  fillStars(*InfoStars, pet ? pet->Level : 0);
  InfoProgressBarText->text =
      pet && pet->IsMaxEvo() ? L("UI_PROMPT_MAX") : std::to_string(steps) + "/" + std::to_string(stepsOfTier);
  InfoProgressBarFill->fill = pet && pet->IsMaxEvo() ? 1 : float(steps) / stepsOfTier;
  AttackText->text = MenuHelpers::GetPetAttackTypeDescription(
      kind.CoreAiBehaviour, GameLogic::Binder::CharacterResources->GetPetDamageMultiplier(kind));
  showDescription(kind);
  EquipButton->SetState(SuperButton::ButtonState::CTA);
  say(*EquipButton, !pet                     ? "PET_SELECTION_BUTTON_GET_PETS"
                    : petId != activePetId() ? "UI_PROMPT_EQUIP"
                    : canUnequip             ? "UI_PROMPT_UNEQUIP"
                                             : "UI_PROMPT_EQUIPPED");
  EquipButton->interactable = canUnequip || petId != activePetId();
  EquipButton->object().setActive(canUnequip || (pet && pet->Level >= 1));
  showPerks(kind);
  showSkins();
  if (pet && !pet->InspectedByPlayer) GameLogic::CmdInspectPet(petId);
}

// Shows the texts that describe the pet, if it has any.
void PetDetails::showDescription(const GameLogic::Character& kind) {
  const std::string from = L(kind.ExclusiveText), words = L(kind.FlavorText);
  About->text = (from.empty() ? "" : MenuHelpers::HighlightText(from) + "\n") + words;
  About->object().setActive(!from.empty() || !words.empty());
}

void PetDetails::showPerks(const GameLogic::Character& kind) {
  const auto* pet = ownedPet(m_pet);
  PerksTitle->setActive(!kind.FixedPerks.empty());
  showRows(*Perks, kind.FixedPerks.size(), [&](SceneObject& row, size_t i) {
    constexpr float locked = 0.382f;
    const auto& [needed, perk] = kind.FixedPerks[i];
    row.rect->alpha = pet && pet->Level >= needed ? 1.f : locked;
    row.child("Icon")->findHere<Image>()->sprite = App::ConfigPerks::SHARED_DATA(perk.Type).SmallSprite;
    row.child("Text")->findHere<SmartText>()->text = MenuHelpers::GetFormattedPetPerkDescription(perk, m_pet);
    row.child("Needs")->findHere<SmartText>()->text = std::to_string(needed);
  });
}

// Shows a button for the pet's original look and one for each skin. Shows none if the pet has no skins.
void PetDetails::showSkins() {
  const auto& all = GameLogic::Binder::CharacterSkinResources;
  const auto skins = all ? all->getResources(m_pet) : std::vector<const GameLogic::CharacterSkin*>();
  const auto* pet = ownedPet(m_pet);
  const std::string worn = pet ? pet->ActiveCharacterSkinId : "";
  Skins->setActive(!skins.empty());
  showRows(*Skins, skins.empty() ? 0 : skins.size() + 1, [&](SceneObject& button, size_t i) {
    const auto* skin = i > 0 ? skins[i - 1] : nullptr;
    const bool isOwned = skin ? player().collection.CharacterSkins.contains(skin->Id) : pet != nullptr;
    const bool isChosen = m_hasChosen ? m_skin == int(i) - 1 : worn == (skin ? skin->Id : "");
    const auto thing = button.findHere<Thing>();
    thing->show({.picture = skin ? skin->Sprite : pictureOf(m_pet),
                 .colour = Colour::named("legendary"),
                 .isGrey = !isOwned,
                 .isWorn = isChosen});
    thing->ClickCallback = [this, &button, index = int(i) - 1] { wearSkinIfOwned(button, index); };
  });
}

// Puts this skin on the pet. If the player does not own the skin, shows where it can be found instead.
void PetDetails::wearSkinIfOwned(SceneObject& tooltipAnchor, int index) {
  m_skin = index;
  m_hasChosen = true;
  const auto skins = GameLogic::Binder::CharacterSkinResources->getResources(m_pet);
  const auto* skin = index >= 0 ? skins.at(size_t(index)) : nullptr;
  GameLogic::CmdSelectPetCharacterSkin(m_pet, skin ? skin->Id : "");
  if (skin && !player().collection.CharacterSkins.contains(skin->Id)) {
    using namespace MenuHelpers;
    openTooltip(tooltipAnchor, menus::Hint{.text = GetFormattedDescriptionHighlighted(
                                                       L("PET_SKIN_FULL_NAME"), "$SkinName$", L(skin->Name)) +
                                                   "\n" + HighlightText(L(skin->ExclusiveText))});
  }
  show(m_pet);
}

void PetDetails::_Tooltip() {
  openTooltip(*PerksTitle->child("Tooltip"), menus::Hint{.text = L("PET_PERKS_TOOLTIP")});
}

void PetDetails::_Equip() {
  if (!ownedPet(m_pet))
    return void(replaceTopMenu(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX}));
  GameLogic::CmdSelectPet(m_pet == activePetId() ? "" : m_pet);
}
}  // namespace PlayerView
