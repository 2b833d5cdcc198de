#include "screens/pets/first_pet.h"

#include "data/enums/menu_content_type.h"
#include "data/localisation/texts.h"
#include "ui/openings/popups.h"

namespace PlayerView {
using data::L;

void offerFirstPet() {
  openMenu(menus::Info{.content = data::MenuContentType::PetFirstTimeLTOContent,
                       .title = L("REWARD_FTO_TITLE"),
                       .text = L("FTO_TITLE_PET_1"),
                       .button = {},
                       .picture = "comet"});
}
}  // namespace PlayerView
